#pragma once
#include "engine/scene/Node.h"

namespace engine {

class Toggle;

// Of its toggles one is on. A toggle belongs to the group that its layout names ("@group"), else to the
// one at or above its node, if any. Who chooses another sees the list that they share ("@list", a ScrollRect) from
// its top.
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

}  // namespace engine
