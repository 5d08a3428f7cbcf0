/*
 * A control that turns pointer events into three signals, so that users connect callbacks to it
 * instead of deriving from it.
 */
#pragma once
#include "engine/base/Signal.h"
#include "engine/widgets/Control.h"

namespace engine {

class Button : public Control {
public:
    using Control::Control;
    Signal<> onClick, onDown, onUp;

    void OnPointerDown(const Pointer&) override;
    void OnPointerUp(const Pointer&) override;
    void OnPointerClick(const Pointer&) override;

    struct Slot {
        Button* button;
    };
};

}  // namespace engine
