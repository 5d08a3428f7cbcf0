#pragma once
#include "core/tween/Course.h"

namespace VX {

enum class eLoopType { Once, Back, Loop, PingPong };  // Back runs from the target to the start
enum class ePropTweenState { None, SpeedControl, FixedDuration };
enum class eUpdateReturn { Update, NoUpdate, Finished };  // NoUpdate: still delayed

// One value on its way to a target: in a given time, or at a speed that follows the distance left. It is
// only computed here; the owner ticks it and puts it where it belongs. Times are in seconds.
template <class T>
class PropTween {
public:
    eLoopType Loop = eLoopType::Once;

    // True: the value has jumped there and no motion runs.
    bool AnimTo(T to, float duration, Course course = {}) { return DelayAnimTo(to, 0, duration, std::move(course)); }
    bool DelayAnimTo(T to, float delay, float duration, Course course = {});
    void GoTo(T to, float speedFactor, float minSpeed, float maxSpeed);  // not for colours and rotations

    eUpdateReturn Update(float deltaTime);

    ePropTweenState State() const { return mState; }
    const T& From() const { return mFrom; }
    const T& To() const { return mTo; }
    void SetTo(T to);  // only while the speed is controlled
    const T& Value() const { return mValue; }
    void SetValue(T value);  // ends any motion

private:
    bool Jump(T to);
    float Fraction(float t) const;

    ePropTweenState mState = ePropTweenState::None;
    T mValue{}, mFrom{}, mTo{};
    float mTimer = 0;     // negative while the delay runs
    float mDuration = 0;  // its reciprocal, or 0 without one
    Course mCourse;
    float mSpeedFactor = 0, mMinSpeed = 0, mMaxSpeed = 0;
};

using FloatTween = PropTween<float>;
using Vector3Tween = PropTween<engine::Vector3>;
using ColorTween = PropTween<engine::Color>;
using QuaternionTween = PropTween<engine::Quaternion>;

}  // namespace VX
