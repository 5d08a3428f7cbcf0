/*
 * Adds pages, locks and a gliding move to a plain scroll view. Dragging, Step and SetPage each
 * choose mCurrentPage and derive mEndPosition from it; Update then lets Settle approach that
 * position until it is reached and the view rests. Goto and Glide work apart from this, on the
 * content's raw position. SetWhole should come before paging, since it replaces the default page
 * size and count.
 */
#include "ui/lists/ScrollRectBase.h"

#include <algorithm>
#include <cmath>

#include "engine/stage/Screen.h"
#include "ui/screens/ScreenSizeChecker.h"
#include "ui/screens/SwipeManager.h"

namespace VX {

WIDGET(ScrollRectBase);

using engine::Pointer, engine::Vector2;

void ScrollRectBase::SetWhole(const engine::GridLayoutGroup& grid, int count) {
    UseWhole = true;
    mPageSize = horizontal ? grid.cellSize.x : grid.cellSize.y;
    // Rounded up, so that a part-filled line is a page too: 10 items with 3 to a line give (10 +
    // 2) / 3 = 4.
    mPageCount = grid.constraintCount >= 1 ? (count + grid.constraintCount - 1) / grid.constraintCount : count;
    // The way between the first and last page is one page shorter than all together: 4 pages of
    // 720 give 2160.
    mAllWidth = mPageSize * float(mPageCount - 1);
    content->transform.sizeDelta = {mAllWidth, 0};
}

void ScrollRectBase::SetPage(int page, bool animate, engine::Callback<> onFinish) {
    if (page != mCurrentPage) engine::Screen::since = engine::Time::real;
    // A callback still waiting from an earlier call is replaced and won't run.
    mOnFinish = std::move(onFinish);
    mCurrentPage = page;
    mEndPosition = PositionOf(page);
    if (animate) {
        // Wakes Settle, which makes the move over the next frames.
        mRests = false;
    } else {
        const Vector2 position = NormalizedPosition();
        SetNormalizedPosition({horizontal ? mEndPosition : position.x, vertical ? mEndPosition : position.y});
    }
}

void ScrollRectBase::OnBeginDrag(const Pointer& pointer) {
    if (!UseDrag) return;
    ScrollRect::OnBeginDrag(pointer);
    if (UseWhole) mDragging = true, mRests = false;
    BeginDrag(pointer);
}

void ScrollRectBase::OnDrag(const Pointer& pointer) {
    if (!UseDrag) return;
    ScrollRect::OnDrag(pointer);
    if (UseWhole) mSpeed = pointer.delta.x;
    Drag(pointer);
}

void ScrollRectBase::OnEndDrag(const Pointer& pointer) {
    if (!UseDrag) return;
    ScrollRect::OnEndDrag(pointer);
    if (UseWhole) {
        constexpr float kFlick = 20;  // pixels in the last step
        if (std::abs(mSpeed) >= kFlick) {
            // A flick to the right has a positive speed and goes back a page. The clamp is needed
            // because GetNextUnlock can step past either end when there are no locks.
            mCurrentPage = std::clamp(GetNextUnlock(mCurrentPage, mSpeed > 0), 0, mPageCount - 1);
        } else if (const int page = GetPage(); mLocks.empty() || (page < int(mLocks.size()) && !mLocks[size_t(page)])) {
            // A locked page, or one beyond the list of locks, isn't taken, and the view returns to
            // the current one.
            mCurrentPage = page;
        }
        mEndPosition = PositionOf(mCurrentPage);
        mDragging = false, mSpeed = 0;
        EndDragItem(mCurrentPage, true);
    }
    EndDrag(pointer);
}

int ScrollRectBase::GetPage() const {
    // One page has no step to measure, and the division below would be by zero.
    if (mPageCount < 2) return 0;
    const float pageStep = 1 / float(mPageCount - 1), beyond = NormalizedPosition().x - float(mCurrentPage) * pageStep;
    // A fifth of a step is enough to turn the page. With 5 pages a step is 0.25, so letting go
    // more than 0.05 past the current page moves on by one.
    const int step = beyond > 0.2f * pageStep ? 1 : beyond < -0.2f * pageStep ? -1 : 0;
    return std::clamp(mCurrentPage + step, 0, mPageCount - 1);
}

int ScrollRectBase::GetNextUnlock(int current, bool left) const {
    const int step = left ? -1 : 1;
    if (mLocks.empty()) return current + step;
    // Locked pages are jumped over; if no open one follows in that direction, the current page
    // stays.
    for (int page = current + step; page >= 0 && page < int(mLocks.size()); page += step)
        if (!mLocks[size_t(page)]) return page;
    return current;
}

void ScrollRectBase::Step(bool left) {
    if (!SwipeManager::IsActive()) return;
    SetPage(std::clamp(mCurrentPage + (left ? -1 : 1), 0, mPageCount - 1), true);
    EndDragItem(mCurrentPage, false);
}

void ScrollRectBase::SwipeCheck(const Pointer& pointer) {
    const Vector2 way = pointer.position - pointer.pressPosition;
    const float length = horizontal ? way.x : way.y;
    const Vector2 screen = ScreenSizeChecker::RealScreenSize;
    // It takes more than a tenth of the screen: over 72 on one 720 wide. A positive way leads to
    // the previous page.
    if (std::abs(length) > (horizontal ? screen.x : screen.y) / 10) Step(length > 0);
}

bool ScrollRectBase::Shows(const engine::Node& below) const {
    const engine::Node* page = &below;
    while (page->Parent() && page->Parent() != content) page = page->Parent();
    // The climb ends at the content's direct child, whose place among its siblings is its page
    // number. A node outside the content counts as shown.
    return !UseWhole || !page->Parent() || page->SiblingIndex() == mCurrentPage;
}

void ScrollRectBase::Update() {
    mDragging = mDragging && UseDrag;  // the end of a drag that was forbidden meanwhile isn't heard
    if (UseWhole && !mDragging && !mRests) Settle();
    if (mGliding) Glide();
}

void ScrollRectBase::Settle() {
    // The share of the remaining way for this frame, about 0.12 at 60 frames a second. The limit
    // of 1 keeps a long frame from overshooting.
    const float part = std::min(7 * float(engine::Time::delta), 1.0f);
    Vector2 position = NormalizedPosition();
    bool there = true;
    const auto approach = [&](bool scrolls, float Vector2::* way) {
        if (!scrolls) return;
        position.*way += (mEndPosition - position.*way) * part;
        // The normalised rest is scaled by the content's size, so the view snaps when less than 2
        // units are left.
        const bool arrived = std::abs(mEndPosition - position.*way) * content->transform.sizeDelta.*way < 2;
        if (arrived) position.*way = mEndPosition;
        there = there && arrived;
    };
    approach(horizontal, &Vector2::x);
    approach(vertical, &Vector2::y);
    SetNormalizedPosition(position);
    if (!there) return;
    mRests = true;
    // The state is settled and the callback taken out before it runs, so it may call SetPage with
    // a new one.
    std::exchange(mOnFinish, {})();
}

void ScrollRectBase::Goto(float value, bool animate) {
    mGoto = value;
    mGliding = animate;
    if (!animate) (horizontal ? content->transform.anchoredPosition.x : content->transform.anchoredPosition.y) = value;
}

void ScrollRectBase::Glide() {
    float& position = horizontal ? content->transform.anchoredPosition.x : content->transform.anchoredPosition.y;
    // Judged before the step, so one last step is still made from less than 3 away. The step is a
    // fifth of the rest per frame, whatever the frame's length: 100, 80, 64.
    mGliding = std::abs(position - mGoto) >= 3;
    position += (mGoto - position) * 0.2f;
}

}  // namespace VX
