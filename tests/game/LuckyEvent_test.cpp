/*
 * Opens the popup that offers three rewards and checks that one choice is final: the others
 * vanish, the popup moves aside, and the request goes out once that has played. The second fixture
 * runs the same setup with the guide on.
 */
#include "data/GuideConst.h"
#include "data/popups/FightPopups.h"
#include "tests/Guided.h"

namespace VX {
namespace {

class LuckyEventTest : public ApiTest {
protected:
    LuckyEventTest() {
        Watch({"RewardEffectPopup"});
        Global::playerData->RandomEvent =
            Message<pb::RandomEvent>("items { id: 1 count: 1500 } items { id: 7 count: 20 } items { id: 8 count: 5 }");
    }
    void OpenEvent() {
        UIManager::ShowPopup(PopupConst::RandomEventPopup);
        Run(0.5);
    }
    static bool IsOpen() { return UIManager::ContainsOpenPopup(PopupConst::RandomEventPopup); }

    WatchedSlotPage page;
};

TEST_F(LuckyEventTest, ThePlayerChoosesOneReward) {
    // With this step saved, no guide comes up, as the empty TakeTold() below confirms.
    NetProxy::ReqSaveGuide(GuideConst::RandomEvent0);
    TakeSent();
    OpenEvent();
    EXPECT_TRUE(Shown("Coins") && Shown("1.5K") && Shown("Hit points") && Shown("+20") && Shown("Attack"))
        << engine::Screen::Outline();
    EXPECT_EQ(TakeTold(), "");

    Press("BtnChoice#2");
    Run(0.6);
    EXPECT_FALSE(Shown("1.5K") || Shown("+5"));
    const engine::Vector3 aside = engine::Screen::Find("+20")->GetAbove<PopupBase>()->node.transform.LocalPosition();
    EXPECT_NEAR(aside.x, 320, 0.1);
    EXPECT_NEAR(aside.y, -300, 0.1);
    // Both presses come after the choice and must change nothing; the request still names item 7,
    // the second one.
    Press("BtnChoice#1");
    Press("BtnChoice#2");
    Run(0.8);
    // The request waits for the animation: nothing is sent after this 0.8 s, but 0.2 s later it
    // is.
    EXPECT_EQ(TakeSent(), "");
    Run(0.2);
    EXPECT_EQ(TakeSent(), "CTS_RANDOM_EVENT itemId: 7");
    EXPECT_FALSE(IsOpen());
    Answer("STC_RANDOM_EVENT item { id: 7 count: 20 }");
    Run(1.1);
    EXPECT_EQ(TakeTold(), "RewardEffectPopup SpinComplete");
}

using LuckyEventGuideTest = Guided<LuckyEventTest>;

TEST_F(LuckyEventGuideTest, TheFirstOneIsGuided) {
    OpenEvent();
    EXPECT_EQ(Step(), GuideConst::RandomEvent1);
    Press("BtnChoice#2");
    EXPECT_EQ(TakeTold(), "-NewPlayerGuidePopup");
    // Choosing a reward also ends the guide, which is saved before the choice itself is sent.
    EXPECT_EQ(TakeSent(), "CTS_GUIDE_UPDATE id: 59 value: 1");
}

}  // namespace
}  // namespace VX
