#pragma once
#include "engine/scene/Node.h"

namespace VX {

// Shines for a second over what has risen to its next level.
class LevelUpEffect : public engine::Component {
public:
    using Component::Component;
    void Play();
    struct Slot {
        LevelUpEffect* levelUpEffect;
    };

private:
    engine::Routine Fade();
};

}  // namespace VX
