/*
 * Sends a pointer's press and click on as signals, but only while the button is usable and
 * something is connected; a release is passed on regardless.
 */
#include "engine/widgets/Button.h"

#include "engine/touch/Pressed.h"

namespace engine {
namespace {

void Act(const Button& button, Signal<>& act) {
    if (!button.Usable() || act.Empty()) return;
    Touch::onPress(button.node);
    act();
}

}  // namespace

void Button::OnPointerDown(const Pointer&) { Act(*this, onDown); }
void Button::OnPointerUp(const Pointer&) { onUp(); }
void Button::OnPointerClick(const Pointer&) { Act(*this, onClick); }

WIDGET(Button);

}  // namespace engine
