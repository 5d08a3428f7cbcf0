#pragma once
#include "engine/Node.h"
#include "engine/Signal.h"

namespace engine {

// A bar that shows a value between two others. The player can't move it.
class Slider : public Component {
public:
    using Component::Component;
    Signal<float> onValueChanged;

    float Value() const { return mValue; }
    float MinValue() const { return mMin; }
    float MaxValue() const { return mMax; }
    float NormalizedValue() const { return mMax > mMin ? (mValue - mMin) / (mMax - mMin) : 0; }
    void SetValue(float value);  // stays within the limits
    void SetMinValue(float value);
    void SetMaxValue(float value);

    void Awake() override { Fill(); }
    void CopyFrom(const Component& original) override;
    struct Slot {
        Slider* slider;
    };

private:
    void Fill();

    float mMin = node.Setting("minValue", 0.0f), mMax = node.Setting("maxValue", 1.0f);
    float mValue = node.Setting("value", mMin);
};

}  // namespace engine
