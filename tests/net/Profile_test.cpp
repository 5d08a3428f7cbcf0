/*
 * Sends the player's name, picture, guide, event and ad requests through NetProxy, feeds replies
 * as text and checks what went out, what was told and what the player data holds afterwards. A row
 * given to Play is a request, the text expected to be sent, the reply and the text expected to be
 * told; a row with an empty request feeds a reply that nobody asked for just then. Told text mixes
 * event numbers, names of opened popups, names with a minus for closed ones, and error texts. Data
 * stays from row to row within a test, so their order matters.
 */
#include "data/events/MainEvents.h"
#include "data/events/PlayerEvents.h"
#include "data/events/VillageEvents.h"
#include "data/popups/CommonPopups.h"
#include "tests/ApiTest.h"

namespace VX {
namespace {

class ProfileTest : public ApiTest {
protected:
    WatchedSlotPage page;
    // The ApiTest base is constructed before this reference is bound. It refers to the global
    // object itself, so the checks see what the replies have changed without fetching anything
    // again.
    PlayerData& player = *Global::playerData;
};

TEST_F(ProfileTest, RequestsAndTheirReplies) {
    Hear(EventIds::Event_TopResBar_Update_Coin, EventIds::Event_TopResBar_Update_Diamond, EventIds::AddVipCoin,
         EventIds::Event_Name_Change_Update, EventIds::RefreshHeadIcon);
    Watch({"ChangePlayerNamePopup", "GoldProductPopup", "FriendInfoPopup"});
    // Opened beforehand so that the accepted rename has a popup to close; the refused rename must
    // leave it open, and its row therefore expects the error text alone.
    UIManager::ShowPopup("ChangePlayerNamePopup", {}, {});
    // Drops what opening the popup has told, which would otherwise be counted with the first row.
    TakeTold();
    const std::string failed = CfgData::GetText("error_code_1");
    const auto wear = [](const char* url) {
        return [url] { NetProxy::ReqSetHeadImage(Message<pb::HeadImage>(fmt::format("type: 2 headUrl: '{}'", url))); };
    };
    // Refused replies carry values too (99 coins, the name 'Eve'), to show that these are not
    // taken over. An information reply without a player, or with an error, opens no popup and
    // tells nothing.
    Play({
        {&NetProxy::Ask4OfflineReward, "CTS_OFFLINE_QUERY_AWARD", "STC_OFFLINE_QUERY_AWARD canDraw: true coin: 1", ""},
        {{}, "", "STC_OFFLINE_QUERY_AWARD errorCode: 1", failed},
        {[] { NetProxy::GetOfflineReward(OfflineRewardType::WatchVideo); }, "CTS_OFFLINE_DRAW_AWARD type: 2",
         "STC_OFFLINE_DRAW_AWARD currentCoin: 30 coin: 4", "2601"},
        {{}, "", "STC_OFFLINE_DRAW_AWARD errorCode: 1 currentCoin: 99", failed},
        {[] { NetProxy::ReqChangeName("Eve"); }, "CTS_MODIFY_PLAYER_INFOMATION playerName: \"Eve\" (masked)",
         "STC_MODIFY_PLAYER_INFOMATION errorCode: 1 playerName: 'Eve'", failed},
        {[] { NetProxy::ReqChangeName("Eve"); }, "CTS_MODIFY_PLAYER_INFOMATION playerName: \"Eve\" (masked)",
         "STC_MODIFY_PLAYER_INFOMATION playerName: 'Eve'", "8010 -ChangePlayerNamePopup"},
        {[] { Run(0.5), NetProxy::ReqMyCivi(); }, "CTS_QUERY_OWN_CIVILIZATION (masked)",
         "STC_QUERY_OWN_CIVILIZATION civilization { id: 2 }", "GoldProductPopup"},
        {[] { NetProxy::ReqPromoteGoin(1); }, "CTS_ADD_VIP_COIN_TIME type: 1 (masked)",
         "STC_ADD_VIP_COIN_TIME type: 1 speedVipCoin: 8 currentDiamond: 1", "10000"},
        {[] { NetProxy::ReqPromoteGoin(2); }, "CTS_ADD_VIP_COIN_TIME type: 2 (masked)",
         "STC_ADD_VIP_COIN_TIME type: 2 watchAdTimes: 3 currentDiamond: 4", "2602 10000"},
        {[] { NetProxy::ReqGetPlayerInfo(8); }, "CTS_QUERY_PLAYER_INFO playerId: 8",
         "STC_QUERY_PLAYER_INFO player { playerId: 8 }", "FriendInfoPopup"},
        {{}, "", "STC_QUERY_PLAYER_INFO", ""},
        {{}, "", "STC_QUERY_PLAYER_INFO errorCode: 1 player {}", ""},
        {[] { NetProxy::ReqLangSetting(pb::German); }, "CTS_RESET_LANGUAGE languageType: German",
         "STC_RESET_LANGUAGE errorCode: 1", ""},
        {wear("a"), "CTS_SET_HEAD_IMAGE type: 2 headUrl: \"a\"", "STC_SET_HEAD_IMAGE", "160005"},
        {wear("b"), "CTS_SET_HEAD_IMAGE type: 2 headUrl: \"b\"", "STC_SET_HEAD_IMAGE errorCode: 1", "160005"},
    });
    // From the one accepted draw, whose currentCoin was 30; its coin: 4 is not the balance, and
    // the 99 came with an error.
    EXPECT_EQ(player.Coin, 30);
    EXPECT_EQ(player.Diamond, 4);
    EXPECT_EQ(player.PlayerName, "Eve");
    EXPECT_EQ(player.CivilizationData->id(), 2);
    // The type 2 reply writes its count into the civilization that ReqMyCivi brought earlier, so
    // that row has to come first.
    EXPECT_EQ(player.CivilizationData->watchadtimes(), 3);
    // Picture "b" was refused, so "a" is back. The refusal tells 160005 as well, because the icon
    // has to be drawn again.
    EXPECT_EQ(player.HeadImage->headurl(), "a");
}

// Both choices are sent before either is answered. If a refusal merely put back the picture seen
// when its own request was sent, the second one would leave 4 instead of 3.
TEST_F(ProfileTest, OfTwoRefusedPicturesNoneStays) {
    const auto picture = [](int number) {
        return Message<pb::HeadImage>(fmt::format("type: 1 headUrl: '{}'", number));
    };
    player.UpdateHeadImg(picture(3));
    for (const int chosen : {4, 5}) NetProxy::ReqSetHeadImage(picture(chosen));
    for (int reply = 0; reply < 2; ++reply) Answer("STC_SET_HEAD_IMAGE errorCode: 1");
    EXPECT_EQ(player.HeadImage->headurl(), "3");
}

TEST_F(ProfileTest, CompletedCardGroupsAreClaimedUnlessTheServerOffersCoins) {
    player.Bag = Message<pb::Bag>("cardPackages { id: 4 state: 1 }");
    // A claim is held back in two cases: the reply is an error, or it has both canDraw and a coin
    // amount. With just one of the two there is nothing to offer, and the group is claimed.
    for (const auto& [reply, claims] : {std::pair("canDraw: true coin: 1", false), std::pair("canDraw: true", true),
                                        std::pair("coin: 1", true), std::pair("errorCode: 1", false)}) {
        Answer(std::string("STC_OFFLINE_QUERY_AWARD ") + reply);
        EXPECT_EQ(TakeSent().starts_with("CTS_CARD_PACKAGE_COMPLETE"), claims) << reply;
        // Answers the claim so that the next round can make one again: group 4 is claimed in the
        // second round and once more in the third.
        Answer("STC_CARD_PACKAGE_COMPLETE");
    }
}

TEST_F(ProfileTest, AGuideStepCountsAtOnce) {
    // The server refuses the step, yet nothing is told and value 12 stays in the list: the guide
    // does not wait for the reply, nor does it go back.
    Play({{[] { NetProxy::ReqSaveGuide(12); }, "CTS_GUIDE_UPDATE id: 12 value: 1", "STC_GUIDE_UPDATE errorCode: 1",
           ""}});
    EXPECT_EQ(player.GuideValues.Size(), 1);
    EXPECT_EQ(player.GuideValues[0]->id(), 12);
}

TEST_F(ProfileTest, ALuckyEventEndsItsSpinHoweverTheServerAnswers) {
    Hear(EventIds::ForceUpdateInfo);
    Watch({"RewardEffectPopup"});
    const auto choose = [] { NetProxy::ReqChoiceEvent(5); };
    const std::string sent = "CTS_RANDOM_EVENT itemId: 5";
    Play({{choose, sent, "STC_RANDOM_EVENT item { id: 1 } civilization { id: 9 }", "RewardEffectPopup"}});
    EXPECT_EQ(std::any_cast<int>(WatchedPopup::parameter), RewardEffectType::Coin);
    // The reply's civilization 9 came with item 1 and is not taken over; below, civilization 2
    // comes with item 5 and is.
    EXPECT_EQ(player.CivilizationId, 1);
    // 0.9 and then 0.2 seconds enclose the pause of about one second between the reward effect and
    // the end of the spin.
    Run(0.9);
    EXPECT_EQ(TakeTold(), "");
    Run(0.2);
    EXPECT_EQ(TakeTold(), "SpinComplete 1201");

    Play({{choose, sent, "STC_RANDOM_EVENT item { id: 5 } civilization { id: 2 }", "RewardEffectPopup"}});
    EXPECT_EQ(std::any_cast<int>(WatchedPopup::parameter), RewardEffectType::Leaf);
    EXPECT_EQ(player.CivilizationId, 2);
    Run(1.1);
    EXPECT_EQ(TakeTold(), "SpinComplete 1201");

    // A refusal ends the spin at once, without the pause. The second row feeds no reply, which
    // leaves its request open for the wait below.
    Play({{choose, sent, "STC_RANDOM_EVENT errorCode: 1", "SpinComplete 1201"}, {choose, sent, "", ""}});
    // Longer than a request waits for its reply; the spin then ends by itself.
    Run(12.1);
    EXPECT_EQ(TakeTold(), "SpinComplete 1201");
    Answer("STC_RANDOM_EVENT item { id: 5 } civilization { id: 3 }");  // too late
    Run(1.1);
    // The spin has already ended, so the late reply neither shows a reward nor ends it again, but
    // its civilization is still taken over.
    EXPECT_EQ(TakeTold(), "");
    EXPECT_EQ(player.CivilizationId, 3);
}

TEST_F(ProfileTest, AnAdTicketIsSpentForWhoeverAskedForItOnce) {
    std::string uses;
    const auto spend = [&](const char* who, int ad = 11) {
        // There is one place for the callback and it is filled anew before each request. As
        // "first" still runs after "second" was stored, a request must keep the callback it was
        // sent with.
        player.AdCardUseBack = {player, [&uses, who](AdTicketUseType) { uses += who; }};
        NetProxy::ReqCostAdCard(2, ModuleId::Quest, ad);
        EXPECT_EQ(TakeSent(), fmt::format("CTS_DELETE_AD_CARD count: 2 adId: {} sceneId: 4 (masked)", ad));
    };
    spend("refused ");
    Answer("STC_DELETE_AD_CARD errorCode: 1 currentValue: 9");
    EXPECT_EQ(uses, "");
    spend("first ");
    spend("second ", 12);
    // Three replies for two open requests: the third finds nobody waiting and runs nothing. The
    // refused callback is not run late either.
    for (int i = 0; i < 3; ++i) Answer("STC_DELETE_AD_CARD currentValue: 2");
    EXPECT_EQ(uses, "first second ");
    EXPECT_EQ(player.AdCard, 2);
}

TEST_F(ProfileTest, ATicketOrAVideoWhoseReplyWasLostIsLookedUp) {
    for (const bool taken : {false, true}) {
        player.AdCard = 3;
        bool used = false;
        player.AdCardUseBack = {player, [&used](AdTicketUseType) { used = true; }};
        NetProxy::ReqCostAdCard(1, ModuleId::Quest, 11);
        TakeSent();
        Run(12.1);
        EXPECT_EQ(TakeSent(), "CTS_SYNC_PLAYER_INFOMATION");
        // The ticket count decides: there were 3 and one was asked for, so 2 means that the server
        // took it and the callback runs, while 3 means that it never did.
        Answer("STC_SYNC_PLAYER_INFOMATION player { civilization { id: 1 } values { adCard: " +
               std::string(taken ? "2" : "3") + " } }");
        EXPECT_EQ(used, taken);
    }
    // For a video the player data alone is not enough, so the advertisement data is asked for as
    // well.
    NetProxy::ReqAdvertisementReward(11, AdTicketUseType::WatchAds);
    TakeSent();
    Run(12.1);
    EXPECT_EQ(TakeSent(), "CTS_SYNC_PLAYER_INFOMATION CTS_ADVERTISEMENT_DATA sceneId: 2");
}

TEST_F(ProfileTest, AHigherVillageHasOtherOffers) {
    // The event alone changes the kind of shop item and asks for the offers; no reply is needed
    // for either.
    EventManager::Broadcast(EventIds::Player_LevelUp);
    EXPECT_EQ(TakeSent(), "CTS_SHOP_QUERY CTS_RAZUR_QUERY sceneId: 2 (masked)");
    EXPECT_EQ(player.ShopItemType, pb::SHOP_UNDINE);
}

}  // namespace
}  // namespace VX
