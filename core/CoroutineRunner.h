#pragma once
#include "engine/scene/Component.h"

namespace VX {

// Runs delayed calls, and the routines of whoever has no node of their own.
class CoroutineRunner : public engine::Component {
public:
    using Component::Component;

    static CoroutineRunner& instance();
    static engine::RoutineHandle DelayCall(float delay, engine::Callback<> action);  // seconds of game time
    static void DelayFrameCall(int frame, engine::Callback<> action);                // 0: now

private:
    engine::Routine WaitForSecond(float delay, engine::Callback<> action);
    engine::Routine WaitForFrame(int frame, engine::Callback<> action);
};

}  // namespace VX
