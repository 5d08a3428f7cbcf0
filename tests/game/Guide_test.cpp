/*
 * Checks the guide that leads new players, in its two kinds of steps: a finger that points at a
 * button, and an explanation with a light around its subject and a button to go on. Some tests
 * enter the game and let its own story start the steps, others add a step to a button of their own
 * through AddGuide. They then look at the popup, at what a touch can reach, and at whether the
 * target has been lifted above the popup. Steps appear and vanish with time, so a test has to run
 * frames before it looks.
 */
#include "data/GuideConst.h"
#include "data/events/MainEvents.h"
#include "data/popups/FightPopups.h"
#include "data/popups/SettingsPopups.h"
#include "data/tables/PresentationTables.h"
#include "engine/touch/Raycaster.h"
#include "engine/widgets/CanvasGroup.h"
#include "game/main/GuideStory.h"
#include "game/main/HollowOutMask.h"
#include "tests/Finger.h"
#include "tests/GameTest.h"
#include "ui/screens/SwipeManager.h"

namespace VX {
namespace {

class GuideTest : public GameTest {
protected:
    // Whether a step shows after this.
    static bool Guides() {
        // Gives the guide half a second to come or go. A popup that is open but lets touches
        // through doesn't count as guiding.
        Run(0.5);
        return IsOpen("NewPlayerGuidePopup") &&
               engine::Screen::Find("NewPlayerGuidePopup")->Get<engine::CanvasGroup>()->blocksRaycasts;
    }
    engine::Node& Guide(const char* part) const { return *Find("NewPlayerGuidePopup").Find(part); }
    engine::Rect Hole() const { return Find("NewPlayerGuidePopup").Get<HollowOutMask>()->Hole(); }
    // A lifted node carries a canvas or a raycaster of its own. This tells something only about
    // nodes that have neither while no step points at them.
    static bool IsLifted(const engine::Node& node) {
        return node.Get<engine::Canvas>() || node.Get<engine::Raycaster>();
    }
    // The tests below rely on these numbers for the hole, the light and the place to tap.
    engine::Node& Button(
        const std::string& layout = R"({"@is": "Image ExButton", "@size": [200, 80], "@pos": [40, -90]})") {
        return Make(layout.c_str(), "button");
    }
};

TEST_F(GuideTest, TheFirstSpinsAreGuided) {
    Enter(1);
    ASSERT_TRUE(Guides());
    engine::Node& button = *engine::Screen::Find("SlotButtonBox");
    // A step with a finger cuts no hole; that belongs to the explanations.
    EXPECT_EQ(Hole().Size(), engine::Vector2());
    EXPECT_NE(Obstacle("BetButton"), "") << "only what the finger points at takes touches";
    Forget();
    Press("SlotSpinButton");
    // The progress of the guide goes out before the spin, both from the same press.
    EXPECT_EQ(TakeSent(), "CTS_GUIDE_UPDATE id: 2 value: 1 CTS_SPIN_START bet: 1 (masked)");
    EXPECT_FALSE(IsOpen("NewPlayerGuidePopup") || IsLifted(button));

    const std::string coins =
        "STC_SPIN_START leftSpin: 49 spinCounter: 1 spinResult { bet: 1 slotId: [1, 2, 4] "
        "awardType: 1 awardValue: 7 currentValue: 7 }";
    Answer(coins);
    ASSERT_TRUE(RunUntil([] { return IsOpen("NewPlayerGuidePopup"); }));
    // Far longer than the coins would need, so a 7 that shows by now wasn't held back.
    Run(3);
    EXPECT_FALSE(Shown("7")) << "what was won waits until it is explained";
    EXPECT_NE(Obstacle("SlotSpinButton"), "");
    Press("BtnOK");
    ASSERT_TRUE(RunUntil([] { return Shown("7"); }));

    ASSERT_TRUE(RunUntil([] { return IsOpen("NewPlayerGuidePopup"); }));  // at the button again
    Forget();
    Press("SlotSpinButton");
    EXPECT_EQ(TakeSent(), "CTS_GUIDE_UPDATE id: 3 value: 1 CTS_SPIN_START bet: 1 (masked)");
    player.Coin = 14500;  // for all buildings
    Answer(coins);
    ASSERT_TRUE(RunUntil([] { return IsOpen("NewPlayerGuidePopup"); }));
    EXPECT_EQ(Obstacle("BtnMainCity/ActiveButton"), "") << "the village is next";
}

TEST_F(GuideTest, AnyGiftOfTheFirstLuckyEventCanBeTaken) {
    // This test doesn't enter the game, so it makes the component itself.
    Make(R"({"@is": "NewPlayerGuide"})");
    player.RandomEvent = Message<pb::RandomEvent>("items { id: 1 count: 5 } items { id: 7 count: 5 } items { id: 8 }");
    UIManager::ShowPopup(PopupConst::RandomEventPopup);
    ASSERT_TRUE(Guides());
    for (const char* gift : {"BtnChoice", "BtnChoice#2", "BtnChoice#3"}) EXPECT_EQ(Obstacle(gift), "");
}

TEST_F(GuideTest, AnExplanationLightsWhatItIsAboutAndFollowsIt) {
    engine::Node& shown = Button();
    ASSERT_TRUE(player.AddGuide(shown, GuideConst::Slot1_2));
    ASSERT_TRUE(Guides());
    EXPECT_TRUE(Shown(CfgData::GetText("guide_3").c_str()));
    EXPECT_FALSE(Guide("Finger").Active());
    // Near the middle, the top and the bottom. The hole is 10 wider than the button on each side
    // (200 by 80 becomes 220 by 100), and the light reaches another 15 beyond it. The text box may
    // be above or below the hole but must not overlap it, and it has to stay within 640 of the
    // middle, half the height of the screen.
    for (const float y : {-90.0f, 500.0f, -500.0f}) {
        shown.transform.SetLocalPosition({40, y, 0});
        Run(0.1);
        EXPECT_EQ(Hole().Center(), engine::Vector2(40, y));
        EXPECT_EQ(Hole().Size(), engine::Vector2(220, 100));
        EXPECT_EQ(Guide("ImgLight").transform.Size(), engine::Vector2(250, 130));
        const engine::Rect box = Guide("ImgBox").transform.BoundsIn(&Find("NewPlayerGuidePopup").transform);
        EXPECT_TRUE(box.max.y < Hole().min.y || box.min.y > Hole().max.y);
        EXPECT_LT(std::max(std::abs(box.min.y), std::abs(box.max.y)), 640);
    }
    Press("BtnOK");
    EXPECT_FALSE(Guides());
}

TEST_F(GuideTest, FingerAndLightStayOnTheScreen) {
    engine::Node& button = Button();
    const auto bounds = [this](const engine::Node& part) {
        return part.transform.BoundsIn(&Find("NewPlayerGuidePopup").transform);
    };
    const auto isWithin = [](const engine::Rect& part, const engine::Rect& whole) {
        return whole.Contains(part.min) && whole.Contains(part.max);
    };
    // The middle and three corners, where a hand or a light that is simply centred on the button
    // would stick out.
    for (const engine::Vector3 place : {engine::Vector3{0, 0, 0}, {-260, -600, 0}, {260, -600, 0}, {260, 600, 0}}) {
        button.transform.SetLocalPosition(place);
        ASSERT_TRUE(player.AddGuide(button, GuideConst::Slot1));
        ASSERT_TRUE(Guides());
        const engine::Rect screen = Find("NewPlayerGuidePopup").transform.LocalRect();
        EXPECT_TRUE(isWithin(bounds(Guide("Hand")), screen)) << place.x << ' ' << place.y;
        // The hand may turn or shift to stay on the screen, but the finger must still point inside
        // the button.
        EXPECT_TRUE(bounds(button).Contains(engine::Vector2(Guide("Finger").transform.LocalPosition())));
        // Ends the finger's step without a press, so that the explanation can take its place on
        // the same button.
        player.RemoveGuide();

        ASSERT_TRUE(player.AddGuide(button, GuideConst::Slot1_2));
        ASSERT_TRUE(Guides());
        EXPECT_TRUE(isWithin(bounds(Guide("ImgLight")), screen)) << place.x << ' ' << place.y;
        Press("BtnOK");
    }
}

TEST_F(GuideTest, ItGoesWhenItsButtonCantBeReachedAndComesBack) {
    Enter(1);
    ASSERT_TRUE(Guides());
    engine::Node& button = *engine::Screen::Find("SlotButtonBox");
    UIManager::ShowPopup(PopupConst::GameHelpPopup);
    EXPECT_FALSE(Guides());
    // Waits on to see that the guide doesn't return while the help is open. The button must not
    // stay lifted either, or it would show above the help.
    Run(2);
    EXPECT_FALSE(IsOpen("NewPlayerGuidePopup") || IsLifted(button));
    Press("GameHelpPopup/CloseBtn");
    EXPECT_TRUE(Guides());

    engine::Node& other = Button();
    player.RemoveGuide();
    ASSERT_TRUE(player.AddGuide(other, GuideConst::Slot1));
    Run(0.3);
    // The target vanishes while the guide points at it, so the guide has to let go of it and
    // close.
    other.Destroy();
    Run(0.1);
    EXPECT_FALSE(IsOpen("NewPlayerGuidePopup"));
}

TEST_F(GuideTest, EachStepOfItsStoryHasARowOfItsKind) {
    for (const GuideSequence& sequence : GuideStory())
        for (const GuideStep& step : sequence.steps) {
            const auto* row = CfgData::CfgNewPlayerGuide->Get(step.id);
            ASSERT_TRUE(row) << step.id;
            // Type 1 in the table stands for the steps that want a press, so it must agree with
            // every kind but Read. All steps of a sequence share the node of its last one.
            EXPECT_EQ(row->type() == 1, step.kind != GuideStep::Read) << step.id;
            EXPECT_EQ(row->node(), CfgData::CfgNewPlayerGuide->Row(sequence.steps.back().id).node()) << step.id;
        }
}

TEST_F(GuideTest, WhatItPointsAtCanBePressedAsSoonAsTheFingerComes) {
    engine::Node& button = Button();
    int pressed = 0;
    button.Get<ExButton>()->onClick += {button, [&pressed] { ++pressed; }};
    Run(1);
    ASSERT_TRUE(player.AddGuide(button, GuideConst::Slot1));
    // Waits only for the lift, not the half second of Guides(), because a quick player taps at
    // once.
    ASSERT_TRUE(RunUntil([&] { return IsLifted(button); }));
    // Local positions count from the middle of the screen, at 360 by 640, so the button at (40,
    // -90) is tapped at (400, 550).
    Finger::Tap(engine::Vector2{360, 640} + engine::Vector2(button.transform.LocalPosition()));
    EXPECT_EQ(pressed, 1);
}

TEST_F(GuideTest, WhatItPointsAtCantBeScrolledAway) {
    // The content is 900 high in a view of 400, so it can scroll. The last drag, with no guide,
    // proves that the list would have moved.
    Make(R"({"@is": "ScrollRect", "@size": [400, 400], "View": {"Content": {"@size": [400, 900], "@at": "top",
             "Lit": {"@is": "Image ExButton", "@size": [200, 80], "@at": "top"}}}})");
    engine::Node& lit = *engine::Screen::Find("Lit");
    int pressed = 0;
    lit.Get<ExButton>()->onClick += {lit, [&pressed] { ++pressed; }};
    const auto place = lit.transform.Position();
    ASSERT_TRUE(player.AddGuide(lit, GuideConst::Slot1));
    ASSERT_TRUE(Guides());
    Drag("Lit", {0, 30});
    EXPECT_EQ(lit.transform.Position(), place);
    EXPECT_EQ(pressed, 1) << "a finger that slips presses it";
    player.RemoveGuide();
    Drag("Lit", {0, 100});
    EXPECT_GT(lit.transform.Position().y, place.y);
}

