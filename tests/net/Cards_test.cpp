/*
 * Drives the card requests and feeds their answers in as text, then checks what was sent, what was
 * told and what the player data holds. A Play row gives a call, the request it must send, the
 * answer, and the events, popups or texts that must follow; an empty call stands for a message
 * that arrives unasked. Rows run in order on the same player data, so later rows and the checks
 * after them rest on earlier answers. The tests on complete groups go step by step instead,
 * because there the moment of sending matters.
 */
#include "data/events/CardEvents.h"
#include "data/events/FriendEvents.h"
#include "data/events/MainEvents.h"
#include "data/events/UnionEvents.h"
#include "data/tables/PresentationTables.h"
#include "platform/Analytics.h"
#include "tests/ApiTest.h"

namespace VX {
namespace {

class CardsTest : public ApiTest {
protected:
    CardsTest() {
        Watch({"CardsGachaRewardPopup", "CardGroupRewardPopup", "CardRecTotalPopup", "CardRecyclePopup",
               "CommonRewardPopup"});
        Hear(EventIds::Event_TopResBar_Update_Coin, EventIds::CardGachaInfo, EventIds::RefreshUnionChatMsg,
             EventIds::RefreshAskCard, EventIds::FriendDonateCardSucc, EventIds::FriendsRedDotUpdaste,
             EventIds::CardsGroupInfoUpdate);
        // Two copies of card 201011 to begin with, so that a draw can bring a card that is not new
        // and a donation still leaves one copy.
        player.UpdateBag(Message<pb::Bag>("cardPackages { id: 1 cards { id: 201011 count: 2 } }"));
        player.playerFriends = Message<pb::PlayerFriend>("friends { playerId: 8 info { askCard { cardId: 5 } } }");
    }
    PlayerData& player = *Global::playerData;
    const std::string failed = CfgData::GetText("error_code_1");
};

TEST_F(CardsTest, BoxesAndGroups) {
    const auto draw = [] { NetProxy::ReqCardGacha(pb::CardBlueBox); };
    const auto claim = [] { NetProxy::ReqGetCardGroupReward(1); };
    const std::string drawn = "CTS_CARD_LOTTO boxType: CardBlueBox (masked)";
    const std::string claimed = "CTS_CARD_PACKAGE_COMPLETE packageId: 1 (masked)";
    // The event list is static, so events from before this test would otherwise be counted below.
    platform::Analytics::events.clear();
    // The refused answers carry data too, such as coin 9, and none of it may stick: the coins end
    // at 30.
    Play({
        {draw, drawn, "STC_CARD_LOTTO errorCode: 1 currentCoin: 9", failed},
        {draw, drawn,
         "STC_CARD_LOTTO currentCoin: 30 boxType: CardBlueBox"
         " changedPackages { id: 1 cards { id: 201011 } cards { id: 201012 } } changedPackages { id: 2 }",
         "2601 5200 CardsGachaRewardPopup"},
        {{}, "", "STC_CARD_RECIEVE_NOTIFY errorCode: 1 changedPackages { id: 3 }", failed},
        {{}, "", "STC_CARD_RECIEVE_NOTIFY changedPackages { id: 3 }", "200004"},
        {claim, claimed, "STC_CARD_PACKAGE_COMPLETE errorCode: 1 cardPackage { id: 1 state: 2 }", failed},
        {claim, claimed, "STC_CARD_PACKAGE_COMPLETE cardPackage { id: 1 state: 2 }", ""},
        {claim, claimed, "STC_CARD_PACKAGE_COMPLETE awards { id: 1 } attrs {}", "CardGroupRewardPopup"},
        {claim, claimed, "STC_CARD_PACKAGE_COMPLETE attrs {}", "CardGroupRewardPopup"},
    });
    EXPECT_EQ(player.Coin, 30);
    EXPECT_EQ(player.Bag->cardpackages_size(), 3);
    EXPECT_EQ(player.GetCardGroup(1)->state(), pb::AWARD_COLLECT);
    // Group 1 held 201011 before the draw, so of the two cards in the answer only 201012 is new.
    EXPECT_EQ(player.GetNewCards(1), std::vector{201012});
    ASSERT_EQ(platform::Analytics::events.size(), 1u);
    EXPECT_EQ(platform::Analytics::events[0].token, CfgData::CfgAdjust->Row("gacha_card_goldenbox").gp_token());
}

// However it was completed, its feast lies over nothing else, nor over another one
TEST_F(CardsTest, ACompleteGroupIsClaimedInItsTurn) {
    // The same group comes in as complete by a card notification, a sync, a claim reply and a bag
    // update.
    const std::string group = "{ id: 3 state: AWARD_COMPLETE }",
                      sync =
                          "STC_SYNC_PLAYER_INFOMATION player { values {} civilization { id: 1 } bag { cardPackages " +
                          group + " } }",
                      claimed = "CTS_CARD_PACKAGE_COMPLETE packageId: 3 (masked)";
    const auto close = [](const char* popup) {
        UIManager::ClosePopup(popup);
        Run(0.6);
    };
    UIManager::ShowPopup("CommonRewardPopup", {}, {});
    Answer("STC_CARD_RECIEVE_NOTIFY changedPackages " + group);
    // CommonRewardPopup is still open, so the claim is held back until it has been closed.
    EXPECT_EQ(TakeSent(), "");
    close("CommonRewardPopup");
    EXPECT_EQ(TakeSent(), claimed);
    Answer(sync);
    // The sync reports the group again while its claim is unanswered. No second request may go
    // out; only the mask of the first is left.
    EXPECT_EQ(TakeSent(), "(masked)") << "it is being claimed";
    Answer("STC_CARD_PACKAGE_COMPLETE attrs {} cardPackage " + group);  // which brings something else, too
    Answer(sync);
    // The reply had attrs and so opened CardGroupRewardPopup, which the next claim has to wait
    // for.
    EXPECT_EQ(TakeSent(), "");
    close("CardGroupRewardPopup");
    EXPECT_EQ(TakeSent(), claimed);
    // Without awards or attrs the reply opens no popup, so the group in the bag update is claimed
    // with nothing to close first.
    Answer("STC_CARD_PACKAGE_COMPLETE");
    Answer("STC_BAG_UPDATE bag { cardPackages " + group + " }");
    Run(0.1);
    EXPECT_EQ(TakeSent(), claimed);
}

// Else the next player would miss their feast.
TEST_F(CardsTest, ARefusedClaimIsForgottenWithItsPlayer) {
    NetProxy::ReqGetCardGroupReward(3);
    Answer("STC_CARD_PACKAGE_COMPLETE errorCode: 1");
    LogIn();
    // Drops what the login sent, so that the check below sees just the claim that the sync causes.
    TakeSent();
    Answer(
        "STC_SYNC_PLAYER_INFOMATION player { values {} civilization { id: 1 }"
        " bag { cardPackages { id: 3 state: AWARD_COMPLETE } } }");
    EXPECT_EQ(TakeSent(), "CTS_CARD_PACKAGE_COMPLETE packageId: 3 (masked)");
}

TEST_F(CardsTest, CardsForFriends) {
    const std::string asked = CfgData::GetText("suoyao_shenqing"), given = CfgData::GetText("card_sent_text");
    const auto ask = [] { NetProxy::ReqFriendsAskCard(201011); };
    const auto give = [] { NetProxy::ReqFriendsDonateCard(8, 201011); };
    const std::string gives = "CTS_FRIEND_DONATE_CARD playerId: 8 cardId: 201011 (masked)";
    // An accepted answer without askCard tells its events but keeps the stored card. A
    // notification about player 9, who is not in the friend list, tells nothing.
    Play({
        {ask, "CTS_FRIEND_ASK_CARD cardId: 201011 (masked)", "STC_FRIEND_ASK_CARD errorCode: 1 askCard {}", ""},
        {ask, "CTS_FRIEND_ASK_CARD cardId: 201011 (masked)", "STC_FRIEND_ASK_CARD askCard { cardId: 201011 }",
         "160009 6005 " + asked},
        {{}, "", "STC_FRIEND_ASK_CARD", "160009 6005 " + asked},
        {{}, "", "STC_FRIEND_ASK_CARD_NOTIFY playerId: 9 askCard { cardId: 6 }", ""},
        {{}, "", "STC_FRIEND_ASK_CARD_NOTIFY playerId: 8 askCard { cardId: 6 state: 1 }", "6005 160010"},
        {{}, "", "STC_FRIEND_ASK_CARD_NOTIFY playerId: 8", "6005 160010"},
        {give, gives, "STC_FRIEND_DONATE_CARD errorCode: 1 playerId: 8 cardId: 201011", ""},
        {give, gives, "STC_FRIEND_DONATE_CARD playerId: 8 cardId: 201011", "160010 6005 " + given},
        {give, gives, "STC_FRIEND_DONATE_CARD playerId: 9 cardId: 1", "160010 6005 " + given},
    });
    EXPECT_EQ(player.MyAskCard->cardid(), 201011);
    EXPECT_EQ(player.playerFriends->friends(0).info().askcard().ShortDebugString(), "cardId: 6 state: 2");
    // Two copies at the start, less one for the accepted donation of this card. The refused
    // donation and the one of card 1 take nothing from it.
    EXPECT_EQ(player.GetCard(201011)->count(), 1);
}

TEST_F(CardsTest, Recycling) {
    const auto recycle = [] {
        NetProxy::ReqGetCardRecycle(2, {Message<pb::Card>("id: 201011 count: 1"), Message<pb::Card>("id: 201012")});
    };
    const std::string recycled = "CTS_CARD_RECYCLE id: 2 cards { id: 201011 count: 1 } cards { id: 201012 } (masked)";
    Play({
        {[] { NetProxy::ReqGetCardRecycleInfo(1); }, "CTS_CARD_RECYCLE_INFO sceneId: 1 (masked)",
         "STC_CARD_RECYCLE_INFO sceneId: 1 recycles { id: 1 } recycles { id: 2 }", "CardRecTotalPopup"},
        {[] { NetProxy::ReqGetCardRecycleInfo(2); }, "CTS_CARD_RECYCLE_INFO sceneId: 2",
         "STC_CARD_RECYCLE_INFO errorCode: 1 sceneId: 2", ""},
    });
    // The popup has to be open for its closing to be told; TakeTold then drops the opening.
    UIManager::ShowPopup("CardRecyclePopup", {}, {});
    TakeTold();
    Play({
        {recycle, recycled, "STC_CARD_RECYCLE errorCode: 1 recycle { id: 2 } bag {}", ""},
        {recycle, recycled, "STC_CARD_RECYCLE recycle { id: 2 cdTime: 60 } bag { cardPackages { id: 4 } } awards {}",
         "-CardRecyclePopup CommonRewardPopup 5201"},
    });
    EXPECT_EQ(player.CardRecycles.Size(), 2);
    EXPECT_GT(player.CardRecycles[1]->cdtime(), 0);
    EXPECT_TRUE(player.GetCardGroup(4));
    // The bag in the reply replaces the old one whole: group 4 is there, and group 1 from the
    // constructor is gone.
    EXPECT_FALSE(player.GetCardGroup(1));
}

}  // namespace
}  // namespace VX
