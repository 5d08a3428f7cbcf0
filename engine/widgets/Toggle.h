#pragma once
#include "engine/Signal.h"
#include "engine/widgets/Control.h"

namespace engine {

class Toggle;

// Of its toggles one is on. A toggle belongs to the group that its layout names ("@group"), else to the
// one at or above its node, if any.
class ToggleGroup : public Component {
public:
    using Component::Component;
    bool allowSwitchOff = node.Setting("allowSwitchOff", false);  // a press of the one that is on

    struct Slot {
        ToggleGroup* toggleGroup;
    };

private:
    friend class Toggle;
    std::vector<Ref<Toggle>> mToggles;
};

class Toggle : public Control {
public:
    explicit Toggle(Node& node) : Control(node), mOn(node.Setting("isOn", false)) {}
    Signal<bool> onValueChanged;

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
