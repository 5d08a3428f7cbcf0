#pragma once
#include "engine/scene/Node.h"

namespace engine {

// Edges the letters of the text on its node.
class Outline : public Component {
public:
    using Component::Component;
    Color color = Color::Hex(node.Setting<std::string>("outline", "#000000"));
    void CopyFrom(const Component& original) override { color = static_cast<const Outline&>(original).color; }
    struct Slot {
        Outline* outline;
    };
};

}  // namespace engine