TEST_F(GuideTest, ItHoldsNobodyOnAnotherPageOrInAnAttack) {
    Enter(1);
    ASSERT_TRUE(Guides());
    // Takes away swiping as a running spin does. The guide has to hide meanwhile and return once
    // swiping is enabled again.
    SwipeManager::SetSwipeDisable(SwipeConst::StartSpin);
    EXPECT_FALSE(Guides());
    SwipeManager::SetSwipeEnable(SwipeConst::StartSpin);
    ASSERT_TRUE(Guides());
    EventManager::Broadcast(EventIds::Event_SkipToAnywhere, PageJump{MainWindowType::Home});
    EXPECT_FALSE(Guides());
    // On the other page the guide must leave nothing behind that catches touches.
    EXPECT_EQ(Obstacle("BtnLevelUp"), "");
}

TEST_F(GuideTest, ADeclinedStepHoldsNoSpin) {
    player.Level = 1;
    Enter(9);
    Press("SlotSpinButton");
    Answer(
        "STC_SPIN_START leftSpin: 49 spinCounter: 1 spinResult { bet: 1 slotId: [9, 9, 9] awardType: 9 } "
        "spinShield { addShield: 3 }");
    // A spin that waited for a step which isn't shown would never get as far as this text.
    EXPECT_TRUE(RunUntil([] { return Shown("+3 shields"); }));
    EXPECT_FALSE(IsOpen("NewPlayerGuidePopup"));
}

}  // namespace
}  // namespace VX
