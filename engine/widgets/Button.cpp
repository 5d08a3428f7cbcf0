#include "engine/widgets/Button.h"

namespace engine {

void Button::OnPointerDown(const Pointer&) {
    if (Usable()) onDown();
}
void Button::OnPointerUp(const Pointer&) { onUp(); }
void Button::OnPointerClick(const Pointer&) {
    if (Usable()) onClick();
}

WIDGET(Button);

}  // namespace engine
