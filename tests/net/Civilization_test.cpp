/*
 * Checks upgrades of buildings, collecting coins, opening the next civilization and the daily
 * sign-in. Answers are fed in as text, many of them built by a helper that gives the first
 * building a level of its own. That makes it possible to tell a change in some buildings from a
 * level completed by all five. Refused answers carry data as well, to show that it is not stored.
 */
#include "data/FunctionOpenManager.h"
#include "data/events/CardEvents.h"
#include "data/events/MainEvents.h"
#include "data/events/PlayerEvents.h"
#include "data/events/QuestEvents.h"
#include "data/events/VillageEvents.h"
#include "tests/ApiTest.h"

namespace VX {
namespace {

class CivilizationTest : public ApiTest {
protected:
    CivilizationTest() {
        Watch({"BuildingShopPopup", "AlertNextTimesPopup", "ChapterChoicePopup", "CommonRewardPopup"});
        Hear(EventIds::Player_LevelUp, EventIds::Event_TopResBar_Update_Coin, EventIds::Event_Building_Upgrade,
             EventIds::RefreshFunctionOpen, EventIds::CardsGroupInfoUpdate, EventIds::Event_Civilization_Changed);
    }
    // Its first building stands at another level than the others.
    static std::string Village(int first, int others) {
        std::string text = "civilization { id: 1 level: " + std::to_string(others);
        for (int id = 1; id <= 5; ++id)
            text +=
                " bulidings { id: " + std::to_string(id) + " level: " + std::to_string(id == 1 ? first : others) + " }";
        return text + " }";
    }
    static void Upgrade() { NetProxy::ReqBuildingUpgrade(3); }

