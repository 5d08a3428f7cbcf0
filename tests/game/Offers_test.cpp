/*
 * Checks what is sold for money or handed out in plans: gift packs, the flash sale, growth plans
 * and the carnival. Gifts and plans are written into the player data as text, a popup is opened on
 * them, and purchases and replies then change it. Paid gives the purchase that a press has
 * started, while TakeSent gives the requests to the server, so a test can tell a buy button from a
 * reward button. Times are given in milliseconds and run down with Pass, which shows what happens
 * to an open popup when an offer ends.
 */
#include "data/CfgData.h"
#include "data/popups/OfferPopups.h"
#include "engine/widgets/ScrollRect.h"
#include "game/shop/offers/GiftItem.h"
#include "tests/OfferTest.h"
#include "ui/screens/SwipeManager.h"
#include "ui/screens/UIManager.h"

namespace VX {
namespace {

class OffersTest : public OfferTest {
protected:
    // Replaces the gifts and plans as a whole, so an empty string takes every one away.
    void Give(const std::string& gifts) { player.PlayerGift = Message<pb::PlayerGift>(gifts); }
    template <class T, class... Args>
    void Show(ScreenName<T> popup, const Args&... parameter) {
        UIManager::ShowPopup(popup, parameter...);
        Run(0.1);
    }
    static int Count(const char* name) {
        // Counts upwards from #1 and stops at the first number that isn't found.
        int count = 0;
        while (engine::Screen::Find(fmt::format("{}#{}", name, count + 1))) ++count;
        return count;
    }
};

// 65900 ms are shown as 00:01:05, and with one of three bought, two are left.
constexpr const char* kPack = "gifts { id: 101 leftMs: 65900 maxBuyCount: 3 buyCount: 1 items { id: 3 count: 1200 } }";

TEST_F(OffersTest, AGiftPackIsSoldUntilItsTimeIsOver) {
    Give(kPack);
    Show(PopupConst::GiftPopup, player.GetGift(101));
    EXPECT_TRUE(Shown("Level pack") && Shown(CfgData::GetText("huodong_xiangou", 2, 3)) && Shown("+150%") &&
                Shown("1,200") && Shown("00:01:05"));
    Press("$ 1.99");
    EXPECT_EQ(Paid(), "1, 601");
    // The message replaces the pack in the open popup: 3 - 2 leaves one purchase, and the single
    // item takes the place of the old one.
    Answer("STC_GIFT_NOTIFY gift { id: 101 leftMs: 5000 maxBuyCount: 3 buyCount: 2 items { id: 1 count: 7 } }");
    EXPECT_TRUE(Shown(CfgData::GetText("huodong_xiangou", 1, 3)) && Shown("00:00:05") && !Shown("1,200"));
    EXPECT_EQ(Count("ActRewardItem"), 1);
    Pass(7);
    EXPECT_FALSE(UIManager::ContainsOpenPopup(PopupConst::GiftPopup));
}

TEST_F(OffersTest, WhatIsPaidForIsNotForSaleBeforeItHasArrived) {
    Watch({"CommonRewardPopup"});
    Give(kPack);
    Show(PopupConst::GiftPopup, player.GetGift(101));
    // The end of the payment and the arrival of the goods may come in either order. If the store
    // is first, a mask blocks the screen until the message arrives; if the message is first, there
    // is no mask. Code 2 has to wait just like code 1.
    for (const auto& [code, isLate] : {std::pair(1, true), std::pair(2, true), std::pair(1, false)}) {
        Press("$ 1.99");
        if (!isLate) Answer("STC_SHOP_PAY_NOTIFY shopId: 601");
        canvas->Find("Store")->Send("onPayFinish", fmt::format(R"({{"code": {}}})", code));
        EXPECT_EQ(Masked(), isLate);
        if (isLate) Answer("STC_SHOP_PAY_NOTIFY shopId: 601");
        EXPECT_FALSE(Masked());
        UIManager::ClosePopup("CommonRewardPopup");
        // Each round pays again, which shows that the button works once more after the goods have
        // arrived.
        EXPECT_EQ(Paid(), "1, 601");
    }
}

TEST_F(OffersTest, AnIconLeadsToItsGiftPackOnceASpinHasEnded) {
    Watch({"GiftPopup"});
    Give(kPack);
    Make(R"({"@use": "GiftItem"})").Get<GiftItem>()->SetData(player.GetGift(101));
    Run(0.1);
    EXPECT_TRUE(Shown("00:01:05"));
    // While a spin is running, a press on the icon is remembered rather than lost: the popup opens
    // as soon as swiping is enabled, with no second press.
    SwipeManager::SetSwipeDisable(SwipeConst::StartSpin);
    Press("Btn");
    Run(1);
    EXPECT_EQ(TakeTold(), "");
    SwipeManager::SetSwipeEnable(SwipeConst::StartSpin);
    Run(0.1);
    EXPECT_EQ(TakeTold(), "GiftPopup");
    UIManager::CloseAllPopup();
    // The icon has to cope with its pack vanishing from the player data, and its timer goes away.
    Give("");
    Run(1);
    EXPECT_FALSE(Shown("00:"));
}

TEST_F(OffersTest, ThePackForWhoHasNoSpinsClosesWithThePurchase) {
    // Two states of one pack: the first is for sale, the second has used up its one purchase.
    Give(
        "gifts { id: 701 leftMs: 9000 maxBuyCount: 1 items { id: 3 count: 90 } }"
        "gifts { id: 701 leftMs: 9000 maxBuyCount: 1 buyCount: 1 }");
    const auto gifts = LIST(player.PlayerGift, gifts);
    Show(PopupConst::GiftNoSpinPopup, gifts[1]);
    Press("Confirm");
    // Nothing is paid for a pack that is used up, and the popup stays open.
    EXPECT_EQ(Paid(), "");
    EXPECT_TRUE(UIManager::ContainsOpenPopup(PopupConst::GiftNoSpinPopup));
    UIManager::CloseAllPopup();
    Show(PopupConst::GiftNoSpinPopup, gifts[0]);
    EXPECT_TRUE(Shown("+90"));
    Press("Confirm");
    EXPECT_EQ(Paid(), "0, 607");
    // It closes with the press itself, before any message about the payment has arrived.
    EXPECT_FALSE(UIManager::ContainsOpenPopup(PopupConst::GiftNoSpinPopup));
}

TEST_F(OffersTest, AGoodOfTheFlashSaleIsBoughtOnceWhileThereIsStock) {
    // The same good in three states: 9 - 4 leaves 5 in stock, 9 of 9 are sold, and one has been
    // bought by the player already. Over the whole sale the player has bought 1 of 3, hence "2 of
    // 3".
    const std::string good = "shopItem { id: 1501 price: 299 item { id: 3 count: 500 } }",
                      goods = "items { sysMaxBuyCount: 9 sysBuyCount: 4 " + good + "}" +
                              "items { sysMaxBuyCount: 9 sysBuyCount: 9 " + good + "}" +
                              "items { sysMaxBuyCount: 9 selfBuyCount: 1 " + good + "}";
    player.MiaoSha = Message<pb::MiaoSha>("leftMs: 3000 selfBuyCount: 1 selfMaxBuyCount: 3 " + goods);
    Show(PopupConst::GlobalGiftPopup);
    EXPECT_TRUE(Shown("5 left") && Shown("+150%") && Shown("2 of 3")) << engine::Screen::Outline();
    Press("$ 2.99");
    EXPECT_EQ(Paid(), "2, 1501");
    for (const char* why : {"Sold out", "Bought"}) {
        Press(why);
        EXPECT_EQ(TakeTold(), why);
    }
    TakeSent();
    Pass(5);
    // Just the first request is compared, 18 characters with the space, since others may follow
    // it.
    EXPECT_EQ(SentNames().substr(0, 18), "CTS_MIAOSHA_QUERY ");
    EXPECT_TRUE(Shown("The sale is over") && !Shown("$ 2.99"));
    // A new sale in which the player's own limit of 3 is used up. That goes before the stock: even
    // the good with 9 of 9 sold no longer says so, and a press brings a message instead of a
    // payment.
    Answer("STC_MIAOSHA_QUERY sceneId: 2 miaoSha { leftMs: 9000 selfBuyCount: 3 selfMaxBuyCount: 3 " + goods + "}");
    EXPECT_EQ(Count("GlobalGiftItem"), 3);
    Press("BtnBuy#2");
    EXPECT_EQ(TakeTold(), CfgData::GetText("error_code_313"));
    EXPECT_TRUE(!Shown("Sold out") && Paid().empty());
}

// ---- Plans ----

TEST_F(OffersTest, AGrowthPlanRewardsTheLevelsThatAreReached) {
    const std::string item = "freeItems { id: 3 count: 20 } extraItems { id: 2 count: 1500 } ";
    // Step 101 has its free reward taken and its paid one ready, 102 has its free one ready, and
    // 103 isn't reached.
    Give("plans { id: 1 planItems { id: 101 freePlan: AWARD_COLLECT extraPlan: AWARD_COMPLETE " + item +
         "} planItems { id: 102 freePlan: AWARD_COMPLETE " + item + "} planItems { id: 103 " + item + "} }");
    player.Level = 5;
    Show(PopupConst::BountyPopup);
    // The totals are those of three steps: 3 x 20 gives 60 and 3 x 1500 gives 4500. At level 5 the
    // next reward is due at 8.
    EXPECT_TRUE(Shown("Growth plan") && Shown("Lv 3") && Shown("5/8") && Shown("60") && Shown("4500"));
    EXPECT_FALSE(Shown("Mayor’s plan"));
    EXPECT_FALSE(CanPress("BoxFree"));
    Press("BoxFree#2");
    EXPECT_EQ(TakeSent(), "CTS_GROWTH_PLAN_AWARD planItemId: 102 (masked)");
    Answer("STC_GROWTH_PLAN_AWARD planItem { id: 102 freePlan: AWARD_COLLECT " + item + "}");
    Run(0.1);
    EXPECT_FALSE(CanPress("BoxFree#2"));
    TakeTold();
    Press("BoxFree#3");
    // Joining both texts also checks that nothing was sent.
    EXPECT_EQ(TakeTold() + TakeSent(), CfgData::GetText("jiesuo_tips", 8));

    // As long as the plan isn't paid for, a box of the paid row starts the purchase instead of
    // asking for a reward.
    Press("BoxPay#3");
    EXPECT_EQ(Paid(), "2, 801");
    // The list in the message replaces the old one. Step 102 isn't in it, so 103 becomes the
    // second row, and BoxPay#2 asks for level 8.
    Answer("STC_SHOP_PAY_NOTIFY growthPlan { id: 1 isPay: true planItems { id: 101 extraPlan: AWARD_COMPLETE " + item +
           "} planItems { id: 103 " + item + "} }");
    Run(0.1);
    EXPECT_FALSE(Shown("$ 2.99") || Shown(CfgData::GetText("plan_extra_text")));
    Press("BoxPay#2");
    EXPECT_EQ(TakeTold() + Paid() + TakeSent(), CfgData::GetText("jiesuo_tips", 8));
    Press("BoxPay");
    // The awardType tells the paid reward from the free one, whose request goes without it.
    EXPECT_EQ(TakeSent(), "CTS_GROWTH_PLAN_AWARD planItemId: 101 awardType: 1 (masked)");
}

TEST_F(OffersTest, AGrowthPlanOpensAtItsNextReward) {
    std::string steps;
    // Of the 19 steps the first 17 are taken, so the next reward, 10118, lies near the end of the
    // list.
    for (int step = 10101; step < 10120; ++step)
        steps += fmt::format("planItems {{ id: {} freePlan: {} }} ", step,
                             step < 10118 ? "AWARD_COLLECT" : "AWARD_COMPLETE");
    Give("plans { id: 101 " + steps + "}");
    Show(PopupConst::BountyPopup);
    // The position runs from 1 at the top to 0 at the bottom, so a small value means that the list
    // has been scrolled down.
    EXPECT_LT(Find("BountyPopup").Find("ScrollViewMain")->Get<engine::ScrollRect>()->NormalizedPosition().y, 0.2f);
}

TEST_F(OffersTest, TheLaterGrowthPlansStandOnTabs) {
    Give(
        "plans { id: 101 planItems { id: 10101 } } "
        "plans { id: 102 planItems { id: 10201 freePlan: AWARD_COMPLETE extraPlan: AWARD_COMPLETE } }");
    player.Level = 99;
    Show(PopupConst::BountyPopup);
    EXPECT_TRUE(Shown("Worth 8 times") && Shown("99/100") && Shown("Lv 6"));
    // The 2 matches the free and the paid reward of plan 102, the only ones that are ready.
    EXPECT_EQ(Find("BountyPopup").Find("Toggle0/ImgRedDot/Text")->Get<engine::Text>()->text, "2");
    Press("Toggle1");
    Run(0.1);
    EXPECT_TRUE(Shown("Worth 10 times") && Shown("99/100") && Shown("Lv 5"));
    Press("ImgTip");
    EXPECT_TRUE(Shown("Reach the levels on the list"));
    Press("ImgHelp");
    EXPECT_FALSE(Shown("Reach the levels on the list"));
}

TEST_F(OffersTest, TheCarnivalGoesInStagesUntilItsTimeIsOver) {
    const auto plan = [](int step, const char* item) {
        return fmt::format(
            "carnivalPlan {{ carnivalId: 1 shopId: 1101 leftMs: 9900 score: 35 step: {} isPay: {} planItems {{ {} }} "
            "}}",
            step, step > 3, item);
    };
    Give(plan(3,
              "id: 1102 freePlan: AWARD_COMPLETE freeItems { id: 3 count: 20 } extraItems { id: 2 count: 44 } "
              "extraItems { id: 1 count: 1500 }"));
    Show(PopupConst::CarnivalPopup);
    EXPECT_TRUE(Shown("carnival III") && Shown("Score: 35") && Shown("30") && Shown("44") && Shown("1500"));
    EXPECT_TRUE(Shown("Time left: 00:00:09"));
    Press("BoxPay");
    EXPECT_EQ(Paid(), "2, 1101");
    Press("BoxFree");
    EXPECT_EQ(TakeSent(), "CTS_CARNIVAL_PLAN_AWARD planItemId: 1102 (masked)");
    // The reply to the reward brings the next stage, which takes the place of the old one in the
    // open popup.
    Answer("STC_CARNIVAL_PLAN_AWARD " + plan(4, "id: 1201 extraItems { id: 2 count: 45 }"));
    EXPECT_EQ(TakeTold(), CfgData::GetText("shangjin_jieduan2", 4));
    EXPECT_TRUE(Shown("carnival IV") && Shown("45") && !Shown("1500"));
    EXPECT_FALSE(engine::Screen::Find("BtnBuy")) << "it is paid";
    // 9900 ms are over after these 10 s, and the popup closes by itself.
    Pass(10);
    EXPECT_FALSE(UIManager::ContainsOpenPopup(PopupConst::CarnivalPopup));
}

}  // namespace
}  // namespace VX
