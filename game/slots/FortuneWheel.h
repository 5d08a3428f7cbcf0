#pragma once
#include "engine/motion/Animator.h"
#include "engine/scene/Bound.h"
#include "ui/sound/LoopSound.h"

namespace VX {

// A wheel of eight sectors, which only ever turns forward.
class FortuneWheel : public engine::Component {
public:
    using Component::Component;
    engine::Routine StartSpin();          // ends once it turns at full speed, which it then goes on to do
    engine::Routine EndSpin(int sector);  // when it comes by that sector next, and after its stop animation

    struct Slot {
        FortuneWheel* fortuneWheel;
    };

private:
    engine::Routine Turn();
    float Advance();  // by this frame; answers the turn, above 1 when a new one has begun
    void Point(float position);
    void PlayLoop();

    engine::Bound<> m_Blur{*this, "FortuneWheel_wheel_blur"};
    engine::Animator& mAnimator = *node.Get<engine::Animator>();
    LoopSound& mLoop = *node.Get<LoopSound>();
    float mSpinAmount = 0;  // of a whole turn
    bool mTurns = false;
};

}  // namespace VX
