#include "ui/widgets/ProgressBar.h"

namespace VX {

WIDGET(ProgressBar);

void ProgressBar::SetProgressBarValue(float value) {
    constexpr float kTolerance = 15;  // how far the handle keeps from the ends
    SetFillAmount(value);
    const float width = node.transform.Size().x, part = FillAmount();
    const float left = -width / 2 + (part < 0.02f || part > 0.98f ? 0 : kTolerance);
    if (engine::Node* handle = node.Find("Slide Area")) handle->transform.anchoredPosition.x = width * part + left;
}

}  // namespace VX
