#include "data/GuideConst.h"
#include "data/PopupConst.h"
#include "engine/Raycaster.h"
#include "game/main/HollowOutMask.h"
#include "tests/GameTest.h"

namespace VX {
namespace {

class GuideTest : public GameTest {
protected:
    // Whether a step shows after this.
    static bool Guides() {
        Run(0.3);
        return IsOpen("NewPlayerGuidePopup");
    }
    engine::Node& Guide(const char* part) const { return *Find("NewPlayerGuidePopup").Find(part); }
    engine::Rect Hole() const { return Find("NewPlayerGuidePopup").Get<HollowOutMask>()->Hole(); }
    static bool IsLifted(const engine::Node& node) {
        return node.Get<engine::Canvas>() || node.Get<engine::Raycaster>();
    }
    engine::Node& Button(const std::string& layout = R"({"@is": "Image ExButton", "@pos": [40, -90]})") {
        return Make(layout.c_str(), "button");
    }
};

TEST_F(GuideTest, TheFirstSpinsAreGuided) {
    Enter(1);
    ASSERT_TRUE(Guides());
    engine::Node& button = *engine::Screen::Find("SlotButtonBox");
    EXPECT_EQ(Guide("Finger").transform.Position(), button.transform.Position());
    EXPECT_EQ(Hole().Size(), engine::Vector2());
    EXPECT_NE(Obstacle("BetButton"), "") << "only what the finger points at takes touches";
    Forget();
    Press("SlotSpinButton");
    EXPECT_EQ(TakeSent(), "CTS_SPIN_START bet: 1 CTS_GUIDE_UPDATE id: 2 value: 1 (masked)");
    EXPECT_FALSE(IsOpen("NewPlayerGuidePopup") || IsLifted(button));

    const std::string coins =
        "STC_SPIN_START leftSpin: 49 spinCounter: 1 spinResult { bet: 1 slotId: [1, 2, 4] "
        "awardType: 1 awardValue: 7 currentValue: 7 }";
    Answer(coins);
    ASSERT_TRUE(RunUntil([] { return IsOpen("NewPlayerGuidePopup"); }));
    Run(3);
    EXPECT_FALSE(Shown("7")) << "what was won waits until it is explained";
    EXPECT_NE(Obstacle("SlotSpinButton"), "");
    Press("BtnOK");
    ASSERT_TRUE(RunUntil([] { return Shown("7"); }));

    ASSERT_TRUE(RunUntil([] { return IsOpen("NewPlayerGuidePopup"); }));  // at the button again
    Forget();
    Press("SlotSpinButton");
    EXPECT_EQ(TakeSent(), "CTS_SPIN_START bet: 1 CTS_GUIDE_UPDATE id: 3 value: 1 (masked)");
    Answer(coins);
    ASSERT_TRUE(RunUntil([] { return IsOpen("NewPlayerGuidePopup"); }));
    EXPECT_EQ(Obstacle("BtnMainCity/ActiveButton"), "") << "the village is next";
}

TEST_F(GuideTest, AnExplanationStandsBesideWhatItIsAbout) {
    engine::Node& shown = Button();
    ASSERT_TRUE(player.AddExplanation(GuideConst::Slot1_2, &shown));  // this one has a place of its own
    ASSERT_TRUE(Guides());
    EXPECT_EQ(Guide("ImgRect").transform.LocalPosition(), engine::Vector3(0, -46, 0));
    EXPECT_EQ(Guide("ImgLight").transform.LocalPosition(), engine::Vector3(0, -46, 0));
    EXPECT_EQ(Guide("ImgLight").transform.Size(), engine::Vector2(620, 210));
    EXPECT_EQ(Guide("ImgBox").transform.LocalPosition(), engine::Vector3(0, 270, 0));
    EXPECT_EQ(Hole().min, engine::Vector2(-295, -136));
    EXPECT_EQ(Hole().max, engine::Vector2(295, 44));
    EXPECT_TRUE(Shown(CfgData::GetText("guide_3").c_str()));
    EXPECT_FALSE(Guide("Finger").Active());
    Press("BtnOK");

    ASSERT_TRUE(player.AddExplanation(GuideConst::Home0, &shown));
    ASSERT_TRUE(Guides());
    EXPECT_EQ(Guide("ImgRect").transform.Position(), shown.transform.Position());
}

TEST_F(GuideTest, ItEndsWithTheButtonThatItPointsAt) {
    engine::Node* button = &Button();
    ASSERT_TRUE(player.AddGuide(button, GuideConst::Slot1));
    button->Destroy();
    EXPECT_FALSE(Guides());
    EXPECT_FALSE(Masked());

    button = &Button(R"({"@is": "Image ExButton Canvas", "@sortingOrder": 3})");
    ASSERT_TRUE(player.AddGuide(button, GuideConst::Slot1));
    ASSERT_TRUE(Guides());
    button->SetActive(false);
    EXPECT_FALSE(Guides());
    EXPECT_EQ(button->Get<engine::Canvas>()->sortingOrder, 3);
    EXPECT_FALSE(button->Get<engine::Raycaster>());
}

TEST_F(GuideTest, ItHoldsNobodyOnAnotherPage) {
    Enter(1);
    ASSERT_TRUE(Guides());
    EventManager::Broadcast(EventIds::Event_SkipToAnywhere, PageJump{MainWindowType::Home});
    EXPECT_FALSE(Guides());
}

TEST_F(GuideTest, ADeclinedStepHoldsNoSpin) {
    player.Level = 1;
    Enter(9);
    Press("SlotSpinButton");
    Answer(
        "STC_SPIN_START leftSpin: 49 spinCounter: 1 spinResult { bet: 1 slotId: [9, 9, 9] awardType: 9 } "
        "spinShield { addShield: 3 }");
    EXPECT_TRUE(RunUntil([] { return Shown("+3 shields"); }));
    EXPECT_FALSE(IsOpen("NewPlayerGuidePopup"));
}

}  // namespace
}  // namespace VX
