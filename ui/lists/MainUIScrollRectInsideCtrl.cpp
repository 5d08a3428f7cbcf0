/*
 * Passes a drag on to either the inner view or the pager. Both are disabled when it begins, the
 * first OnDrag enables one by direction, and OnEndDrag enables both again for the next drag.
 */
#include "ui/lists/MainUIScrollRectInsideCtrl.h"

#include <cmath>

namespace VX {

WIDGET(MainUIScrollRectInsideCtrl);

void MainUIScrollRectInsideCtrl::OnBeginDrag(const engine::Pointer&) {
    if (!anotherScrollRect) return;
    anotherScrollRect->SetEnabled(false);
    Inner().SetEnabled(false);
}

void MainUIScrollRectInsideCtrl::OnDrag(const engine::Pointer& pointer) {
    if (mFirstDrag && anotherScrollRect) {
        const bool sideways = std::abs(pointer.delta.x) >= std::abs(pointer.delta.y);
        // For an inner view that goes up and down, a step of 5 across and 2 up turns it off and
        // the pager on. Equal parts count as sideways.
        Inner().SetEnabled(sideways != thisIsUpAndDown);
        anotherScrollRect->SetEnabled(sideways == thisIsUpAndDown);
    }
    engine::ScrollRect* moved = Inner().Enabled() ? &Inner() : anotherScrollRect.Get();
    if (!moved) return;
    // The chosen view gets its begin only now, once, because the choice wasn't known earlier.
    if (std::exchange(mFirstDrag, false)) moved->OnBeginDrag(pointer);
    moved->OnDrag(pointer);
}

void MainUIScrollRectInsideCtrl::OnEndDrag(const engine::Pointer& pointer) {
    if (anotherScrollRect) {
        if (anotherScrollRect->Enabled()) anotherScrollRect->OnEndDrag(pointer);
        anotherScrollRect->SetEnabled(true);
    }
    Inner().SetEnabled(true);
    mFirstDrag = true;
}

}  // namespace VX
