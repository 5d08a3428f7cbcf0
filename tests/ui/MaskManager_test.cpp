/*
 * Checks the masks that keep the player from pressing anything: the wait for the network, the
 * change of scene before an attack, and the toasts above it all. A wait blocks at once, becomes
 * visible after two seconds and, if nobody closes it, sends the event it was given when its time
 * is over. Listener counts those events, and a button made by the fixture shows whether presses
 * get through.
 */
#include "ui/screens/MaskManager.h"

#include "core/EventManager.h"
#include "data/events/FightEvents.h"
#include "data/events/SlotEvents.h"
#include "tests/UiWorld.h"
#include "ui/boxes/ToastManager.h"
#include "ui/sound/SoundManager.h"
#include "ui/sound/SoundPoolManager.h"

namespace VX {
namespace {

struct Listener : engine::Object {
    void Spin() {
        ++spins;
        // Starts a new wait from inside the event that ends the old one, the case where tidying up
        // afterwards could remove the wrong wait.
        if (spinsAgain) MaskManager::ShowNetWaiting(10, EventIds::NetEvent_Req_SlotMachine);
    }
    void Dig() { ++digs; }
    int spins = 0, digs = 0;
    bool spinsAgain = false;
};

class MaskManagerTest : public UiWorld {
protected:
    MaskManagerTest() {
        EventManager::Listen(EventIds::NetEvent_Req_SlotMachine, engine::Call<&Listener::Spin>(listener));
        EventManager::Listen(EventIds::NetEvent_Req_StealDig, engine::Call<&Listener::Dig>(listener));
        Make(R"({"Btn": "Image Button"})");
    }
    // Something lies over the button. This is true from the start of a wait, even while Alpha() is
    // still 0.
    bool Blocked() const { return !Obstacle("Btn").empty(); }
    float Alpha() const { return Find("MaskLayer/NetMask").Get<engine::CanvasGroup>()->alpha; }
    Listener listener;
};

TEST_F(MaskManagerTest, AWaitBlocksAtOnceShowsLaterAndTellsWhenItIsOver) {
    EXPECT_FALSE(Blocked());
    MaskManager::ShowNetWaiting(10, EventIds::NetEvent_Req_SlotMachine);
    EXPECT_TRUE(Blocked());
    Run(1.9);
    EXPECT_EQ(Alpha(), 0);
    Run(0.2);
    EXPECT_EQ(Alpha(), 1);
    // The ten seconds count from when the mask appears, so the event comes after 2 + 10 = 12 s:
    // not yet at 11.9, but by 12.1.
    Run(9.8);
    EXPECT_EQ(listener.spins, 0);
    Run(0.2);
    EXPECT_EQ(listener.spins, 1);
    EXPECT_FALSE(Blocked());
}

TEST_F(MaskManagerTest, TheLastWaitCountsAndOneCloseEndsAll) {
    MaskManager::ShowNetWaiting(10, EventIds::NetEvent_Req_SlotMachine);
    Run(5);
    MaskManager::ShowNetWaiting(10, EventIds::NetEvent_Req_StealDig);
    // By now 17.1 s have passed since the first wait began, more than its 12, yet only the second
    // one sends its event.
    Run(12.1);
    EXPECT_EQ(listener.spins, 0);
    EXPECT_EQ(listener.digs, 1);
    MaskManager::ShowNetWaiting(10, EventIds::NetEvent_Req_StealDig);
    MaskManager::CloseNetWaiting();
    // Longer than the 12 s of a wait, so a timer that survived the closing would be noticed.
    Run(13);
    EXPECT_EQ(listener.digs, 1);
}

TEST_F(MaskManagerTest, AWaitThatTheTimeOutStartsIsKept) {
    listener.spinsAgain = true;
    MaskManager::ShowNetWaiting(10, EventIds::NetEvent_Req_SlotMachine);
    Run(12.1);
    EXPECT_TRUE(Blocked());
    // The second wait gets its full 12 s as well, so the event has come twice by now.
    Run(12.1);
    EXPECT_EQ(listener.spins, 2);
}

TEST_F(MaskManagerTest, TheChangeIntoAnAttackIsCoveredAndHeard) {
    SoundManager::Instance();
    Run(0.1);
    bool covered = false;
    MaskManager::PlayChangeSceneAnimation({*canvas, [&covered] { covered = true; }});
    EXPECT_TRUE(Blocked());
    const auto heard = [](const char* sound) {
        return std::ranges::any_of(SoundPoolManager::Instance->node.GetAll<engine::AudioSource>(false),
                                   [sound](auto* source) { return source->Clip()->name == sound; });
    };
    Run(0.4);
    EXPECT_TRUE(heard("scene_close") && !heard("scene_open"));
    Run(1);
    EXPECT_TRUE(heard("scene_open"));
    Run(0.8);
    // The callback comes between 2.2 and 2.4 s, after the opening sound, and the mask goes on
    // blocking for a moment after it. Code in the callback can therefore change the scene without
    // a press coming in between.
    EXPECT_FALSE(covered);
    Run(0.2);
    EXPECT_TRUE(covered && Blocked());
    Run(0.5);
    EXPECT_FALSE(Blocked());
}

TEST_F(MaskManagerTest, ToastsRiseAndFadeOverEverything) {
    // Nothing has preloaded the toasts in this fixture, so the first text is dropped. The ones
    // after it find the template and are shown.
    ToastManager::ShowToast("lost while the template loads");
    Run(0.1);
    EXPECT_FALSE(Shown("lost"));
    ToastManager::ShowToast("hello");
    ToastManager::ShowErrorCodeTips(220);
    Run(1);
    EXPECT_TRUE(Shown("hello"));
    EXPECT_TRUE(Shown(CfgData::GetText("error_code_220").c_str()));
    const auto toast = Find("ToastRoot").Children().front();
    // After a second the toast has risen by 100 and is still fully visible; by 2.6 s both are gone
    // and their nodes removed.
    EXPECT_NEAR(toast->transform.LocalPosition().y, 100, 0.1);
    EXPECT_EQ(toast->Get<engine::CanvasGroup>()->alpha, 1);
    Run(1.6);
    EXPECT_EQ(Find("ToastRoot").ChildCount(), 0);
}

}  // namespace
}  // namespace VX
