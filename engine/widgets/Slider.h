#pragma once
#include "engine/base/Signal.h"
#include "engine/scene/Node.h"

namespace engine {

// A bar that shows a value between 0 and another one. The player can't move it.
class Slider : public Component {
public:
    using Component::Component;
    Signal<float> onValueChanged;

    float Value() const { return mValue; }
    float MaxValue() const { return mMax; }
    float NormalizedValue() const { return mMax > 0 ? mValue / mMax : 0; }
    void SetValue(float value);  // stays within the limits
    void SetMaxValue(float value);

    void Awake() override { Fill(); }
    void CopyFrom(const Component& original) override;
    struct Slot {
        Slider* slider;
    };

private:
    void Fill();

    float mMax = node.Setting("maxValue", 1.0f), mValue = node.Setting("value", 0.0f);
};

}  // namespace engine
