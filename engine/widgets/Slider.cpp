#include "engine/widgets/Slider.h"

#include <algorithm>

namespace engine {

void Slider::SetValue(float value) {
    value = std::max(mMin, std::min(value, mMax));
    if (value == mValue) return;
    mValue = value;
    onValueChanged(value);
}

void Slider::SetMinValue(float value) {
    mMin = value;
    SetValue(mValue);
}

void Slider::SetMaxValue(float value) {
    mMax = value;
    SetValue(mValue);
}

void Slider::CopyFrom(const Component& original) {
    auto& other = static_cast<const Slider&>(original);
    mMin = other.mMin, mMax = other.mMax, mValue = other.mValue;
}

WIDGET(Slider);

}  // namespace engine
