#pragma once
#include "engine/stage/Screen.h"

namespace engine {

// Lets what the canvas of its node draws take touches.
class Raycaster : public Component {
public:
    using Component::Component;
    double since = 0;  // when its screen came to light, in real time
    void OnEnable() override { since = Screen::since = Time::real; }
    static bool Reaches(const Node& node);  // canvas groups may let touches through, too
};

}  // namespace engine
