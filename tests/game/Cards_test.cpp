/*
 * Takes the card features from the album to the recycling box, with the bag and the server's
 * replies written as message text. Cards come in groups, and 201012 is card 2 of group 1. Replies
 * change the player's bag, popups draw from it, and events refresh open ones. What can be done
 * with a card depends largely on its count: the first copy is kept, and further ones are spare, to
 * be given to friends or recycled. A group with state 1 is complete and is claimed from the
 * server, which answers with state 2.
 */
#include "data/CfgData.h"
#include "data/FunctionOpenManager.h"
#include "data/events/CardEvents.h"
#include "data/popups/CardPopups.h"
#include "data/popups/FriendPopups.h"
#include "engine/assets/Asset.h"
#include "engine/motion/Skeleton.h"
#include "game/cards/CardItem.h"
#include "tests/GameTest.h"

namespace VX {
namespace {

class CardsTest : public GameTest {
protected:
    CardsTest() {
        HaveVillage(12);
        FunctionOpenManager::Init();
    }

    void Hold(const std::string& groups) { player.UpdateBag(Message<pb::Bag>(groups)); }
    // Rows count from 0, unlike the #2 and #3 in Press, which count from 1.
    engine::Node& Row(const char* screen, int row) const {
        return *Find((std::string(screen) + "/Content").c_str()).Children()[size_t(row)];
    }
    // Looks at the whole tree, so a part inside a hidden parent counts as absent. The part itself
    // must exist under that name even when it is hidden.
    static bool Has(const engine::Node& cell, const char* part) { return cell.Find(part)->ActiveInTree(); }
    static std::string Text(const engine::Node& cell, const char* part) {
        return cell.Find(part)->Get<engine::Text>()->text;
    }
    void ShowCard(int groupId, int index, bool canShare) {
        UIManager::CloseAllPopup();
        UIManager::ShowPopup(PopupConst::CardShowPopup, {groupId, index, canShare});
        Run(0.5);
    }
    static bool Offers(const char* button) { return engine::Screen::Find(button); }
};

TEST_F(CardsTest, TheAlbumShowsWhatIsCollectedAndWhatIsStillClosed) {
    // Group 1 holds 2 of 9 cards, group 2 is complete with its six, and group 3 isn't in the bag
    // and stays closed.
    Hold(
        "cardPackages { id: 1 cards { id: 201011 count: 1 } cards { id: 201012 count: 3 } }"
        "cardPackages { id: 2 cards { id: 201021 } cards { id: 201022 } cards { id: 201023 } cards { id: 201024 }"
        " cards { id: 201025 } cards { id: 201026 } }");
    player.AddNewCards(1, {201011});
    UIManager::ShowPopup(PopupConst::CardsWindow);
    Run(0.1);
    EXPECT_EQ(Find("CardsWindow/Content").ChildCount(), 34);
    std::string lines;
    // With three groups to a line, the divider is on rows 0 and 3, the first of each line.
    for (int row = 0; row < 6; ++row) lines += Has(Row("CardsWindow", row), "ImgLine") ? "-" : ".";
    EXPECT_EQ(lines, "-..-..");

    const engine::Node &birds = Row("CardsWindow", 0), &kitchen = Row("CardsWindow", 1),
                       &bazaar = Row("CardsWindow", 2);
    EXPECT_EQ(Text(birds, "CountText"), "2/9");
    EXPECT_FALSE(Has(birds, "NewText")) << "what came before isn't marked";
    EXPECT_TRUE(Has(kitchen, "CompleteText") && !Has(kitchen, "CountText"));
    EXPECT_TRUE(Has(bazaar, "DisableNotice") && !Has(bazaar, "Progress") && !Has(bazaar, "CardGroupText"));
    EXPECT_EQ(bazaar.Find("CardBagImg")->Get<engine::Image>()->sprite->name, "group_ribbon_3");

    Press("CardGroupItem/EnableArea#3");
    EXPECT_EQ(TakeTold(), CfgData::GetText("card_group_unlock", 2));
    Press("CardGroupItem/EnableArea");
    ASSERT_TRUE(RunUntil([] { return IsOpen("CardsPreviewPopup"); }));
}

TEST_F(CardsTest, AGroupShowsItsCardsAndWhatTheyBring) {
    Hold("cardPackages { id: 1 cards { id: 201011 count: 1 } cards { id: 201012 count: 3 } }");
    const auto show = [](int group) {
        UIManager::CloseAllPopup();
        UIManager::ShowPopup(PopupConst::CardsPreviewPopup, group);
        Run(0.1);
        return TextOf("CardsPreviewPopup/Tips");
    };
    // No award items are known for group 3, so its attributes are described; group 1 is given
    // items below and names those instead.
    EXPECT_EQ(show(3), "<color=#54E0FF>Attack +60</color> · <color=#54E0FF>Luck +10</color>");
    player.UpdateCardGroupReawrd(
        LIST(Message<pb::STC_GET_PLAYER_INFOMATION_MSG>(
                 "cardPackageAwards { id: 1 items { id: 2 count: 500 } items { id: 3 count: 20 } }"),
             cardpackageawards));
    EXPECT_EQ(show(1), "500 diamonds · 20 spins");

    const auto cards = Find("CardsPreviewPopup/Content").GetAll<CardItem>();
    ASSERT_EQ(cards.size(), 9u);
    EXPECT_EQ(cards[3]->cardId, 201014);
    // The badge counts spare copies: one card gives none, and three give +2.
    EXPECT_FALSE(Has(cards[0]->node, "CounterBadge"));
    EXPECT_EQ(Text(cards[0]->node, "CounterText"), "");
    EXPECT_TRUE(Has(cards[1]->node, "CounterBadge"));
    EXPECT_EQ(Text(cards[1]->node, "CounterText"), "+2");
    EXPECT_TRUE(Has(cards[1]->node, "CardArtImage") && !Has(cards[2]->node, "CardArtImage"));
    EXPECT_TRUE(Has(cards[2]->node, "Rarity2") && !Has(cards[2]->node, "Rarity1"));

    cards[2]->SetGroupCardView(1, 3, false, true);
    Run(0.1);
    EXPECT_TRUE(Has(cards[2]->node, "CardArtImage")) << "a reward shows its picture to whoever lacks it";
    // A drawn card counts differently: three drawn show +3, not the two beyond the first.
    cards[2]->SetGachaCard(*Message<pb::Card>("id: 201013 count: 3"));
    EXPECT_EQ(Text(cards[2]->node, "CounterText"), "+3");
}

TEST_F(CardsTest, CardsToSpareCanBeGivenAndMissingOnesAskedFor) {
    Hold(
        "cardPackages { id: 1 cards { id: 201011 count: 1 } cards { id: 201012 count: 3 } cards { id: 201019 count: 2 "
        "} }");
    Watch({"FriendsChoicePopup"});
    // Card 2 has two to spare and can be sent, card 3 is missing and can be asked for. Card 1 is
    // held once, and card 9 offers neither although it is held twice. Without canShare both
    // buttons go, whatever the count.
    const struct {
        int index;
        bool canShare, canSend, canAsk;
    } cards[] = {{1, true, false, false}, {2, true, true, false},   {3, true, false, true},
                 {9, true, false, false}, {2, false, false, false}, {3, false, false, false}};
    for (const auto& card : cards) {
        ShowCard(1, card.index, card.canShare);
        EXPECT_EQ(Offers("BtnSend"), card.canSend) << card.index;
        EXPECT_EQ(Offers("BtnAsk"), card.canAsk) << card.index;
        EventManager::Broadcast(EventIds::RefreshSendCard);
        EXPECT_EQ(Offers("BtnSend"), card.canSend) << card.index << ", once another card has come";
    }

    ShowCard(1, 2, true);
    player.playerFriends = Message<pb::PlayerFriend>("cardSendCount: 5 maxCardSendCount: 5");
    Press("BtnSend");
    EXPECT_EQ(TakeTold(), "You’ve sent all your cards for today.");
    player.playerFriends->set_cardsendcount(4);
    Press("BtnSend");
    Run(0.1);
    EXPECT_EQ(TakeTold(), "FriendsChoicePopup");
    EXPECT_EQ(std::any_cast<Record<pb::Card>>(WatchedPopup::parameter)->id(), 201012);
    UIManager::ClosePopup(PopupConst::FriendsChoicePopup);
    // The last copy isn't given away: at a count of 1 the button goes, as soon as the event
    // refreshes the popup.
    player.GetCard(201012)->set_count(1);
    EventManager::Broadcast(EventIds::RefreshSendCard);
    EXPECT_FALSE(Offers("BtnSend"));

    ShowCard(1, 3, true);
    Press("BtnAsk");
    EXPECT_EQ(TakeSent(), "CTS_FRIEND_ASK_CARD cardId: 201013 (masked)");
    Answer("STC_FRIEND_ASK_CARD askCard { cardId: 201013 leftMs: 3000 }");
    TakeTold();
    EXPECT_TRUE(engine::Screen::Find("BtnAsk")->Get<engine::Image>()->material) << "it is grey";
    Press("BtnAsk");
    EXPECT_EQ(TakeTold(), "You can ask for one card every 8\u00A0hours.");
    player.Update();
    // Waits out the 3000 ms of leftMs, after which the same card can be asked for again.
    Run(3.1);
    player.Update();
    Run(1);
    Forget();
    Press("BtnAsk");
    EXPECT_EQ(TakeSent(), "CTS_FRIEND_ASK_CARD cardId: 201013 (masked)");
}

TEST_F(CardsTest, TheCardsOfAMailFollowItsOtherRewardsOneByOne) {
    Hold("cardPackages { id: 1 state: 1 }");
    // The 500 of item 1 comes first in the common popup, then the cards open one by one in the
    // order of the mail. Group 1 is ready to be claimed, but that has to wait until the last card
    // is closed.
    Answer("STC_MAIL_AWARD items { id: 201012 count: 1 } items { id: 1 count: 500 } items { id: 201013 count: 1 }");
    Run(0.5);
    EXPECT_TRUE(Shown("500") && !Shown("Wild Goose"));
    Press("CommonRewardPopup/Mask");
    for (const char* card : {"Wild Goose", "Robin"}) {
        Run(0.1);
        EXPECT_TRUE(Shown(card)) << engine::Screen::Outline();
        EXPECT_EQ(TakeSent(), "");
        Press("CardShowPopup/CardItem/ClickableArea");
    }
    EXPECT_FALSE(IsOpen("CardShowPopup"));
    EXPECT_EQ(TakeSent(), "CTS_CARD_PACKAGE_COMPLETE packageId: 1 (masked)");
}

TEST_F(CardsTest, ACardAmongOtherRewardsLooksLikeOne) {
    // Unlike the mail above, a task shows its card inside the common popup together with the other
    // rewards.
    Answer("STC_TASK_COLLECT_AWARD items { id: 3 count: 5 } items { id: 201013 count: 1 }");
    Run(0.5);
    EXPECT_TRUE(Shown("Robin")) << engine::Screen::Outline();
}

TEST_F(CardsTest, BoxesAreBoughtFromTheAlbum) {
    player.UpdateShopData(Message<pb::Shop>(
        "items { id: 303 itemType: SHOP_CARD_BOX item { id: 15 count: 1 } costType: COST_COIN price: 36000 }"
        "items { id: 302 itemType: SHOP_CARD_BOX item { id: 16 }}"
        "items { id: 301 itemType: SHOP_CARD_BOX item { id: 17 count: 1 } costType: COST_COIN price: 4000 }"));
    UIManager::ShowPopup(PopupConst::CardsWindow);
    Run(0.1);
    Press("BtnCardGacha");
    Run(0.5);
    EXPECT_TRUE(Shown("4K") && Shown("36K"));
    Press("ShopGoodsBg1#2");
    EXPECT_EQ(TakeSent(), "CTS_CARD_LOTTO boxType: CardPurpleBox (masked)") << "the one without goods isn't there";
    Forget();
    Press("BtnClose");

    // In this environment the button draws a box straight away without the shop popup. The setting
    // is global, so it is put back right after the press.
    CfgData::GameConfig.NetType = VX_WWW_BanShuEnv;
    Press("BtnCardGacha");
    CfgData::GameConfig.NetType = VX_N_DebugEnv;
    EXPECT_EQ(TakeSent(), "CTS_CARD_LOTTO boxType: CardGreedBox (masked)");
}

TEST_F(CardsTest, ABoxOpensAndMarksWhatIsNewInTheAlbum) {
    Hold("cardPackages { id: 1 cards { id: 201011 count: 1 } }");
    UIManager::ShowPopup(PopupConst::CardsWindow);
    Run(0.1);
    const std::string drawn =
        "STC_CARD_LOTTO boxType: 1 currentCoin: 5 cards { id: 201012 count: 1 } cards { id: 201013 count: 2 }"
        " cards { id: 201014 } cards { id: 201015 } cards { id: 201016 }"
        " changedPackages { id: 1 state: 1 cards { id: 201011 } cards { id: 201012 } }";
    Answer(drawn);
    // The box takes 2.6 to open and the cards follow 0.4 apart, so at 4.0 those of 2.6, 3.0, 3.4
    // and 3.8 are there and the fifth, due at 4.2, isn't.
    Run(2.6 + 3 * 0.4 + 0.2);
    EXPECT_EQ(Find("CardsGachaRewardPopup/TechBoxSke").Get<engine::Skeleton>()->Data()->name, "GreenCardBox");
    const engine::Node& places = Find("CardsGachaRewardPopup/Card6View");
    EXPECT_EQ(places.GetAll<CardItem>().size(), 4u) << "one after the other";
    EXPECT_FALSE(Has(Find("CardsGachaRewardPopup"), "RewardButton")) << "it still opens";
    Run(2);
    EXPECT_EQ(places.GetAll<CardItem>().size(), 5u);
    EXPECT_TRUE(Has(*places.Find("Node0/CardItem"), "CounterBadge"));
    const auto& second = *places.Find("Node1/CardItem")->Get<CardItem>();
    EXPECT_EQ(Text(second.node, "CounterText"), "+2");
    EXPECT_FLOAT_EQ(second.AnimatedContainerNode().transform.localScale.x, 0.8f);
    EXPECT_FLOAT_EQ(second.node.transform.localScale.x, 1);
    TakeSent();
    Press("RewardButton");
    EXPECT_FALSE(IsOpen("CardsGachaRewardPopup"));
    EXPECT_TRUE(Has(Row("CardsWindow", 0), "NewText"));
    EXPECT_EQ(TakeSent(), "CTS_CARD_PACKAGE_COMPLETE packageId: 1 (masked)") << "a full group is claimed at once";
}

TEST_F(CardsTest, CompleteGroupsAreClaimedOneAfterTheOther) {
    Hold("cardPackages { id: 1 state: 1 } cardPackages { id: 2 state: 1 }");
    // Both groups are ready, but one is claimed at a time: closing the popup of group 1 sends the
    // claim of group 2, and after that nothing is left to send.
    player.CheckCardGroupReward();
    TakeSent();
    // Where a group brings items, the 20 is shown and the attribute of 200 is not. Group 2 below
    // has no items, so its attribute value 40 takes their place.
    Answer(
        "STC_CARD_PACKAGE_COMPLETE packageId: 1 cardPackage { id: 1 state: 2 }"
        " awards { id: 3 count: 20 } awards { id: 2 count: 7 } attrs { type: 1 value: 200 }");
    Run(0.5);
    EXPECT_TRUE(Shown(CfgData::GetText("card_group_done_text", "Valley Birds")));
    EXPECT_EQ(TextOf("CardGroupRewardPopup/TextRewardNum"), "20");
    EXPECT_FALSE(Offers("TextPropNum"));
    Press("RewardButton");
    EXPECT_EQ(TakeSent(), "CTS_CARD_PACKAGE_COMPLETE packageId: 2 (masked)");
    Answer("STC_CARD_PACKAGE_COMPLETE packageId: 2 cardPackage { id: 2 state: 2 } attrs { type: 4 value: 40 }");
    Run(0.5);
    EXPECT_EQ(TextOf("CardGroupRewardPopup/TextPropNum"), "40");
    Press("RewardButton");
    EXPECT_EQ(TakeSent(), "");
}

TEST_F(CardsTest, SpareCardsFillARecyclingBox) {
    // Spare stars are (count - 1) x star: 2 x 2 + 3 x 4 + 1 x 1 = 17. The spare five star card
    // would add 5 but doesn't count.
    Hold(
        "cardPackages { id: 1 cards { id: 201013 star: 2 count: 3 } cards { id: 201017 star: 4 count: 4 }"
        " cards { id: 201011 star: 1 count: 2 } cards { id: 201019 star: 5 count: 2 } }");
    NetProxy::ReqGetCardRecycleInfo(1);
    Answer(
        "STC_CARD_RECYCLE_INFO sceneId: 1 recycles { id: 1 maxStar: 10 awards { id: 3 count: 5 } }"
        " recycles { id: 2 maxStar: 30 cdTime: 65000 } recycles { id: 3 maxStar: 80 }");
    Run(0.5);
    EXPECT_TRUE(Shown(CfgData::GetText("recycle_stars_text", 17)));
    std::string buttons;
    for (int row = 0; row < 3; ++row)
        for (const char* part : {"BtnSure", "BtnTime", "ImageLock"})
            if (Has(Row("CardRecTotalPopup", row), part)) buttons += part + std::string(" ");
    EXPECT_EQ(buttons, "BtnSure BtnTime ImageLock ");
    EXPECT_TRUE(Shown("00:01:05"));
    Press("CardRecTotalItem/ImgBox");
    EXPECT_TRUE(Offers("RewardPreviewNode/RewardCell"));
    Press("RewardPreviewNode");
    // No event is sent here: the open popup looks at the time again by itself, within the 1.1
    // given to it.
    player.CardRecycles[1]->set_cdtime(0);
    Run(1.1);
    EXPECT_TRUE(Has(Row("CardRecTotalPopup", 1), "BtnSure")) << "its time is over";

    TakeSent();
    Press("BtnSure");
    Run(0.1);
    const auto counts = [this] {
        std::string counts;
        for (int row = 0; row < 3; ++row) counts += Text(Row("CardRecyclePopup", row), "CounterText") + " ";
        return counts + TextOf("TextProgress");
    };
    EXPECT_EQ(Find("CardRecyclePopup/Content").ChildCount(), 3) << "five stars are never recycled";
    // Copies are picked beforehand from the lowest star up until the 10 are reached: 1, then 2 x 2
    // makes 5, then 2 x 4 makes 13. The third four star copy stays behind.
    EXPECT_EQ(counts(), "1/1 2/2 2/3 13/10");
    Press("BtnRight#3");
    EXPECT_EQ(counts(), "1/1 2/2 2/3 13/10") << "it is full";
    // Taking back one of 4 stars leaves 9, which is short of 10, so recycling is refused and
    // nothing is asked of the server.
    Press("BtnLeft#3");
    EXPECT_EQ(counts(), "1/1 2/2 1/3 9/10");
    Press("BtnRecycle");
    EXPECT_EQ(TakeTold(), CfgData::GetText("ronglian_xingxingbuzu"));
    // Without the one star card 8 are left, so there is room for another of 4 stars and the sum is
    // 12. The request leaves out the card whose count is 0.
    Press("BtnLeft#1");
    Press("BtnRight#3");
    EXPECT_EQ(counts(), "0/1 2/2 2/3 12/10");
    Press("BtnRecycle");
    EXPECT_EQ(TakeSent(),
              "CTS_CARD_RECYCLE id: 1 cards { id: 201013 star: 2 count: 2 } "
              "cards { id: 201017 star: 4 count: 2 } (masked)");
    Answer("STC_CARD_RECYCLE recycle { id: 1 maxStar: 10 cdTime: 9000 } awards { id: 3 count: 5 } bag {}");
    Run(0.1);
    EXPECT_TRUE(IsOpen("CommonRewardPopup") && !IsOpen("CardRecyclePopup"));
    EXPECT_TRUE(Has(Row("CardRecTotalPopup", 0), "BtnTime"));
}

}  // namespace
}  // namespace VX
