/*
 * Plays the fortune wheel against scripted replies and checks where it stops, which texts it shows
 * and what follows. The fixture opens the window and answers its first query; Spin then takes one
 * round from the press to the standing wheel. SwipeManager is inactive while an attack has its
 * screen, and the tests expect it to be active again when a round is over.
 */
#include "core/UserData.h"
#include "data/popups/FightPopups.h"
#include "game/slots/FortuneWheelWindow.h"
#include "tests/ApiTest.h"
#include "ui/screens/SwipeManager.h"

namespace VX {
namespace {

class FortuneWheelTest : public ApiTest {
protected:
    FortuneWheelTest() {
        Watch({"AttackPopup", "StealPopup"});
        player.UpdateSelfCivilizationData(Message<pb::Civilization>("id: 1 spin: 20 maxSpin: 50 spinCDTimeMs: 65000"));
        player.UpdateKingPlayer(Message<pb::Richling>("playerName: 'Bo' totalCoin: 45000"));
        UIManager::ShowWindow(ScreenName<>{"FortuneWheelWindow"});
        Run(0.5);
        EXPECT_EQ(TakeSent(), "CTS_QUERY_PLAYER_ACTIVITY sceneId: 1");
        Answer("STC_QUERY_PLAYER_ACTIVITY sceneId: 1");
    }
    // Until the wheel stands.
    void Spin(const std::string& result) {
        Press("SpinButton");
        // The press itself sends nothing; the request must go out within the following 0.6 s.
        EXPECT_EQ(TakeSent(), "");
        Run(0.6);
        EXPECT_EQ(TakeSent(), "CTS_SPIN_START bet: 1 (masked)");
        Answer("STC_SPIN_START " + result);
        Run(2.5);
    }
    int Sector() const {  // which stands at the top
        const float degrees = Find("FortuneWheelWindow/Wheel").transform.LocalEulerAngles().z;
        // Eight sectors of 45 degrees. An angle of 0 gives 9 % 8 = 1, 90 gives 7 and 315 gives 2.
        // Starting from 9 keeps the difference positive up to a full turn of 360.
        return (9 - int(std::lround(degrees / 45))) % 8;
    }

    PlayerData& player = *Global::playerData;
};

TEST_F(FortuneWheelTest, TheWheelStopsOnWhatTheSpinHasWon) {
    EXPECT_TRUE(Shown("Bo") && Shown("45,000") && Shown("20/50") && Shown("01:05")) << engine::Screen::Outline();
    // The sector isn't simply the award's number: award 6 stops at 5, and award 9 at 7, where a
    // spin that wins nothing stops too. In the second row the 19 spins left already include the 8
    // won, so 19 - 8 = 11 is shown first and 19 two seconds later.
    const struct {
        const char* result;
        int sector;
        const char *text, *spins;  // those that were won come once they have been shown
    } cases[] = {
        {"slotId: 1 slotId: 2 slotId: 1 awardType: 1 awardValue: 5000", 1, "5,000", "19/50"},
        {"slotId: 6 slotId: 6 slotId: 6 awardType: 6 awardValue: 8", 5, "+8 spins", "11/50"},
        {"slotId: 9 slotId: 9 slotId: 9 awardType: 9 awardValue: 1", 7, "Shield!", "19/50"},
        {"slotId: 5 slotId: 5 slotId: 5 awardType: 5", 7, "Try again!", "19/50"},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.result);
        Spin(std::string("leftSpin: 19 spinResult {") + each.result + "}");
        EXPECT_EQ(Sector(), each.sector);
        EXPECT_TRUE(Shown(each.text) && Shown(each.spins)) << engine::Screen::Outline();
        Run(2);
        EXPECT_TRUE(SwipeManager::IsActive() && Shown("19/50"));
    }
}

TEST_F(FortuneWheelTest, AttacksAndRaidsHaveTheirScreens) {
    const std::string attack = "leftSpin: 20 spinResult { slotId: 3 slotId: 3 slotId: 3 awardType: 3 }";
    // The target is added to the reply here; the bare text is used again below for an attack
    // without one.
    Spin(attack + "attackTarget { playerId: 8 }");
    EXPECT_EQ(Sector(), 3);
    EXPECT_EQ(TakeTold(), "AttackPopup");
    EXPECT_FALSE(SwipeManager::IsActive());
    UIManager::ClosePopup(PopupConst::AttackPopup);
    EXPECT_TRUE(SwipeManager::IsActive());

    // Clears the target left by the first attack. With nobody to attack, the wheel has to become
    // free again by itself, as there is no popup whose closing would do it.
    player.UpdateAttackTarget(nullptr);
    Spin(attack);
    EXPECT_TRUE(SwipeManager::IsActive());

    Spin("leftSpin: 20 spinResult { slotId: 4 slotId: 4 slotId: 4 awardType: 4 } raidTarget { playerId: 9 }");
    EXPECT_EQ(Sector(), 4);
    // A raid first asks for the village of the player to be raided.
    EXPECT_EQ(TakeSent(), "CTS_QUERY_PLAYER_CIVILIZATION (masked)");
}

TEST_F(FortuneWheelTest, ASpinWithoutAResultWinsNothing) {
    // A reply without a result, and below no reply at all, both end at sector 7 and leave the
    // wheel usable.
    Spin("errorCode: 1");
    EXPECT_EQ(Sector(), 7);
    Press("SpinButton");
    Run(15);  // no reply
    EXPECT_EQ(Sector(), 7);
    EXPECT_TRUE(SwipeManager::IsActive());
}

TEST_F(FortuneWheelTest, ItSpinsByItselfAfterALongPress) {
    Global::betData->SetCurBet(30);
    Press("SpinButton");
    Run(1);
    EXPECT_EQ(TakeSent(), "") << "the press only lowers the bet";
    EXPECT_EQ(Global::betData->CurBet(), 3);

    // Holding for 1.1 s starts the automatic spins: both requests in the loop come without a
    // further press. The press during the second round stops them, so the 10 s afterwards must
    // stay silent.
    Hold("SpinButton", 1.1);
    for (const bool isLast : {false, true}) {
        ASSERT_TRUE(RunUntil([this] { return SentName() == "CTS_SPIN_START"; })) << isLast;
        TakeSent();
        Answer("STC_SPIN_START leftSpin: 20 spinResult { slotId: 1 slotId: 3 slotId: 4 awardType: 1 awardValue: 9 }");
        if (isLast) Press("SpinButton");
    }
    Run(10);
    EXPECT_EQ(TakeSent(), "");
    Press("BtnClose");
    EXPECT_TRUE(RunUntil([] { return Shown("Village"); }));
}

}  // namespace
}  // namespace VX
