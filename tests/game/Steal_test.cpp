/*
 * Plays the steal popup against scripted server replies. A test presses a hole, compares the
 * request that goes out, feeds back an answer in protobuf text and lets game time run before it
 * looks at the panel. The fixture fills in the player data and gets the popup open first, so a
 * test starts while the screen is still opening and has to run about a second before a hole
 * reacts. TakeSent and TakeTold hand over what has gathered and empty it, so the order of these
 * calls is part of each check.
 */
#include "data/GuideConst.h"
#include "data/popups/FightPopups.h"
#include "tests/Guided.h"
#include "ui/screens/UIManager.h"

namespace VX {
namespace {

class StealTest : public ApiTest {
protected:
    StealTest() {
        PlayerData& player = *Global::playerData;
        // Storing this step up front keeps the guide out of the plain tests; the guided test
        // clears GuideValues to bring it back.
        NetProxy::ReqSaveGuide(GuideConst::Steal0);
        player.ResultBet = 10;
        player.UpdateKingPlayer(Message<pb::Richling>("playerId: 8 playerName: 'Bo' totalCoin: 45000"));
        player.UpdateRaidTarget(Message<pb::PlayerSimpleInfo>("playerId: 8 civilization { id: 2 }"));
        NetProxy::ReqQueryPlayerCivilizationData();
        // Drops the requests of the set-up, so that the first comparison in a test sees only what
        // the test itself caused.
        TakeSent();
        Answer("STC_QUERY_PLAYER_CIVILIZATION civilization { id: 2 }");
        Run(0.1);
    }

    // The hole has to be ready, as the request is compared exactly. The second argument is the
    // rest of the reply, so it can also carry an error code.
    void Dig(int hole, const std::string& found) {
        Press(("StealTarget" + std::to_string(hole)).c_str());
        EXPECT_EQ(TakeSent(), fmt::format("CTS_STEAL_DIG posId: {} (masked)", hole));
        Answer(fmt::format("STC_STEAL_DIG posId: {} {}", hole, found));
    }
    std::string Sum() const { return Find("StealPopup/TextStealCoin").Get<engine::Text>()->text; }
    static bool IsAsked() { return UIManager::ContainsOpenPopup("CommonSurePopup"); }
    static bool IsOpen() { return UIManager::ContainsOpenPopup(PopupConst::StealPopup); }

