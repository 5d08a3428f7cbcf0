/*
 * Checks the requests around the mines: query, upgrade, exchange, collecting coins and diamonds,
 * and task rewards. Replies change the mines and the task held by the player, and the tests
 * compare that state after a run of rows, so a wrongly stored reply shows up at the end. Some
 * events follow a popup's closing or a delay, and for those the tests close the popup or let time
 * run before they look.
 */
#include "data/events/MineEvents.h"
#include "data/events/PlayerEvents.h"
#include "tests/ApiTest.h"

namespace VX {
namespace {

class GoldHoleTest : public ApiTest {
protected:
    GoldHoleTest() {
        Watch({"CommonRewardPopup", "GoldHolePopup"});
        Hear(EventIds::Event_Mine_RedDot_Update, EventIds::GoldHoleUpgradeSuc, EventIds::GoldHoleCombineSuc,
             EventIds::GoldHoleCollectSuc, EventIds::GoldHoleRefreshTask, EventIds::Event_MineTask_Update,
             EventIds::MineCollectDiamond, EventIds::ForceUpdateInfo);
    }
    // The text holds just the fields that are set, so one comparison also catches a mine or a
    // value that shouldn't be there.
    std::string Mines() const { return player.CivilizationData->playermine().ShortDebugString(); }

