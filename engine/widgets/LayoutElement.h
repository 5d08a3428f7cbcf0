#pragma once
#include "engine/scene/Node.h"

namespace engine {

// What the layout group above its node heeds.
class LayoutElement : public Component {
public:
    using Component::Component;
    float minWidth = node.Setting("minWidth", -1.0f), minHeight = node.Setting("minHeight", -1.0f);  // -1: none
    bool ignoreLayout = node.Setting("ignoreLayout", false);

    void CopyFrom(const Component& original) override;
    struct Slot {
        LayoutElement* layoutElement;
    };
};

}  // namespace engine