    WatchedSlotPage page;
};

TEST_F(StealTest, ThreeHolesAreDugUpAndThePanelShowsWhatTheServerCounts) {
    EXPECT_TRUE(Shown("Bo’s treasure") && Shown("45000"));
    // With the 0.1 s of the fixture this is 0.8 s, too early for a press; the next 0.5 s make it
    // late enough.
    Run(0.7);
    Press("StealTarget1");
    EXPECT_EQ(TakeSent(), "") << "the screen still opens";
    Run(0.5);

    Dig(2, "digId: 1 digItem { type: 1 value: 500 }");
    Press("StealTarget2");
    EXPECT_EQ(TakeSent(), "");
    Run(3);
    EXPECT_EQ(Sum(), "500");
    Dig(4, "digId: 2 digItem { type: 1 }");
    Run(1);
    EXPECT_TRUE(Shown("Nothing here!"));
    // The panel adds up the finds, 500 + 0 + 300 = 800, while the closing text takes the reply's
    // total times the bet, 810 * 10 = 8,100. The two sums differ on purpose, so a mix-up would
    // show.
    Dig(1,
        "digId: 3 digItem { type: 1 value: 300 } totalCoin: 810 bet: 10 currentCoin: 99 "
        "richling { playerId: 9 playerName: 'Cy' }");  // while the last one is still shown
    EXPECT_FALSE(Find("StealPopup/StealTarget3").Active());
    Run(2.9);
    EXPECT_EQ(Sum(), "800");
    Run(0.5);
    EXPECT_TRUE(Shown("In Bo’s village you dug up") && Shown("8,100 coins")) << engine::Screen::Outline();
    EXPECT_EQ(Global::playerData->RichlingData->playername(), "Cy");

    // The second press falls into the closing time and must not finish the raid twice: a single
    // SpinComplete is expected below.
    Press("BtnSure");
    Press("BtnSure");
    EXPECT_TRUE(IsOpen());
    Run(0.5);
    EXPECT_FALSE(IsOpen());
    EXPECT_EQ(TakeTold(), "SpinComplete");
}

TEST_F(StealTest, APetDigsInTheLastHole) {
    Run(1);
    Dig(1, "digId: 1 digItem { type: 1 value: 5 }");
    Dig(2, "digId: 2 digItem { type: 1 value: 6 }");
    // The pet's coins in this reply keep the fourth hole on the screen, but the player can't dig
    // there.
    Dig(3, "digId: 3 digItem { type: 1 value: 7 } totalCoin: 18 bet: 10 raidPetCoin: 40");
    EXPECT_TRUE(Find("StealPopup/StealTarget4").Active());
    Press("StealTarget4");
    EXPECT_EQ(TakeSent(), "");
    ASSERT_TRUE(RunUntil([] { return UIManager::ContainsOpenPopup(PopupConst::AttackElfAnimationPopup); }));
    EXPECT_EQ(Sum(), "18");
    Run(3.1);
    EXPECT_FALSE(Find("StealPopup/StealTarget4").Active());
    ASSERT_TRUE(RunUntil([] { return Shown("40"); }));
    // Both parts are multiplied by the bet: 18 * 10 = 180 and 40 * 10 = 400. The sum on the panel
    // stays at 18, without the pet's share.
    ASSERT_TRUE(RunUntil([] { return Shown("180 coins +400"); }));
    EXPECT_EQ(Sum(), "18");
}

TEST_F(StealTest, AHoleCanBeDugAgainAfterAFailureUnlessSomethingIsWrong) {
    Run(1.2);
    Dig(1, "errorCode: 1");
    EXPECT_EQ(TakeTold(), CfgData::GetText("error_code_1"));
    Dig(1, "errorCode: 301");
    Run(0.5);
    EXPECT_TRUE(Shown(CfgData::GetText("yichang_tips").c_str()));
    EXPECT_EQ(TakeTold(), CfgData::GetText("error_code_301"));
    Press("BtnOk");
    EXPECT_EQ(TakeTold(), "SpinComplete");
    EXPECT_FALSE(IsOpen());
}

TEST_F(StealTest, ARaidInWhichNothingCanBeDugEnds) {
    Run(1.2);
    // These two failures are wiped out by the find that follows. Then one refusal and two
    // unanswered presses make three failures in a row, and the player is asked; refusals and
    // timeouts count alike.
    for (int i = 0; i < 2; ++i) Dig(1, "errorCode: 1");
    Dig(1, "digId: 1 digItem { type: 1 value: 5 }");
    Run(3);
    Dig(2, "errorCode: 1");
    for (int i = 0; i < 2; ++i) {
        EXPECT_FALSE(IsAsked());
        Press("StealTarget2");
        Run(12.5);
    }
    ASSERT_TRUE(IsAsked());
    Press("BtnOk");
    EXPECT_FALSE(IsOpen());
}

TEST_F(StealTest, ARaidGoesOnAfterLostReplies) {
    // A press whose reply doesn't come: after about 12 s the holes can be pressed again.
    const auto digInVain = [this](int hole) {
        Press(("StealTarget" + std::to_string(hole)).c_str());
        Run(12.1);
        TakeSent();
    };
    Run(1.2);
    digInVain(1);
    // After a lost reply at this hole, error 301 closes the hole without a message and the raid
    // goes on. Without a lost reply the same code ends the raid, as the test of failures shows.
    Dig(1, "errorCode: 301");
    EXPECT_EQ(TakeTold(), "");
    Press("StealTarget1");
    EXPECT_EQ(TakeSent(), "") << "it is closed";
    Dig(2, "digId: 2 digItem { type: 1 value: 5 }");
    Run(3);
    digInVain(3);
    // Holes 1 and 2 are used up and the reply for hole 3 was lost, so this 301 ends the raid with
    // the text for a finished one.
    Dig(4, "errorCode: 301");
    Run(0.5);
    EXPECT_TRUE(Shown(CfgData::GetText("raid_over_text").c_str()));
    Press("BtnOk");
    EXPECT_EQ(TakeTold(), "SpinComplete");
}

using StealGuideTest = Guided<StealTest>;

TEST_F(StealGuideTest, TheFirstRaidIsGuidedFromHoleToHole) {
    Global::playerData->GuideValues.Clear();
    Run(1);
    EXPECT_EQ(Step(), GuideConst::Steal1);
    Dig(1, "digId: 1 digItem {}");
    Run(0.5);
    // A leading minus tells that a popup has closed.
    EXPECT_EQ(TakeTold(), "-NewPlayerGuidePopup") << "what is dug up is seen first";
    Run(3);
    EXPECT_EQ(Step(), GuideConst::Steal2);
    Dig(2, "digId: 2 digItem {}");
    TakeTold();
    Run(3);
    EXPECT_EQ(Step(), GuideConst::Steal3);
    Press("StealTarget3");
    // One press sends both, the finished guide step before the dig.
    EXPECT_EQ(TakeSent(), "CTS_GUIDE_UPDATE id: 55 value: 1 CTS_STEAL_DIG posId: 3 (masked)");
}

}  // namespace
}  // namespace VX
