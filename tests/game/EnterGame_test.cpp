/*
 * Tests which popups greet a player entering the main window, in which order, and that no two are
 * open at once. Village and SignDays set the conditions, then Enter opens the window, closes one
 * popup after the other and returns their names in a single string. Player data lasts for the
 * whole test, so a second Enter shows what is offered only once.
 */
#include "data/popups/DailyPopups.h"
#include "game/main/MainWindow.h"
#include "tests/ApiTest.h"

namespace VX {
namespace {

// Both the watching and Open go by this list, so a popup that isn't named here would not be
// noticed by Enter.
constexpr std::initializer_list<const char*> kPopups = {"DailySignPopup", "CommonRewardPopup", "GiftPopup",
                                                        "InviteFriendsPopup", "GoldHoleNoticePopup"};

class EnterGameTest : public ApiTest {
protected:
    EnterGameTest() {
        player.NoShowGuide = true;
        // The invitation depends on this being set: without it the invitation stays away, as the
        // end of a later test shows.
        player.AdjustShare = Message<pb::AdjustShare>("maxCount: 5");
        Watch(kPopups);
    }
    // The lowest building's level, the village's own, and crystals in the mine: 50 make an exchange.
    void Village(int buildings, int level, int crystals) {
        std::string village =
            fmt::format("id: 1 level: {} playerMine {{ crystalMine {{ id: 3 count: {} }} }} ", level, crystals);
        // All five buildings get the same level, which makes it the lowest one as well.
        for (int id = 1; id <= 5; ++id) village += fmt::format("bulidings {{ id: {} level: {} }} ", id, buildings);
        player.UpdateSelfCivilizationData(Message<pb::Civilization>(village));
    }
    void SignDays(const std::string& days) { player.PlayerSign = Message<pb::PlayerSign>("signWeek {" + days + "}"); }

    static std::string Open() {
        std::string open;
        // Names come in the order of kPopups and not in that of opening. They are joined by a
        // space, by which Enter recognises two popups open at once.
        for (const char* popup : kPopups)
            if (UIManager::ContainsOpenPopup(std::string(popup))) Told::Add(open, popup);
        return open;
    }
    void OpenMainWindow() {
        // Everything is closed first, so that the window is entered anew and the greeting starts
        // from its beginning.
        UIManager::CloseAll();
        UIManager::ShowWindow(WindowConst::MainWindow);
        EXPECT_TRUE(RunUntil([] { return MainWindow::Instance && Shown("Spin"); }));
        Run(0.1);
    }
    // What greets the player, who closes one popup after the other.
    std::string Enter() {
        OpenMainWindow();
        std::string greeted;
        // Ends as soon as nothing is open, so the next popup has to appear within the 0.2 s that
        // each round runs.
        for (std::string open = Open(); !open.empty(); open = Open()) {
            if (open.find(' ') != open.npos) return "at once: " + open;
            Told::Add(greeted, open);
            UIManager::ClosePopup(open);
            Run(0.1);
            // Closing this popup claims the day's gift, and the queue waits for the reply before
            // it goes on. The reply brings the reward popup.
            if (open == "DailySignPopup") Answer("STC_SIGN_DAY_REWARD dayReward { items { id: 1 count: 5 } }");
            Run(0.1);
        }
        return greeted;
    }

