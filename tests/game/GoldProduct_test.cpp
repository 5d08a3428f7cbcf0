/*
 * Plays the popup for the coins that a village has produced, with the test answering as the
 * server. Each test gets it by answering the query for the player's own village, after which the
 * popup opens unasked. From there the tests pay for the boost, hold the popup back behind another
 * one, or close it to collect the coins.
 */
#include "data/popups/CommonPopups.h"
#include "data/popups/DailyPopups.h"
#include "data/popups/ShopPopups.h"
#include "data/popups/VillagePopups.h"
#include "tests/ApiTest.h"
#include "ui/screens/UIManager.h"

namespace VX {
namespace {

class GoldProductTest : public ApiTest {
protected:
    void Open(const std::string& village) {
        NetProxy::ReqMyCivi();
        EXPECT_EQ(TakeSent(), "CTS_QUERY_OWN_CIVILIZATION (masked)");
        Answer("STC_QUERY_OWN_CIVILIZATION civilization { id: 1 " + village + " }");
        Run(0.3);
    }
};

TEST_F(GoldProductTest, TheBoostIsPaidWithVideosOrDiamonds) {
    Open("speedCoin: 80 collectCoin: 1500 watchAdTimes: 1 watchAdMaxTimes: 3");
    // watchAdTimes counts the videos left, not those seen: (1/3) here becomes (0/3) after one
    // video.
    for (const char* text : {"80 coins/min", "1.5K", "Double coin production for 60 minutes (1/3)", "20"})
        EXPECT_TRUE(Shown(text)) << text << engine::Screen::Outline();
    EXPECT_FALSE(Find("GoldProductPopup/ImgHotTime").Active());
    Press("BtnDiamond");
    EXPECT_EQ(TakeSent(), "CTS_ADD_VIP_COIN_TIME type: 2 (masked)");
    Answer("STC_ADD_VIP_COIN_TIME errorCode: 1");
    TakeTold();

    // Records the parameter that the ticket popup is opened with.
    Watch({"CommonAdTicketCostPopup"});
    Global::playerData->AdCard = 1;
    Press("BtnVideo");
    EXPECT_EQ(std::any_cast<AdTicketParam>(WatchedPopup::parameter).sceneId, ModuleId::OfflineGoldSpeed);
    UIManager::ClosePopup(PopupConst::CommonAdTicketCostPopup);
    Global::playerData->AdCardUseBack(AdTicketUseType::UseTicket);
    EXPECT_EQ(TakeSent(), "CTS_ADD_VIP_COIN_TIME type: 1 (masked)");
    Answer("STC_ADD_VIP_COIN_TIME type: 1 speedVipCoin: 80 vipCoinCDTimeMs: 3601000");
    // The boost adds 80 to the 80 coins a minute, and 3601000 ms are one hour and one second.
    EXPECT_TRUE(Shown("160 coins/min") && Shown("(0/3)") && Shown("01:00:01")) << engine::Screen::Outline();
    // Emptied first, since it still holds the parameter of the earlier press. With no videos left,
    // the press must open nothing.
    WatchedPopup::parameter = {};
    Press("BtnVideo");
    EXPECT_FALSE(WatchedPopup::parameter.has_value());
}

TEST_F(GoldProductTest, UnaskedItWaitsForWhatElseGreetsThePlayer) {
    Watch({"DailySignPopup"});
    UIManager::ShowPopup(PopupConst::DailySignPopup);
    Open("collectCoin: 1500");
    EXPECT_FALSE(UIManager::ContainsOpenPopup(PopupConst::GoldProductPopup));
    UIManager::ClosePopup(PopupConst::DailySignPopup);
    Run(0.3);
    EXPECT_FALSE(Shown("1.5K")) << "the server may still answer what was pressed there";
    // Only the second 0.3 seconds bring the popup, so it comes between 0.3 and 0.6 seconds after
    // the other one has closed.
    Run(0.3);
    EXPECT_TRUE(Shown("1.5K"));
}

TEST_F(GoldProductTest, TheCoinsAreCollectedAsItCloses) {
    Open("collectCoin: 1500");
    Press("BtnOk");
    EXPECT_FALSE(UIManager::ContainsOpenPopup(PopupConst::GoldProductPopup));
    EXPECT_EQ(TakeSent(), "CTS_GET_BUILDING_COIN");
    Answer("STC_GET_BUILDING_COIN coin: 1500 currentCoin: 1600");
    Run(1);
    EXPECT_TRUE(UIManager::ContainsOpenPopup(PopupConst::CommonRewardPopup));
    EXPECT_EQ(Global::playerData->Coin, 1600);
}

}  // namespace
}  // namespace VX
