/*
 * Checks the lock that SwipeManager keeps on the player's input, and SwipeHelper's following of a
 * finger. The lock is open when no key holds it; plain keys are held or not, while the Multiple
 * calls count. A press made under the lock is kept and carried out once the lock opens, unless
 * another press or something covering the screen comes in between. Keys outlive a single call, so
 * each test gives back or clears what it took.
 */
#include "ui/screens/SwipeManager.h"

#include "tests/UiWorld.h"
#include "ui/boxes/ToastManager.h"
#include "ui/screens/SwipeHelper.h"

using namespace VX;

namespace {

class SwipeManagerTest : public UiWorld {};

TEST_F(SwipeManagerTest, IsLockedWhileAnyKeyIsHeld) {
    EXPECT_TRUE(SwipeManager::IsActive());
    SwipeManager::SetSwipeDisable(SwipeConst::StartSpin);
    // A key taken twice is still held once, so the single release below is enough for it.
    SwipeManager::SetSwipeDisable(SwipeConst::StartSpin);
    SwipeManager::SetSwipeDisable(SwipeConst::RankActAni);
    // Giving back a key that nobody holds changes nothing.
    SwipeManager::SetSwipeEnable(SwipeConst::Build);
    SwipeManager::SetSwipeEnable(SwipeConst::StartSpin);
    EXPECT_FALSE(SwipeManager::IsActive());
    SwipeManager::SetSwipeEnable(SwipeConst::RankActAni);
    EXPECT_TRUE(SwipeManager::IsActive());

    SwipeManager::SetSwipeDisable(SwipeConst::StartSpin);
    SwipeManager::SetSwipeDisable(SwipeConst::RankActAni);
    SwipeManager::ClearAll();
    EXPECT_TRUE(SwipeManager::IsActive());
}

TEST_F(SwipeManagerTest, CountedLocksAreGivenBackAsOftenAsTaken) {
    // Giving back before taking earns no credit: the two locks that follow still need two
    // releases.
    SwipeManager::EnableSwipeMultiple(SwipeConst::Ftue);
    SwipeManager::DisableSwipeMultiple(SwipeConst::Ftue);
    SwipeManager::DisableSwipeMultiple(SwipeConst::Ftue);
    SwipeManager::EnableSwipeMultiple(SwipeConst::Ftue);
    EXPECT_FALSE(SwipeManager::IsActive());
    SwipeManager::EnableSwipeMultiple(SwipeConst::Ftue);
    EXPECT_TRUE(SwipeManager::IsActive());
}

TEST_F(SwipeManagerTest, APressWaitsForTheLockAndTheLastOneCounts) {
    auto& screen = Make(R"({"One": {"@is": "Image ExButton", "@size": [90, 90], "@pos": [-200, 0]},
                            "Two": {"@is": "Image ExButton", "@size": [90, 90], "@pos": [200, 0]}})");
    std::string acted;
    // The name is captured by value because the action may run long after this call; acted
    // outlives it.
    const auto press = [&](const char* name) {
        SwipeManager::Press(*screen.Find(name), {screen, [&acted, name] { acted += name; }});
    };
    // A node that is being animated has poses, which is how the waiting button is told from the
    // others.
    const auto beckons = [&](const char* name) { return !screen.Find(name)->poses.empty(); };
    // With the lock open the action runs inside the call.
    press("One");
    EXPECT_EQ(std::exchange(acted, ""), "One");

    SwipeManager::SetSwipeDisable(SwipeConst::StartSpin);
    press("One");
    // Replaces the waiting press on One, which then is neither animated nor carried out.
    press("Two");
    Run(1);
    EXPECT_TRUE(beckons("Two") && !beckons("One"));
    // The game runs faster while a press waits, and returns to its normal speed once it is done.
    EXPECT_GT(engine::Time::scale, 1);
    EXPECT_EQ(acted, "");
    SwipeManager::SetSwipeEnable(SwipeConst::StartSpin);
    Run(0.5);
    EXPECT_EQ(std::exchange(acted, ""), "Two");
    EXPECT_FALSE(beckons("Two"));
    EXPECT_EQ(engine::Time::scale, 1);

    SwipeManager::SetSwipeDisable(SwipeConst::StartSpin);
    press("One");
    // Covers the button for a moment while its press waits. That is enough to drop the press,
    // although the cover is gone before the lock opens.
    engine::Node& cover = Make(R"({"@is": "Image", "@raycastTarget": true, "@size": [900, 900]})");
    Run(0.1);
    cover.Destroy();
    SwipeManager::SetSwipeEnable(SwipeConst::StartSpin);
    Run(0.5);
    EXPECT_EQ(acted, "") << "something else had the player's attention";
}

TEST_F(SwipeManagerTest, TellsWhoHoldsTheLock) {
    // The toast must be loaded before a status can be shown in it.
    ToastManager::Preload();
    Run(0.1);
    SwipeManager::ShowSwipeStatus();
    Run(0.1);
    EXPECT_TRUE(Shown("Swipe status --> Swipe is unlocked!"));
    SwipeManager::SetSwipeDisable(SwipeConst::StartSpin);
    SwipeManager::SetSwipeDisable(SwipeConst::RankActAni);
    SwipeManager::ShowSwipeStatus();
    Run(0.1);
    // The names don't come in the order in which the keys were taken.
    EXPECT_TRUE(Shown("Swipe status --> Swipe is locked by: \nRankActAni\nStartSpin"));
    SwipeManager::ClearAll();
}

TEST_F(SwipeManagerTest, AFingerIsFollowedFromTheLowerPartOfTheScreen) {
    auto& screen = Make(R"({
        "Low": {"@is": "Image SwipeHelper", "@size": [100, 100], "@pos": [0, -200]},
        "High": {"@is": "Image SwipeHelper", "@size": [100, 100], "@pos": [0, 200]}})");
    // Presses the node, drags it 20 to the right and then by way, and returns whether it was being
    // followed before the finger was lifted.
    const auto follows = [&screen](const char* name, float way) {
        auto& node = *screen.Find(name);
        EXPECT_EQ(engine::Touch::Press(node), "");
        engine::Touch::MoveBy({20, 0});  // it is a drag now
        engine::Touch::MoveBy({way, 0});
        const bool dragging = node.Get<SwipeHelper>()->Dragging();
        engine::Touch::Up();
        EXPECT_FALSE(node.Get<SwipeHelper>()->Dragging());
        return dragging;
    };
    // The limit lies between 10 and 11: a move of -11 is followed, one of -10 is not.
    EXPECT_TRUE(follows("Low", -11));
    EXPECT_FALSE(follows("Low", -10));
    // The same move that works on the lower node does nothing on the upper one.
    EXPECT_FALSE(follows("High", -11));
    screen.Find("Low")->Get<SwipeHelper>()->EnableScroll(false);
    EXPECT_FALSE(follows("Low", -11));
}

}  // namespace