    PlayerData& player = *Global::playerData;
};

TEST_F(EnterGameTest, PopupsComeOneAfterTheOther) {
    Village(15, 15, 50);
    SignDays("dayRewards { state: SIGNED } dayRewards { state: SIGN_CAN }");
    player.PlayerGift = Message<pb::PlayerGift>("gifts { id: 501 maxBuyCount: 1 } gifts { id: 601 maxBuyCount: 1 }");
    // Gift 501 is announced twice and must be shown twice: three notices make three gift popups.
    for (const char* gift : {"501", "601", "501"})
        Answer(std::string("STC_GIFT_NOTIFY gift { maxBuyCount: 1 id: ") + gift + "}");
    EXPECT_EQ(Enter(), "DailySignPopup CommonRewardPopup GiftPopup GiftPopup GiftPopup InviteFriendsPopup");
    const std::string sent = TakeSent();
    for (const char* request :
         {"CTS_NEWS_VILLAGE_DATA sceneId: 2", "CTS_ADVERTISEMENT_DATA sceneId: 2", "CTS_MAILBOX sceneId: 2"})
        EXPECT_NE(sent.find(request), std::string::npos) << sent;

    SignDays("dayRewards { state: SIGN_CAN }");
    EXPECT_EQ(Enter(), "DailySignPopup CommonRewardPopup InviteFriendsPopup") << "gifts were offered once";

    SignDays("dayRewards { state: SIGN_CAN }");
    // Enter would answer the claim, so the window is opened by hand here. Without a reply the
    // queue still waits after 4 s, but has given up by 6 s and goes on without the reward popup.
    OpenMainWindow();
    UIManager::ClosePopup(PopupConst::DailySignPopup);
    Run(4);
    EXPECT_EQ(Open(), "") << "the daily gift is on its way";
    Run(2);
    EXPECT_EQ(Open(), "InviteFriendsPopup") << "it was lost";
}

TEST_F(EnterGameTest, ANewGiftAtMidnightIsTold) {
    Village(15, 15, 0);
    EXPECT_EQ(Enter(), "");
    EXPECT_FALSE(engine::Screen::Find("Menu/RedNode"));
    Answer(
        "STC_SYNC_PLAYER_INFOMATION player { civilization { level: 15 } "
        "values { playerSign { signWeek { dayRewards { state: SIGN_CAN } } } } }");
    Run(0.2);
    EXPECT_TRUE(Shown(CfgData::GetText("sign_new_text")));
    EXPECT_TRUE(engine::Screen::Find("Menu/RedNode"));
}

TEST_F(EnterGameTest, PopupsComeOnlyWhenThereIsSomethingToDo) {
    // Compare the rows: a claimable day is offered with buildings at 15 but not at 14, even in a
    // village of level 15. The invitation comes at village level 15 and not at 11, and stays away
    // in the last row, where no day can be claimed. Fifty crystals bring the notice at level 601,
    // though not at 11.
    const struct {
        int buildings, level, crystals;
        const char *days, *greeted;
    } cases[] = {
        {14, 10, 50, "dayRewards { state: SIGN_CAN }", ""},
        {15, 11, 50, "dayRewards { state: SIGN_CAN }", "DailySignPopup CommonRewardPopup"},
        {15, 601, 50, "dayRewards { state: SIGNED }", "GoldHoleNoticePopup"},
        {14, 15, 49, "dayRewards { state: SIGN_CAN }", "InviteFriendsPopup"},
        {15, 15, 0, "dayRewards { state: SIGNED } dayRewards { state: SIGN_CANNOT }", ""},
    };
    for (const auto& each : cases) {
        Village(each.buildings, each.level, each.crystals);
        SignDays(each.days);
        EXPECT_EQ(Enter(), each.greeted) << each.buildings << " " << each.level;
    }
    player.AdjustShare = nullptr;
    SignDays("dayRewards { state: SIGN_CAN }");
    EXPECT_EQ(Enter(), "DailySignPopup CommonRewardPopup") << "nobody knows what friends bring";
}

TEST_F(EnterGameTest, AStepThatFailsEndsTheQueue) {
    Village(15, 15, 50);
    SignDays("dayRewards { state: SIGN_CAN }");
    // With the same village and a claimable day the invitation came in the first test. Here the
    // step in between throws, so whatever is queued after it is dropped, while the popups before
    // it are unaffected.
    player.GiftActionList.push_back({player, [](const auto&) { throw std::runtime_error("no such gift"); }});
    player.GiftMesList.push_back(nullptr);
    EXPECT_EQ(Enter(), "DailySignPopup CommonRewardPopup");
}

}  // namespace
}  // namespace VX
