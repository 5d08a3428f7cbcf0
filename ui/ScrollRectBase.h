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
    engine::Signal<int, bool> EndDragItem;  // the page chosen, and whether by a drag
    bool UseWhole = true, UseDrag = true;
    std::vector<bool> Locks;  // pages that a flick skips

    void SetWhole(const engine::GridLayoutGroup& grid, int count);  // pages as large as its cells
    void SetPage(int page, bool animate, engine::Callback<> onFinish = {});
    int CurrentPage() const { return mCurrentPage; }
    void Move2Prev() { Step(true); }  // while nothing holds the swipe lock
    void Move2Next() { Step(false); }
    void SwipeCheck(const engine::Pointer& pointer);  // a step for a long drag
    void Goto(float value, bool animate);             // the content's position along the way it scrolls

    void OnPointerClick(const engine::Pointer&) override { OnClick(); }
    void OnBeginDrag(const engine::Pointer& pointer) override;
    void OnDrag(const engine::Pointer& pointer) override;
    void OnEndDrag(const engine::Pointer& pointer) override;
    bool Shows(const engine::Node& below) const override;
    void Update() override;
    struct Slot {
        ScrollRectBase* scrollRectBase;
    };

private:
    float PositionOf(int page) const { return mAllWidth > 0 ? mPageSize * float(page) / mAllWidth : 0; }
    int NearestPage() const;  // to where it was let go, one step at most
    int NextUnlocked(bool left) const;
    void Step(bool left);
    void Settle();
    void Glide();

    float mPageSize = 720, mAllWidth = 2880;
    int mPageCount = 5, mCurrentPage = 0;
    float mEndPosition = 0, mSpeed = 0;
    bool mDragging = false, mRests = false;
    engine::Callback<> mOnFinish;
    float mGoto = 0;
    bool mGliding = false;
};

}  // namespace VX
