#pragma once
#include "engine/Routine.h"

namespace VX {

// The progress bar of an activity on the slot page, filled by what spins win.
class IActivityBar {
public:
    virtual void InitView() = 0;  // as it stands, without an animation
    // Shows what was won, claims a step that it reached, and ends when all that is over.
    virtual engine::Routine DoActivityProgress() = 0;

protected:
    ~IActivityBar() = default;
};

}  // namespace VX
