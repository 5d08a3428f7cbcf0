#include "engine/widgets/Slider.h"

#include <algorithm>

namespace engine {

void Slider::SetValue(float value) {
    value = std::max(0.0f, std::min(value, mMax));
    if (value == mValue) return;
    mValue = value;
    Fill();
    onValueChanged(value);
}

// As far as its value goes, its part "Fill" covers it.
void Slider::Fill() {
    if (Node* fill = node.Find("Fill")) fill->transform.anchorMax.x = NormalizedValue();
}

void Slider::SetMaxValue(float value) {
    mMax = value;
    SetValue(mValue);
    Fill();
}

void Slider::CopyFrom(const Component& original) {
    auto& other = static_cast<const Slider&>(original);
    mMax = other.mMax, mValue = other.mValue;
}

WIDGET(Slider);

}  // namespace engine
