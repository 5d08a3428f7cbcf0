#pragma once
#include "engine/widgets/GridLayoutGroup.h"
#include "engine/widgets/ScrollRect.h"

namespace VX {

// A scroll view that comes to rest on whole pages.
class ScrollRectBase : public engine::ScrollRect, public engine::IPressed {
public:
    using ScrollRect::ScrollRect;

    engine::Signal<const engine::Pointer&> BeginDrag, Drag, EndDrag;
    engine::Signal<> OnClick;
    engine::Signal<int, bool> EndDragItem;                           // the page chosen, and whether by a drag
    engine::Signal<engine::Vector2>& ValueChanged = onValueChanged;  // the normalised position
    bool UseWhole = true;
    bool UseDrag = true;  // off: it moves only when told to

    void SetWhole(const engine::GridLayoutGroup& grid, int count);  // pages as large as its cells
    void SetPage(int page, bool animate, engine::Callback<> onFinish = {});
    int CurrentPage() const { return mCurrentPage; }
    void SetLocks(std::vector<bool> locks) { mLocks = std::move(locks); }  // true: dragging doesn't get to that page
    void Move2Prev() { Step(true); }                                       // while nothing holds the swipe lock
    void Move2Next() { Step(false); }
    void SwipeCheck(const engine::Pointer& pointer);  // a step for a long drag
    void Goto(float value, bool animate);             // the content's position along the way it scrolls

    void OnPointerClick(const engine::Pointer&) override { OnClick(); }
    bool Drags() const override { return UseDrag && ScrollRect::Drags(); }
    void OnBeginDrag(const engine::Pointer& pointer) override;
    void OnDrag(const engine::Pointer& pointer) override;
    void OnEndDrag(const engine::Pointer& pointer) override;
    bool Shows(const engine::Node& below) const override;
    bool Glides() const override { return !UseWhole; }
    void Update() override;
    struct Slot {
        ScrollRectBase* scrollRectBase;
    };

private:
    float PositionOf(int page) const { return mAllWidth > 0 ? mPageSize * float(page) / mAllWidth : 0; }
    int GetPage() const;  // the nearest to where it was let go, one step at most
    int GetNextUnlock(int current, bool left) const;
    void Step(bool left);
    void Settle();
    void Glide();

    float mPageSize = 720, mAllWidth = 3600;  // the way from the first page to the last
    int mPageCount = 5, mCurrentPage = 0;
    std::vector<bool> mLocks;
    float mEndPosition = 0, mSpeed = 0;
    bool mDragging = false, mRests = false;
    engine::Callback<> mOnFinish;
    float mGoto = 0;
    bool mGliding = false;
};

}  // namespace VX
