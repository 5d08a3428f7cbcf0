#pragma once
#include "engine/base/Signal.h"
#include "engine/widgets/Control.h"
#include "engine/widgets/ToggleGroup.h"

namespace engine {

class Toggle : public Control {
public:
    explicit Toggle(Node& node) : Control(node), mOn(node.Setting("isOn", false)) {}
    Signal<bool> onValueChanged;
    Signal<> onSwitchedOn;  // after it, for those who care for nothing else

    bool IsOn() const { return mOn; }
    void SetIsOn(bool on);  // switches the others of its group off first

    void OnEnable() override;
    void OnPointerClick(const Pointer&) override;
    void CopyFrom(const Component& original) override;
    struct Slot {
        Toggle* toggle;
    };

private:
    ToggleGroup* FindGroup() const;

    bool mOn;
    Ref<ToggleGroup> mGroup;
};

}  // namespace engine
