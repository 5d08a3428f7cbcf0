/*
 * Drives a motion by having GameUpdater call OnUpdate while it runs. mAnimating tells that it is
 * registered, and mPaused that Resume may register it again. Derived classes start through Begin
 * and do the computing in Advance.
 */
#include "core/tween/TweenerBase.h"

#include "core/GameUpdater.h"
#include "core/tween/Tweener.h"
#include "engine/program/Log.h"

namespace VX {

using namespace engine;

void TweenerBase::Register() {
    constexpr int kPriority = -50;  // before all that names none
    mAnimating = true;
    if (mUnscaled) {
        GameUpdater::AddUnScaled(Call<&TweenerBase::OnUpdate>(*this), kPriority);
    } else {
        GameUpdater::Add(Call<&TweenerBase::OnUpdate>(*this), kPriority);
    }
}

void TweenerBase::Unregister() {
    mAnimating = false;
    GameUpdater::Remove(Call<&TweenerBase::OnUpdate>(*this));
}

void TweenerBase::Begin(bool unscaled, bool moving) {
    mUnscaled = unscaled;
    // A tweener that is already animating keeps its registration, so a change of clock needs a
    // Stop first.
    if (moving && !mAnimating) Register();
}

void TweenerBase::OnUpdate(float deltaTime) {
    if (Advance(deltaTime) != eUpdateReturn::Finished) return;
    // Done before the callbacks: one that starts a new motion registers it again, and
    // unregistering afterwards would end that motion.
    Unregister();
    const auto finished = OnFinishEvent;  // a callback may start the next motion with one of its own
    for (auto& callback : finished) Guarded("end of a tween", callback);
    if (AutoCache) Tweener::CacheTweener(*this);
}

void TweenerBase::Pause() {
    if (!mAnimating) return;
    Unregister();
    mPaused = true;
}

void TweenerBase::Resume() {
    if (!mPaused || mAnimating) return;
    mPaused = false;
    Register();
}

void TweenerBase::Stop() {
    if (mAnimating) {
        Unregister();
        Halt();
    }
    mPaused = false;
    OnFinishEvent.clear();
}

void TweenerBase::Clear() {
    if (mAnimating) Unregister();
    OnClear();
    AutoCache = mPaused = false;
    OnFinishEvent.clear();
}

}  // namespace VX
