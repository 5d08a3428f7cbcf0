#include "ui/SwipeManager.h"

#include "tests/UiWorld.h"
#include "ui/SwipeHelper.h"
#include "ui/ToastManager.h"

using namespace VX;

namespace {

class SwipeManagerTest : public UiWorld {};

TEST_F(SwipeManagerTest, IsLockedWhileAnyKeyIsHeld) {
    EXPECT_TRUE(SwipeManager::IsActive());
    SwipeManager::SetSwipeDisable(SwipeConst::StartSpin);
    SwipeManager::SetSwipeDisable(SwipeConst::StartSpin);
    SwipeManager::SetSwipeDisable(SwipeConst::RankActAni);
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
    SwipeManager::EnableSwipeMultiple(SwipeConst::Ftue);
    SwipeManager::DisableSwipeMultiple(SwipeConst::Ftue);
    SwipeManager::DisableSwipeMultiple(SwipeConst::Ftue);
    SwipeManager::EnableSwipeMultiple(SwipeConst::Ftue);
    EXPECT_FALSE(SwipeManager::IsActive());
    SwipeManager::EnableSwipeMultiple(SwipeConst::Ftue);
    EXPECT_TRUE(SwipeManager::IsActive());
}

TEST_F(SwipeManagerTest, TellsWhoHoldsTheLock) {
    ToastManager::Preload();
    Run(0.1);
    SwipeManager::ShowSwipeStatus();
    Run(0.1);
    EXPECT_TRUE(Shown("Swipe status --> Swipe is unlocked!"));
    SwipeManager::SetSwipeDisable(SwipeConst::StartSpin);
    SwipeManager::SetSwipeDisable(SwipeConst::RankActAni);
    SwipeManager::ShowSwipeStatus();
    Run(0.1);
    EXPECT_TRUE(Shown("Swipe status --> Swipe is locked by: \nRankActAni\nStartSpin"));
    SwipeManager::ClearAll();
}

TEST_F(SwipeManagerTest, AFingerIsFollowedFromTheLowerPartOfTheScreen) {
    auto& screen = Make(R"({
        "Low": {"@is": "Image SwipeHelper", "@size": [100, 100], "@pos": [0, -200]},
        "High": {"@is": "Image SwipeHelper", "@size": [100, 100], "@pos": [0, 200]}})");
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
    EXPECT_TRUE(follows("Low", -11));
    EXPECT_FALSE(follows("Low", -10));
    EXPECT_FALSE(follows("High", -11));
    screen.Find("Low")->Get<SwipeHelper>()->EnableScroll(false);
    EXPECT_FALSE(follows("Low", -11));
}

}  // namespace
