/*
 * Runs callbacks after a wait in seconds or frames, on one shared component that is made when
 * first needed. DelayCall and DelayFrameCall each start a private routine on it, which waits and
 * then calls the action.
 */
#include "core/CoroutineRunner.h"

#include "engine/scene/Scene.h"

namespace VX {

using namespace engine;

CoroutineRunner& CoroutineRunner::instance() {
    static Ref<CoroutineRunner> runner;
    if (!runner) {
        runner = &Scene::Kept().AddChild("CoroutineRunner").Add<CoroutineRunner>();
        runner->SetEnabled(false);  // routines run on
    }
    return *runner;
}

RoutineHandle CoroutineRunner::DelayCall(float delay, Callback<> action) {
    return instance().StartRoutine(instance().WaitForSecond(delay, std::move(action)));
}

void CoroutineRunner::DelayFrameCall(int frame, Callback<> action) {
    instance().StartRoutine(instance().WaitForFrame(frame, std::move(action)));
}

Routine CoroutineRunner::WaitForSecond(float delay, Callback<> action) {
    co_await Seconds(delay);
    action();
}

Routine CoroutineRunner::WaitForFrame(int frame, Callback<> action) {
    // Zero or a negative count skips the wait.
    if (frame > 0) co_await Frames(frame);
    action();
}

}  // namespace VX
