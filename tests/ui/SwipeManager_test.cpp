#include "ui/SwipeManager.h"

#include "tests/World.h"

using namespace VX;

namespace {

class SwipeManagerTest : public World {};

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

}  // namespace
