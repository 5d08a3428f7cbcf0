/*
 * Plays the tweens listed in a node's layout, with one tweener slot for each property type. The
 * constructor parses the list into TweenData. PlayTween stops what the slot is running and calls
 * Play, which picks tweener class and target, then Run, which fills or reuses the slot and starts
 * the motion. Enabling and disabling act on the slots as m_DisableMode says. The tweeners are
 * borrowed from Tweener and given back in OnDestroy or when Run replaces one.
 */
#include "core/tween/TweenComponent.h"

#include <algorithm>
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "engine/program/Log.h"

namespace VX {

using namespace engine;

namespace {

// The position in the list becomes the enum value, so names must be in the order of the
// enumerators: "Pause", third in its list, gives 2. A name that isn't listed throws.
template <class Enum>
Enum Named(const std::string& name, std::initializer_list<std::string_view> names) {
    const auto found = std::ranges::find(names, name);
    if (found == names.end()) throw std::invalid_argument("tweens know no " + name);
    return Enum(found - names.begin());
}

Vector3 ReadVector(const Layout& values) { return {values.at(0), values.at(1), values.at(2)}; }

Curve ReadCurve(const Layout& keys) {  // each with time, value and both tangents
    Curve curve;
    for (auto& key : keys) curve.keys.push_back({key.at(0), key.at(1), key.at(2), key.at(3)});
    return curve;
}

}  // namespace

TweenComponent::TweenComponent(Node& node) : Component(node) {
    m_DisableMode = Named<eDisableMode>(node.Setting<std::string>("disableMode", "Stop"), {"None", "Stop", "Pause"});
    for (auto& tween : node.Setting<Layout>("tweens")) m_Tweens.push_back(Read(tween));
}

TweenComponent::TweenData TweenComponent::Read(const Layout& layout) {
    TweenData tween;
    tween.autoPlay = layout.value("autoPlay", false);
    tween.unscaled = layout.value("unscaled", false);
    tween.tweenType = Named<eTweenType>(layout.value("tweenType", "Position"),
                                        {"Position", "Rotation", "RotationEuler", "Scale", "Alpha", "Color"});
    tween.delay = layout.value("delay", 0.0f);
    tween.duration = layout.value("duration", 1.0f);
    // A curve takes precedence, and "ease" isn't read then.
    tween.course = layout.contains("curve") ? Course(ReadCurve(layout["curve"]))
                                            : Course(Ease::Named(layout.value("ease", "Linear")));
    tween.loop = Named<eLoopType>(layout.value("loop", "Once"), {"Once", "Back", "Loop", "PingPong"});
    tween.floatValue = layout.value("floatValue", 0.0f);
    if (layout.contains("vector3Value")) tween.vector3Value = ReadVector(layout["vector3Value"]);
    if (layout.contains("colorValue")) tween.colorValue = engine::Color::Hex(layout["colorValue"].get<std::string>());
    return tween;
}

void TweenComponent::OnEnable() {
    // The first enabling starts the autoPlay tweens in all modes. Later ones resume under Pause,
    // start them anew under Stop, and do nothing under None, where the motions were never halted.
    const bool first = mEnableCount++ == 0;
    if (m_DisableMode == eDisableMode::Pause && !first) {
        for (auto* tweener : mTweeners)
            if (tweener) tweener->Resume();
    } else if (m_DisableMode != eDisableMode::None || first) {
        for (size_t i = 0; i < m_Tweens.size(); ++i)
            if (m_Tweens[i].autoPlay) PlayTween(int(i));
    }
}

void TweenComponent::OnDisable() {
    for (auto* tweener : mTweeners) {
        if (!tweener || m_DisableMode == eDisableMode::None) continue;
        if (m_DisableMode == eDisableMode::Pause) {
            tweener->Pause();
        } else {
            // Stop comes first, so that OnFinishEvent is dropped before Reset puts back the value
            // from when the tweener was bound.
            tweener->Stop();
            tweener->Reset();
        }
    }
}

void TweenComponent::OnDestroy() {
    // The slot is emptied before the tweener goes back, since the cache may lend it to someone
    // else.
    for (auto*& tweener : mTweeners)
        if (tweener) Tweener::CacheTweener(*std::exchange(tweener, nullptr));
}

void TweenComponent::PlayTween(int i, Callback<> onFinish) {
    if (i < 0 || i >= int(m_Tweens.size())) return;
    const TweenData& tween = m_Tweens[size_t(i)];
    // A reference, because Play may fill or replace the slot and the check for onFinish below must
    // see the new tweener.
    TweenerBase*& tweener = mTweeners[tween.tweenType];
    // Also drops the callbacks of the earlier motion and unregisters it, so the new one can
    // register with the other clock.
    if (tweener) tweener->Stop();
    Play(tween);
    if (!onFinish) return;
    // False if the value jumped or Play found no target; the callback is then called right away.
    if (tweener && tweener->Playing()) {
        tweener->OnFinishEvent.push_back(std::move(onFinish));
    } else {
        Guarded("end of a tween", onFinish);
    }
}

bool TweenComponent::StopTween(int i, bool reset) {
    if (i < 0 || i >= int(m_Tweens.size())) return false;
    TweenerBase* tweener = mTweeners[m_Tweens[size_t(i)].tweenType];
    if (!tweener) return false;
    tweener->Stop();
    if (reset) tweener->Reset();
    return true;
}

void TweenComponent::Play(const TweenData& tween) {
    switch (tween.tweenType) {
        case Position:
            return Run<PositionTweener>(tween, node, tween.vector3Value);
        case Rotation:
            return Run<RotationTweener>(tween, node, Quaternion::Euler(tween.vector3Value));
        case RotationEuler:
            return Run<RotationEulerTweener>(tween, node, tween.vector3Value);
        case Scale:
            return Run<ScaleTweener>(tween, node, tween.vector3Value);
        case Alpha:
            // A CanvasGroup is preferred to a Graphic; with neither, nothing runs.
            if (auto* group = Look(mCanvasGroup)) return Run<CanvasGroupAlphaTweener>(tween, *group, tween.floatValue);
            if (auto* graphic = Look(mGraphic)) Run<GraphicAlphaTweener>(tween, *graphic, tween.floatValue);
            return;
        case Color:
            if (auto* graphic = Look(mGraphic)) Run<GraphicColorTweener>(tween, *graphic, tween.colorValue);
    }
}

template <class T, class Target, class Value>
void TweenComponent::Run(const TweenData& tween, Target& target, Value to) {
    TweenerBase*& slot = mTweeners[tween.tweenType];
    // The Alpha slot can hold either of two classes, so an empty slot and one of the other class
    // both lead to a new tweener. A reused one isn't bound again and keeps its first start value
    // for Reset.
    auto* tweener = dynamic_cast<T*>(slot);
    if (!tweener) {
        tweener = &Tweener::Get<T>(target);
        if (slot) Tweener::CacheTweener(*slot);
        slot = tweener;
    }
    // Has to precede the start, which already computes and applies a first value according to the
    // loop type.
    tweener->SetLoop(tween.loop);
    if (tween.unscaled) {
        tweener->UnscaledDelayTo(to, tween.delay, tween.duration, tween.course);
    } else {
        tweener->DelayTo(to, tween.delay, tween.duration, tween.course);
    }
}

template <class T>
T* TweenComponent::Look(std::optional<Ref<T>>& found) {
    // The optional remembers a search that found nothing too, so a component added to the node
    // later isn't noticed.
    if (!found) found = node.Get<T>();
    return found->Get();
}

WIDGET(TweenComponent);

}  // namespace VX