    PlayerData& player = *Global::playerData;
    const std::string upgrade = "CTS_BUILDING_UPGRADE id: 3 (masked)", upgraded = "STC_BUILDING_UPGRADE ";
    const std::string failed = CfgData::GetText("error_code_1");
};

TEST_F(CivilizationTest, RequestsAndTheirReplies) {
    FunctionOpenManager::Init();
    const auto collect = &NetProxy::ReqBuildingRewardCollect;
    const auto next = &NetProxy::ReqOpenNextCivilization;
    Play({
        {&Upgrade, upgrade, upgraded + "errorCode: 1 currentCoin: 9 " + Village(2, 2), failed},
        {&Upgrade, upgrade, upgraded + "currentCoin: 40 " + Village(2, 3), "2601 2001 151000"},
        {&Upgrade, upgrade, upgraded + "currentCoin: 30 building { id: 2 level: 4 }", "2601 2001 151000"},
        {[] { NetProxy::ReqBuildingFix(3); }, "CTS_FIX_BUILDING id: 3", "STC_FIX_BUILDING errorCode: 1", ""},
    });
    EXPECT_EQ(player.Coin, 30);
    // Building 1 is at level 2 and the others are at 3 or above, so the player's level is 2
    // although the civilization in the answer says 3.
    EXPECT_EQ(player.Level, 2);
    // Index 1 is the building with id 2. An answer with a single building updates just that one
    // and keeps the rest of the village.
    EXPECT_EQ(player.CivilizationData->bulidings(1).level(), 4);

    Play({
        {collect, "CTS_GET_BUILDING_COIN", "STC_GET_BUILDING_COIN errorCode: 1 currentCoin: 9", failed},
        {collect, "CTS_GET_BUILDING_COIN", "STC_GET_BUILDING_COIN coin: 20 currentCoin: 50 coinDurationMs: 7",
         "2601 CommonRewardPopup"},
    });
    EXPECT_EQ(player.Coin, 50);
    EXPECT_EQ(player.CivilizationData->coindurationms(), 7);
    // The popup shows the 20 coins collected, not the new total of 50. The cast needs exactly the
    // type that was passed to the popup and throws on any other.
    EXPECT_EQ(std::any_cast<List<pb::Item>>(WatchedPopup::parameter)[0]->ShortDebugString(), "id: 1 count: 20");

    Play({
        {next, "CTS_OPEN_CIVILIZATION (masked)", "STC_OPEN_CIVILIZATION errorCode: 1 civilization { id: 2 }", failed},
        {next, "CTS_OPEN_CIVILIZATION (masked)", "STC_OPEN_CIVILIZATION civilization { id: 2 }",
         "5201 2010 ChapterChoicePopup"},
    });
    EXPECT_EQ(player.CivilizationId, 2);

    Upgrade();
    TakeSent();
    // No answer comes, so once the waiting time is over the client asks for the player's data
    // instead of sending the upgrade again.
    Run(12.1);
    EXPECT_EQ(TakeSent(), "CTS_SYNC_PLAYER_INFOMATION") << "only the reply may be lost";
}

TEST_F(CivilizationTest, AnUpgradeCanEndALevelAndTheChapter) {
    const auto upgradeTo = [&](int first, int others) {
        UIManager::ShowPopup("BuildingShopPopup", {}, {});
        // Drops the opening of the shop, so that the returned text holds only what the upgrade
        // caused.
        TakeTold();
        Answer(upgraded + Village(first, others));
        return TakeTold();
    };
    FunctionOpenManager::Init();
    EXPECT_EQ(upgradeTo(5, 5), "2101 2601 2001 151000");
    // Four buildings reach level 6 but the first stays at 5, so 2101 is missing here, unlike in
    // the calls before and after.
    EXPECT_EQ(upgradeTo(5, 6), "2601 2001 151000");
    // With all five at 21 the chapter is over: the shop closes and AlertNextTimesPopup takes its
    // place.
    EXPECT_EQ(upgradeTo(21, 21), "-BuildingShopPopup AlertNextTimesPopup 2101 2601 2001 151000");
}

TEST_F(CivilizationTest, DailySignIn) {
    Watch({"DailySignPopup"});
    Hear(EventIds::RefreshDailySign);
    const auto claim = [] { NetProxy::ReqDailySignReward(1); };
    // The first claim comes before any sign-in data is stored and must still show its reward. The
    // later query without playerSign opens nothing and keeps the stored week.
    Play({
        {&NetProxy::ReqDailySignQuery, "CTS_SIGN_QUERY", "STC_SIGN_QUERY errorCode: 1 playerSign {}", failed},
        {claim, "CTS_SIGN_DAY_REWARD id: 1", "STC_SIGN_DAY_REWARD dayReward { id: 1 }", "CommonRewardPopup 130000"},
        {&NetProxy::ReqDailySignQuery, "CTS_SIGN_QUERY",
         "STC_SIGN_QUERY playerSign { signWeek { dayRewards { id: 1 state: 1 } dayRewards { id: 2 } } }",
         "DailySignPopup"},
        {&NetProxy::ReqDailySignQuery, "CTS_SIGN_QUERY", "STC_SIGN_QUERY", ""},
        {claim, "CTS_SIGN_DAY_REWARD id: 1", "STC_SIGN_DAY_REWARD errorCode: 1 dayReward { id: 2 }", ""},
        {claim, "CTS_SIGN_DAY_REWARD id: 1", "STC_SIGN_DAY_REWARD dayReward { id: 1 } progressValue: 4",
         "CommonRewardPopup 130000"},
        {claim, "CTS_SIGN_DAY_REWARD id: 1", "STC_SIGN_DAY_REWARD dayReward { id: 8 } progressValue: 5",
         "CommonRewardPopup 130000"},
    });
    // Day 8 is not in the stored week, yet its answer still raises the progress from 4 to 5.
    EXPECT_EQ(player.PlayerSign->signroundprogress().value(), 5);
    EXPECT_EQ(player.PlayerSign->signweek().dayrewards(0).state(), pb::SIGNED);
    // The refused claim named day 2, which therefore stays as it was.
    EXPECT_EQ(player.PlayerSign->signweek().dayrewards(1).state(), pb::SIGN_CANNOT);
}

}  // namespace
}  // namespace VX
