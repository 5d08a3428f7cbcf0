/*
 * Checks shop queries, purchases, payment notices and subscriptions by feeding replies and
 * comparing the told texts, then the shop data, gifts and VIP state they leave in the player.
 * Payment notices arrive without a request in the same row, so those rows have an empty request
 * and sent text. The fixture listens to the shop events from the start, and a row therefore fails
 * on an event too many as well as on a missing one.
 */
#include "data/events/OfferEvents.h"
#include "data/events/PlayerEvents.h"
#include "data/events/ShopEvents.h"
#include "data/events/TravelEvents.h"
#include "platform/Analytics.h"
#include "tests/ApiTest.h"

namespace VX {
namespace {

class ShopTest : public ApiTest {
protected:
    ShopTest() {
        Watch({"CommonRewardPopup", "LotteryTicketBuyPopup", "RazurCardBuyPopup"});
        Hear(EventIds::RefreshShop, EventIds::RefreshShopGift, EventIds::RefreshBounty, EventIds::RefreshCarnival,
             EventIds::RefreshUndineShop, EventIds::RefreshShopUndine, EventIds::UpdateVIP, EventIds::UpdateVIPCrown,
             EventIds::RefreshAdventureShopRed);
    }
    PlayerData& player = *Global::playerData;
    const std::string failed = CfgData::GetText("error_code_1");
};

TEST_F(ShopTest, RequestsAndTheirReplies) {
    const auto random = [] { NetProxy::ReqUndineRandomShop(3); };
    const auto subscription = [] { NetProxy::ReqGetVipItem(101); };
    // A subscription reply without an item still tells both events but shows no reward. The
    // refused purchase at the end tells nothing, not even the error text.
    Play({
        {{}, "", "STC_SHOP_QUERY errorCode: 1 shop { items { id: 9 } }", failed},
        {{},
         "",
         "STC_SHOP_QUERY shop { items { id: 2 itemType: 1 } items { id: 1 itemType: 1 } undineShop { id: 4 } }",
         "153000 210001"},
        {&NetProxy::ReqUndineShopQuery, "CTS_SHOP_UNDINE_QUERY",
         "STC_SHOP_UNDINE_QUERY undineShop { id: 5 boxes { id: 1 } boxes { id: 2 } }", "180002"},
        {{}, "", "STC_SHOP_UNDINE_QUERY errorCode: 1", failed},
        {random, "CTS_SHOP_UNDINE_AWARD giftId: 3 (masked)", "STC_SHOP_UNDINE_AWARD giftBox { id: 2 buyCount: 1 }",
         "CommonRewardPopup 180000"},
        {random, "CTS_SHOP_UNDINE_AWARD giftId: 3 (masked)", "STC_SHOP_UNDINE_AWARD errorCode: 1 giftBox { id: 2 }",
         failed},
        {{}, "", "STC_SHOP_UNDINE_PAY_NOTIFY giftBox { id: 1 buyCount: 3 }", "180000"},
        {subscription, "CTS_SHOP_COLLECT_SUBSCRIBE_AWARD subscribeId: 101",
         "STC_SHOP_COLLECT_SUBSCRIBE_AWARD subscribeItem { id: 101 }", "CommonRewardPopup 210001 210000"},
        {subscription, "CTS_SHOP_COLLECT_SUBSCRIBE_AWARD subscribeId: 101", "STC_SHOP_COLLECT_SUBSCRIBE_AWARD",
         "210001 210000"},
        {{}, "", "STC_SHOP_COLLECT_SUBSCRIBE_AWARD errorCode: 1 subscribeItem {}", failed},
        {[] { NetProxy::ReqShopBuy(7); }, "CTS_SHOP_BUY shopItemId: 7 (masked)", "STC_SHOP_BUY errorCode: 1", ""},
    });
    // The reply listed item 2 before item 1, so the items of a type are sorted by id; the refused
    // item 9 was not stored.
    EXPECT_EQ(player.ShopDic[1].front()->id(), 1);
    // Award and payment replies carry one box and update it by id: box 2 was bought once, box 1
    // three times.
    EXPECT_EQ(player.UndineShop->boxes(1).buycount(), 1);
    EXPECT_EQ(player.UndineShop->boxes(0).buycount(), 3);
    EXPECT_EQ(player.SubscribeItem->id(), 101);
    Answer("STC_SHOP_UNDINE_QUERY");
    // A good reply without a shop means that there is none now, so the old one is dropped.
    EXPECT_FALSE(player.UndineShop);
}

TEST_F(ShopTest, WhatWasPaidArrives) {
    Answer("STC_SHOP_QUERY shop { items { id: 1 itemType: 6 } }");
    player.PlayerGift = Message<pb::PlayerGift>("plans { id: 101 }");
    // Two popups that a payment closes. The first accepted notice takes both away, which is why
    // later rows expect no more closing.
    UIManager::ShowPopup("LotteryTicketBuyPopup", {}, {});
    UIManager::ShowPopup("RazurCardBuyPopup", {}, {});
    TakeTold();
    // The event list is static and may hold entries from before this point.
    platform::Analytics::events.clear();
    // A paid item shows its reward even if the shop does not know it: id 8, or id 1 under type 7,
    // merely lacks the update event 150000.
    Play({
        {{}, "", "STC_SHOP_PAY_NOTIFY errorCode: 1 shopId: 101 items { id: 92 }", failed},
        {{},
         "",
         "STC_SHOP_PAY_NOTIFY items { id: 92 } items { id: 93 }",
         "-LotteryTicketBuyPopup -RazurCardBuyPopup CommonRewardPopup"},
        {{}, "", "STC_SHOP_PAY_NOTIFY shopItem { id: 1 itemType: 6 buyCount: 1 }", "150000 CommonRewardPopup"},
        {{}, "", "STC_SHOP_PAY_NOTIFY shopItem { id: 8 itemType: 6 }", "CommonRewardPopup"},
        {{}, "", "STC_SHOP_PAY_NOTIFY shopItem { id: 1 itemType: 7 }", "CommonRewardPopup"},
        {{}, "", "STC_SHOP_PAY_NOTIFY growthPlan { id: 101 isPay: true }", "152000 CommonRewardPopup"},
        {{}, "", "STC_SHOP_PAY_NOTIFY growthPlan { id: 9 } carnivalPlan { id: 3 }", "152000 152001 CommonRewardPopup"},
    });
    // The one reply with a shopId so far was refused, and the accepted ones had none, so no
    // purchase was reported.
    EXPECT_TRUE(platform::Analytics::events.empty());
    EXPECT_EQ(player.ShopDic[6][0]->buycount(), 1);
    EXPECT_TRUE(player.PlayerGift->plans(0).ispay());
    // Plan 9 was not among the player's plans and is not added, although its reply told 152000.
    EXPECT_EQ(player.PlayerGift->plans_size(), 1);
    EXPECT_EQ(player.PlayerGift->carnivalplan().id(), 3);

    // Accepted and with a shopId, so this notice is reported once.
    Answer("STC_SHOP_PAY_NOTIFY shopId: 101");
    EXPECT_EQ(platform::Analytics::events.size(), 1u);
}

TEST_F(ShopTest, ASubscriptionOpensTheHighestBet) {
    // Spins are raised before the highest bet is read, so that the later growth comes from the
    // subscription.
    player.UpdateSpins(1'000'000);
    const int before = Global::betData->MaxBet();
    Play({{{}, "", "STC_SHOP_SUBSCRIBE_PAY_NOTIFY", ""},
          {{}, "", "STC_SHOP_SUBSCRIBE_PAY_NOTIFY subscribeItem { id: 1 isPay: true }", "210001 210002 210000"}});
    EXPECT_TRUE(player.VIP);
    EXPECT_GT(Global::betData->MaxBet(), before);
    // isPay is absent and therefore false, which ends the VIP state again.
    Answer("STC_SHOP_SUBSCRIBE_PAY_NOTIFY subscribeItem { id: 1 }");
    EXPECT_FALSE(player.VIP);
}

}  // namespace
}  // namespace VX
