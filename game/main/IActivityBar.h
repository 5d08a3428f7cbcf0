#pragma once
#include "engine/scene/Routine.h"

namespace VX {

// The progress bar of an activity on the slot page, filled by what spins win.
class IActivityBar {
public:
    virtual void InitView() = 0;  // the pictures of the activity as it is now
    // Shows the points, claims the steps that they reach, and ends when all that is over, also by a failure.
    virtual engine::Routine DoActivityProgress(bool isAnim) = 0;

    static constexpr float kBarHidden = 400, kBarShown = 66;  // where the score-rank bar slides to, from its icon

protected:
    ~IActivityBar() = default;
};

}  // namespace VX