    PlayerData& player = *Global::playerData;
    const std::string failed = CfgData::GetText("error_code_1");
};

TEST_F(GoldHoleTest, Mines) {
    const auto upgrade = [] { NetProxy::GoldHoleLvUp(3); };
    const auto exchange = [] { NetProxy::GoldHoleExchange(2, 5); };
    const std::string upgraded = "CTS_GOLD_HOLE_UPGRADE mineId: 3 (masked)";
    const std::string exchanged = "CTS_GOLD_HOLE_COMBINE mineId: 2 count: 5 (masked)";
    // Error replies here carry data on purpose, such as level 9 for mine 3, which must not be
    // stored. The successful upgrade for mine 4 tells its event although the player has no such
    // mine, and none may appear.
    Play({
        {[] { NetProxy::onPlayerMineQuery(1); }, "CTS_PLAYER_MINE_QUERY sceneId: 1 (masked)",
         "STC_PLAYER_MINE_QUERY sceneId: 1 shield: 2 playerMine { coinMine { id: 1 } }", "GoldHolePopup 3405"},
        {[] { NetProxy::onPlayerMineQuery(1); }, "CTS_PLAYER_MINE_QUERY sceneId: 1 (masked)",
         "STC_PLAYER_MINE_QUERY errorCode: 1 sceneId: 1", failed},
        {[] { NetProxy::onPlayerMineQuery(0); }, "CTS_PLAYER_MINE_QUERY", "STC_PLAYER_MINE_QUERY errorCode: 1", failed},
        {upgrade, upgraded, "STC_GOLD_HOLE_UPGRADE errorCode: 1 mine { id: 3 level: 9 }", failed},
        {upgrade, upgraded, "STC_GOLD_HOLE_UPGRADE mine { id: 3 level: 2 }", "170001"},
        {upgrade, upgraded, "STC_GOLD_HOLE_UPGRADE mine { id: 4 }", "170001"},
        {exchange, exchanged, "STC_GOLD_HOLE_COMBINE errorCode: 1 mine { id: 2 }", failed},
        {exchange, exchanged, "STC_GOLD_HOLE_COMBINE mine { id: 2 count: 6 }", "170003 3405 CommonRewardPopup"},
        {&NetProxy::GoldHoleCollect, "CTS_GOLD_HOLE_COLLECT (masked)", "STC_GOLD_HOLE_COLLECT errorCode: 1", failed},
        {&NetProxy::GoldHoleCollect, "CTS_GOLD_HOLE_COLLECT (masked)",
         "STC_GOLD_HOLE_COLLECT coin: 70 mine { id: 1 level: 4 }", "CommonRewardPopup 1201"},
    });
    // Level 4 comes from the coin reply, count 6 from the exchange reply rather than the 5 asked
    // for, and level 2 from the one good upgrade of mine 3.
    EXPECT_EQ(Mines(), "coinMine { id: 1 level: 4 } holyWatherMine { id: 2 count: 6 } crystalMine { id: 3 level: 2 }");
    EXPECT_EQ(player.CivilizationData->shield(), 2);
    // The 70 coins of the reply are shown as a single item with id 1.
    EXPECT_EQ(std::any_cast<List<pb::Item>>(WatchedPopup::parameter)[0]->ShortDebugString(), "id: 1 count: 70");
    // Event 170002 is held back until the player closes the reward, so it must not be in the row
    // above.
    UIManager::ClosePopup("CommonRewardPopup");
    Run(0.1);
    EXPECT_EQ(TakeTold(), "-CommonRewardPopup 170002");

    // Collecting puts up the mask, then a query reply without a sceneId arrives. It replaces the
    // mines as a whole, so level 4 and the other two mines are gone, but it opens no popup.
    NetProxy::GoldHoleCollect();
    Answer("STC_PLAYER_MINE_QUERY playerMine { coinMine { id: 1 } }");
    EXPECT_EQ(TakeTold(), "3405");
    EXPECT_EQ(Mines(), "coinMine { id: 1 }");
    EXPECT_TRUE(Masked()) << "a query in the background ends nobody's wait";
}

TEST_F(GoldHoleTest, TasksAndDiamonds) {
    const auto reward = [] { NetProxy::GetGradeDraws(5); };
    const auto diamonds = &NetProxy::ReqCollectDiamond;
    const std::string rewarded = "CTS_MINE_TASK_COLLECT_AWARD taskId: 5 (masked)";
    const std::string collected = "CTS_MINE_COLLECT_DIAMOND (masked)";
    Play({{{}, "", "STC_MINE_TASK_NOTIFY tasks { id: 5 } tasks { id: 6 }", "3404"},
          {{}, "", "STC_MINE_TASK_NOTIFY errorCode: 1", failed},
          {reward, rewarded, "STC_MINE_TASK_COLLECT_AWARD errorCode: 1", failed}});
    // Of the two tasks pushed, the first becomes the current one, and the two errors after it
    // leave it in place.
    EXPECT_EQ(player.MineTask->id(), 5);
    Play({{reward, rewarded, "STC_MINE_TASK_COLLECT_AWARD taskPack { tasks { id: 7 } }", "CommonRewardPopup 170004"}});
    EXPECT_EQ(player.MineTask->id(), 7);
    // A reply without a taskPack still pays the reward, but there is no next task, so the stored
    // one is cleared.
    Play({{reward, rewarded, "STC_MINE_TASK_COLLECT_AWARD", "CommonRewardPopup 170004"}});
    EXPECT_FALSE(player.MineTask);

    // A diamond reply may come before the mines do and must not create one. What it tells is
    // thrown away, so the rows below start with nothing told.
    Answer("STC_MINE_COLLECT_DIAMOND collectDiamond: 1 leftDiamond: 8");
    EXPECT_EQ(Mines(), "") << "there is no mine yet";
    Run(0.5);
    TakeTold();
    *player.CivilizationData->mutable_playermine() = *Message<pb::PlayerMine>("coinMine { id: 1 diamond: 20 }");
    // After an error the delayed event 1201 must not come either, hence the wait before the second
    // look.
    Play({{diamonds, collected, "STC_MINE_COLLECT_DIAMOND errorCode: 1 collectDiamond: 9", failed}});
    Run(0.5);
    EXPECT_EQ(TakeTold(), "");
    // With no diamonds collected there is no popup, yet 1201 still follows later.
    Play({{diamonds, collected, "STC_MINE_COLLECT_DIAMOND", ""}});
    Run(0.5);
    EXPECT_EQ(TakeTold(), "1201");
    Play({{diamonds, collected, "STC_MINE_COLLECT_DIAMOND collectDiamond: 17 leftDiamond: 3",
           "CommonRewardPopup 180011"}});
    // The mine had 20 diamonds. The reply's leftDiamond of 3 becomes the new amount, and its
    // collectDiamond of 17 goes into the reward as item 2.
    EXPECT_EQ(Mines(), "coinMine { id: 1 diamond: 3 }");
    EXPECT_EQ(std::any_cast<List<pb::Item>>(WatchedPopup::parameter)[0]->ShortDebugString(), "id: 2 count: 17");
    // 1201 comes with a delay: not yet after 0.3, but told by 0.5.
    Run(0.3);
    EXPECT_EQ(TakeTold(), "");
    Run(0.2);
    EXPECT_EQ(TakeTold(), "1201");
}

}  // namespace
}  // namespace VX
