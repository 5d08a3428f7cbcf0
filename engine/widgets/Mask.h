#pragma once
#include "engine/scene/Node.h"

namespace engine {

// Nothing at or below its node shows outside the node's rectangle, or takes touches there.
class Mask : public Component {
public:
    using Component::Component;
    void Enter(Stage& stage) const override;
};

}  // namespace engine
