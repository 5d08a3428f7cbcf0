/*
 * Tests the popup for the daily sign-in with weeks written as seven digits, one state for each
 * day. It checks which days are lit or ticked, that pressing a day claims today's reward, and that
 * the reply changes the player's data, so the popup shows the new state when it is opened again.
 */
#include "data/popups/DailyPopups.h"
#include "tests/GameTest.h"

namespace VX {
namespace {

TEST_F(GameTest, AnyPressOfTheWeekClaimsToday) {
    const auto show = [this](const std::string& states) {
        std::string week =
            "signRoundProgress { value: 3 maxValue: 28 nodes { id: 1 maxValue: 7 state: AWARD_COLLECT "
            "items { id: 2 count: 5 } } } signWeek { ";
        for (size_t day = 0; day < states.size(); ++day)
            week += fmt::format("dayRewards {{ id: {} state: {} items {{ id: {} count: 1500000 }} }} ", day + 1,
                                states[day], day == 1 ? 2 : 1);
        // An open popup is closed first, so the one that is checked has been opened with the new
        // week.
        UIManager::CloseAllPopup();
        player.PlayerSign = Message<pb::PlayerSign>(week + "}");
        UIManager::ShowPopup(PopupConst::DailySignPopup);
        Run(0.4);
    };
    const auto shown = [this](const char* node) {  // the days on which it shows
        std::string days;
        for (const auto* day : Find("DailySignPopup/Days").Children()) days += day->Find(node)->Active() ? '+' : '-';
        return days;
    };
    show("0000000");
    EXPECT_EQ(shown("LightBg"), "-------");
    show("2221000");
    // In "2221000" the fourth digit is the only 1, so day 4 alone is lit; the three 2s are ticked,
    // and the 0s are neither.
    EXPECT_EQ(shown("LightBg"), "---+---");
    EXPECT_EQ(shown("ItemBox/RewardItem/GlowNode"), "---+---");
    EXPECT_EQ(shown("ImgGot"), "+++----");
    EXPECT_TRUE(Shown("1.5M"));
    EXPECT_TRUE(Shown("1,500,000"));

    Press("BoxItem");
    Run(0.1);
    EXPECT_EQ(TextOf("TipMask/TextNum"), "5");
    Press("TipMask");

    // Day 2 has already been taken, yet pressing it claims today. The popup closes at once, before
    // the reply.
    Press("Day2");
    EXPECT_FALSE(IsOpen("DailySignPopup"));
    EXPECT_EQ(TakeSent(), "CTS_SIGN_DAY_REWARD id: 1");
    Watch({"CommonRewardPopup"});
    Answer("STC_SIGN_DAY_REWARD progressValue: 4 dayReward { id: 4 items { id: 1 count: 5 } }");
    EXPECT_EQ(TakeTold(), "CommonRewardPopup");
    UIManager::ShowPopup(PopupConst::DailySignPopup);
    Run(0.4);
    // The reply named day 4, which is now ticked along with the first three.
    EXPECT_EQ(shown("ImgGot"), "++++---");
}

}  // namespace
}  // namespace VX
