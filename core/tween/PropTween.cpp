/*
 * Computes a value on its way to a target, one Update at a time, either over a fixed duration
 * shaped by a course or at a speed tied to the distance left. DelayAnimTo and GoTo record start,
 * target and parameters and set mState, by which Update chooses its step; SetValue and Jump end
 * the motion. The members are defined here, so other files can use them only for the four types
 * instantiated at the end.
 */
#include "core/tween/PropTween.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace VX {

using namespace engine;

namespace {

float Lerp(float from, float to, float t) { return from + (to - from) * t; }
Vector3 Lerp(Vector3 from, Vector3 to, float t) { return from + (to - from) * t; }
// Unclamped because eases such as Back give fractions below 0 or above 1.
Quaternion Lerp(Quaternion from, Quaternion to, float t) { return Quaternion::LerpUnclamped(from, to, t); }
Color Lerp(Color from, Color to, float t) {
    return {Lerp(from.r, to.r, t), Lerp(from.g, to.g, t), Lerp(from.b, to.b, t), Lerp(from.a, to.a, t)};
}

float GetDistance(float from, float to) { return std::abs(from - to); }
float GetDistance(Vector3 from, Vector3 to) { return (from - to).Length(); }

// Moves the value and tells whether it has arrived.
bool SpeedEnvaluate(float& value, float to, float delta) {
    const float next = value + (to >= value ? delta : -delta);
    // The product is negative once the step passes the target: from 9 to 10 with a step of 3, 1 *
    // -2 = -2, and the value is set to exactly 10.
    const bool reached = (to - value) * (to - next) <= 0;
    value = reached ? to : next;
    return reached;
}
bool SpeedEnvaluate(Vector3& value, Vector3 to, float delta) {
    const Vector3 direction = (to - value).Normalized(), next = value + direction * delta;
    const bool reached = Dot(to - next, direction) <= 0;
    value = reached ? to : next;
    return reached;
}

// Overload resolution takes these two only for types without a version above, Color and
// Quaternion. They let those types be instantiated; the exception comes at the first Update after
// GoTo, not from GoTo.
template <class T>
float GetDistance(T, T) {
    throw std::logic_error("not implemented: speed control of this value");
}
template <class T>
bool SpeedEnvaluate(T&, T, float) {
    return true;
}

}  // namespace

template <class T>
void PropTween<T>::SetTo(T to) {
    if (mState != ePropTweenState::SpeedControl) throw std::logic_error("'To' can only be set during SpeedControl !");
    mTo = to;
}

template <class T>
void PropTween<T>::SetValue(T value) {
    mState = ePropTweenState::None;
    mValue = value;
}

template <class T>
bool PropTween<T>::Jump(T to) {
    // A Back motion ends where it started, so its jump keeps the present value.
    SetValue(Loop == eLoopType::Back ? mValue : to);
    return true;
}

template <class T>
bool PropTween<T>::DelayAnimTo(T to, float delay, float duration, Course course) {
    if (delay <= 0 && duration <= 0) return Jump(to);
    mState = ePropTweenState::FixedDuration;
    mFrom = mValue;
    mTo = to;
    // Counts up from minus the delay; a negative delay counts as none.
    mTimer = std::min(0.0f, -delay);
    // Half a second is stored as 2, so the timer times 2 reaches 1 on time. 0 marks a duration too
    // short to divide by, and Update then jumps once the delay is over.
    mDuration = duration > 1e-6f ? 1 / duration : 0;
    mCourse = std::move(course);
    // Sets the first value at once, which for Back is the target's end of the course. During a
    // delay it changes nothing.
    Update(0);
    return false;
}

template <class T>
void PropTween<T>::GoTo(T to, float speedFactor, float minSpeed, float maxSpeed) {
    mState = ePropTweenState::SpeedControl;
    mFrom = mValue;
    mTo = to;
    mSpeedFactor = speedFactor;
    mMinSpeed = minSpeed;
    mMaxSpeed = maxSpeed;
}

template <class T>
float PropTween<T>::Fraction(float t) const {
    switch (Loop) {
        case eLoopType::Once:
            return std::min(t, 1.0f);
        case eLoopType::Back:
            return 1 - std::min(t, 1.0f);
        case eLoopType::Loop:
            return std::fmod(t, 1.0f);
        case eLoopType::PingPong:
            // Rises to 1 and falls again: t = 0.75 gives 0.75, and t = 1.25 gives 1 - 0.25 = 0.75.
            return 1 - std::abs(std::fmod(t, 2.0f) - 1);
    }
    return t;
}

template <class T>
eUpdateReturn PropTween<T>::Update(float deltaTime) {
    // Stays true when no motion is set, so a tick in state None reports Finished.
    bool finished = true;
    if (mState == ePropTweenState::FixedDuration) {
        mTimer += deltaTime;
        if (mTimer < 0) return eUpdateReturn::NoUpdate;
        if (mDuration == 0) {
            Jump(mTo);
        } else {
            const float t = mTimer * mDuration;
            mValue = Lerp(mFrom, mTo, mCourse.At(Fraction(t)));
            finished = t >= 1 && (Loop == eLoopType::Once || Loop == eLoopType::Back);
        }
    } else if (mState == ePropTweenState::SpeedControl) {
        const float wanted = GetDistance(mValue, mTo) * mSpeedFactor;
        // The minimum keeps the value from creeping as the distance shrinks. With factor 2 and
        // limits 1 and 15, a distance of 10 moves at 15 and one of 0.25 at 1.
        const float speed = wanted < mMinSpeed ? mMinSpeed : std::min(wanted, mMaxSpeed);
        finished = SpeedEnvaluate(mValue, mTo, speed * deltaTime);
    }
    if (!finished) return eUpdateReturn::Update;
    if (deltaTime != 0) mState = ePropTweenState::None;
    return eUpdateReturn::Finished;
}

template class PropTween<float>;
template class PropTween<Vector3>;
template class PropTween<Color>;
template class PropTween<Quaternion>;

}  // namespace VX
