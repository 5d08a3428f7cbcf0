#include "engine/scene/Component.h"

#include "engine/scene/Loop.h"
#include "engine/scene/Node.h"

namespace engine {

void RoutineHandle::Stop() {
    if (mComponent) mComponent->Stop([this](auto& running) { return running.id == mId; });
}

bool RoutineHandle::Running() const {
    if (!mComponent) return false;
    for (auto& running : mComponent->mRoutines)
        if (running.id == mId) return !running.ended;
    return false;
}

// Who doesn't override these has no such step and is left out from then on.
void Component::Update() { mTicks = false; }
void Component::LateUpdate() { mTicksLate = false; }

void Component::SetEnabled(bool enabled) {
    mEnabled = enabled;
    Follow();
}

void Component::Follow() {
    if (node.mOn && !mAwake && Alive()) {
        mAwake = true;
        Awake();
    }
    const bool on = node.mOn && mEnabled && Alive();
    if (!node.mOn) StopRoutines();
    if (on == mOn) return;
    mOn = on;
    if (!on) return Guarded("disabling", *this, [this] { OnDisable(); });  // an end doesn't stop halfway
    if (!mJoined) Loop::Join(*this);
    mJoined = true;
    OnEnable();
}

void Component::TellDestroyed() {
    if (mAwake && !std::exchange(mDestroyed, true)) Guarded("destroying", *this, [this] { OnDestroy(); });
}

void Component::End() {
    EndLife();
    Follow();  // one of its last steps may have enabled it again
    StopRoutines();
}

RoutineHandle Component::StartRoutine(Routine routine, std::string name) {
    static long lastId = 0;
    const long id = ++lastId;
    auto running = mRoutines.insert(mRoutines.end(), Running{std::move(routine), std::move(name), id});
    if (!Step(*running)) running->ended = true;
    if (running->ended) {
        Loop::Stopped(*this);
    } else {
        Loop::Waits(*this);
    }
    return {*this, id};
}

// What a routine throws ends that routine alone.
bool Component::Step(Running& running) {
    bool goesOn = false;
    Guarded("routine", *this, [&] {
        goesOn = running.routine.Step();
        if (!goesOn) running.routine.await_resume();
    });
    return goesOn;
}

void Component::TickRoutines() {
    for (auto& running : mRoutines) {
        if (running.ended || running.since == Time::frame || Step(running)) continue;
        running.ended = true;
        Loop::Stopped(*this);
    }
}

// A routine may stop itself, so it is only marked here and freed at the end of the frame.
template <class Which>
void Component::Stop(Which which) {
    bool any = false;
    for (auto& running : mRoutines)
        if (!running.ended && which(running)) any = running.ended = true;
    if (any) Loop::Stopped(*this);
}
void Component::StopRoutine(std::string_view name) {
    Stop([name](auto& running) { return running.name == name; });
}
void Component::StopRoutines() {
    Stop([](auto&) { return true; });
}

}  // namespace engine
