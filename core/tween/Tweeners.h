/*
 * Connects a PropTween to one property of a target: TweenerOf holds both, and the small classes at
 * the end only read and write the property. Bind comes first and takes the target's present value
 * as the start. The To functions all lead to Start, which sets up the motion and applies its first
 * value; from then on TweenerBase calls Advance, which applies the later ones.
 */
#pragma once
#include <utility>

#include "core/tween/TweenerBase.h"
#include "engine/scene/Node.h"
#include "engine/widgets/CanvasGroup.h"
#include "engine/widgets/Graphic.h"

namespace VX {

// What all tweeners share that know the kind of their target and of its value. Times are in seconds.
template <class Kind, class T>
class TweenerOf : public TweenerBase {
public:
    engine::Ref<Kind> Target;
    void Bind(Kind& target) {
        // Set before Read, which goes through Target.
        Target = &target;
        SetCurrent(Read());
    }

    void To(T to, float duration, Course course = {}) { DelayTo(to, 0, duration, std::move(course)); }
    void UnscaledTo(T to, float duration, Course course = {}) { UnscaledDelayTo(to, 0, duration, std::move(course)); }
    void DelayTo(T to, float delay, float duration, Course course = {}) {
        Start(false, to, delay, duration, std::move(course));
    }
    void UnscaledDelayTo(T to, float delay, float duration, Course course = {}) {
        Start(true, to, delay, duration, std::move(course));
    }

    void SetLoop(eLoopType loop) { mPropTween.Loop = loop; }
    const T& Current() const { return mPropTween.Value(); }
    void SetCurrent(T value) {  // leaves the target alone
        mPropTween.SetValue(value);
        // Makes this the value that Reset returns to, not just the present one.
        mStartValue = value;
    }
    const T& StartValue() const { return mStartValue; }
    // Leaves the tweener registered: if it is still animating, the next tick finds no motion,
    // counts as an end and calls OnFinishEvent. Call Stop first where that isn't wanted.
    void Reset() override {
        mPropTween.SetValue(mStartValue);
        Apply();
    }

private:
    virtual T Read() const = 0;  // of the target, which is there
    virtual void OnApply(T value) = 0;

    void Start(bool unscaled, T to, float delay, float duration, Course course) {
        // DelayAnimTo runs before Begin and returns true if the value jumped, so a tweener at rest
        // isn't registered for nothing.
        Begin(unscaled, !mPropTween.DelayAnimTo(to, delay, duration, std::move(course)));
        Apply();
    }
    void Apply() {
        // With a null Target the motion still runs to its end and calls its callbacks, but writes
        // nothing.
        if (Target) OnApply(Current());
    }

    eUpdateReturn Advance(float deltaTime) override {
        const auto result = mPropTween.Update(deltaTime);
        // During a delay the target isn't written, so others may move it; the motion still starts
        // from the value recorded at its start.
        if (result != eUpdateReturn::NoUpdate) Apply();
        return result;
    }
    // Keeps the value and only ends the motion, so the next one goes on from here.
    void Halt() override { mPropTween.SetValue(Current()); }
    void OnClear() override {
        Target = nullptr;
        SetLoop(eLoopType::Once);
    }

    PropTween<T> mPropTween;
    T mStartValue{};
};

class PositionTweener final : public TweenerOf<engine::Node, engine::Vector3> {
    engine::Vector3 Read() const override { return Target->transform.LocalPosition(); }
    void OnApply(engine::Vector3 value) override { Target->transform.SetLocalPosition(value); }
};

class RotationTweener final : public TweenerOf<engine::Node, engine::Quaternion> {
    engine::Quaternion Read() const override { return Target->transform.localRotation; }
    void OnApply(engine::Quaternion value) override { Target->transform.localRotation = value; }
};

// Moves the angles one by one, so going from 0 to 360 degrees is a full turn. RotationTweener
// would stand still, as both angles are the same orientation.
class RotationEulerTweener final : public TweenerOf<engine::Node, engine::Vector3> {
    engine::Vector3 Read() const override { return Target->transform.LocalEulerAngles(); }
    void OnApply(engine::Vector3 value) override { Target->transform.SetLocalEulerAngles(value); }
};

class ScaleTweener final : public TweenerOf<engine::Node, engine::Vector3> {
    engine::Vector3 Read() const override { return Target->transform.localScale; }
    void OnApply(engine::Vector3 value) override { Target->transform.localScale = value; }
};

class CanvasGroupAlphaTweener final : public TweenerOf<engine::CanvasGroup, float> {
    float Read() const override { return Target->alpha; }
    void OnApply(float value) override { Target->alpha = value; }
};

// Writes only the alpha, so the other channels stay free for others. GraphicColorTweener writes
// all four, and the two would compete for the alpha if run together.
class GraphicAlphaTweener final : public TweenerOf<engine::Graphic, float> {
    float Read() const override { return Target->color.a; }
    void OnApply(float value) override { Target->color.a = value; }
};

class GraphicColorTweener final : public TweenerOf<engine::Graphic, engine::Color> {
    engine::Color Read() const override { return Target->color; }
    void OnApply(engine::Color value) override { Target->color = value; }
};

}  // namespace VX
