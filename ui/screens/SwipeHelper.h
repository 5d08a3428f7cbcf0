#pragma once
#include "engine/touch/Touch.h"

namespace VX {

// Follows a finger that drags sideways over its node, beginning where no bar of the screen lies.
// No layout uses it yet.
class SwipeHelper : public engine::Component, public engine::IDragged {
public:
    using Component::Component;
    void EnableScroll(bool enabled) { mScrollEnabled = enabled; }
    bool Dragging() const { return mDragging; }
    float DragPosition() const { return mDragPosition; }  // from the left of the screen

    void OnBeginDrag(const engine::Pointer& pointer) override;
    void OnDrag(const engine::Pointer& pointer) override;
    void OnEndDrag(const engine::Pointer& pointer) override;

private:
    const float mOffsetTop = node.Setting("offsetTop", 0.0f), mOffsetBottom = node.Setting("offsetBottom", 0.0f);
    bool mScrollEnabled = true, mStarted = false, mDragging = false;
    float mStart = 0, mDragPosition = 0;
};

}  // namespace VX
