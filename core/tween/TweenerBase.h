#pragma once
#include <vector>

#include "core/tween/PropTween.h"
#include "engine/base/Callback.h"

namespace VX {

// Runs the motion of one property of one target, frame by frame, whatever the state of its node.
class TweenerBase : public engine::Object {
public:
    std::vector<engine::Callback<>> OnFinishEvent;  // called whenever a motion ends by itself
    bool AutoCache = false;                         // goes back to Tweener after such an end

    void Pause();
    void Resume();
    void Stop();               // the target stays as it is, and OnFinishEvent is dropped
    virtual void Reset() = 0;  // back to the value it had when it was given its target
    void Clear();
    bool Playing() const { return mAnimating || mPaused; }
    bool Unscaled() const { return mUnscaled; }

protected:
    void Begin(bool unscaled, bool moving);

    virtual eUpdateReturn Advance(float deltaTime) = 0;
    virtual void Halt() = 0;
    virtual void OnClear() = 0;

private:
    void Register();
    void Unregister();
    void OnUpdate(float deltaTime);

    bool mUnscaled = false, mAnimating = false, mPaused = false;
};

}  // namespace VX
