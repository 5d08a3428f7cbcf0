#pragma once
#include "engine/base/Signal.h"
#include "ui/lists/ScrollRectBase.h"

namespace VX {

// Stands on a scroll view inside a pager, and decides by a drag's first step which of the two it moves.
class MainUIScrollRectInsideCtrl : public engine::Component, public engine::IDragged, public engine::IPressed {
public:
    using Component::Component;
    engine::Ref<ScrollRectBase> anotherScrollRect;  // the pager
    bool thisIsUpAndDown = true;
    engine::Signal<> Event_OnClick;

    void OnBeginDrag(const engine::Pointer& pointer) override;
    void OnDrag(const engine::Pointer& pointer) override;
    void OnEndDrag(const engine::Pointer& pointer) override;
    void OnPointerClick(const engine::Pointer&) override { Event_OnClick(); }
    struct Slot {
        MainUIScrollRectInsideCtrl* mainUIScrollRectInsideCtrl;
    };

private:
    engine::ScrollRect& Inner() const { return *node.Get<engine::ScrollRect>(); }
    bool mFirstDrag = true;
};

}  // namespace VX
