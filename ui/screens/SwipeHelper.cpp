/*
 * Turns pointer events into a drag state and a horizontal position that others poll; a drag counts
 * only if it began between the two offsets.
 */
#include "ui/screens/SwipeHelper.h"

#include <cmath>

#include "ui/screens/ScreenSizeChecker.h"

namespace VX {

WIDGET(SwipeHelper);

void SwipeHelper::OnBeginDrag(const engine::Pointer& pointer) {
    if (!mScrollEnabled) return;
    // Heights are compared around zero: with a canvas height of 1280, offsetBottom 100 and
    // offsetTop 200, y must lie between -540 and 440.
    const float half = ScreenSizeChecker::RealScreenSize.y / 2;
    mStarted = pointer.position.y > mOffsetBottom - half && pointer.position.y < half - mOffsetTop;
    mStart = pointer.position.x;
}

void SwipeHelper::OnDrag(const engine::Pointer& pointer) {
    constexpr float kThreshold = 10;
    if (!mScrollEnabled || !mStarted) return;
    mDragging = mDragging || std::abs(pointer.position.x - mStart) > kThreshold;
    if (mDragging) mDragPosition = pointer.position.x;
}

void SwipeHelper::OnEndDrag(const engine::Pointer&) {
    if (mScrollEnabled) mStarted = mDragging = false;
}

}  // namespace VX
