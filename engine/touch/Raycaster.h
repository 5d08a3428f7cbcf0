#pragma once
#include "engine/scene/Node.h"

namespace engine {

// Lets what the canvas of its node draws take touches.
class Raycaster : public Component {
public:
    using Component::Component;
    static bool Reaches(const Node& node);  // canvas groups may let touches through, too
};

}  // namespace engine
