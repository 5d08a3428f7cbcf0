/*
 * Gives popups what they share: settings read from their node, the "Offset" child and its
 * animator, an opening bounce, and closing through UIManager by node instead of by name.
 */
#include "ui/screens/PopupBase.h"

#include "engine/stage/Canvas.h"
#include "engine/tween/Tween.h"
#include "ui/effects/EffectUtils.h"
#include "ui/screens/UIManager.h"

namespace VX {

int GetBaseOrderId(const engine::Component& screen) {
    const auto* canvas = screen.node.Get<engine::Canvas>();
    return canvas ? canvas->sortingOrder : 0;
}

PopupBase::PopupBase(engine::Node& node)
    : Component(node), mOpens(node.Setting("openEffect", true)), mTime(node.Setting("openTime", 1.5f)) {}

engine::Node* PopupBase::OffsetTrans() const { return node.Find("Offset"); }

engine::Animator* PopupBase::OffsetAnimator() const {
    const auto* offset = OffsetTrans();
    return offset ? offset->Get<engine::Animator>() : nullptr;
}

void PopupBase::ShowOpenEffect(engine::Callback<> onEnd) {
    engine::Node* offset = OffsetTrans();
    // With no offset node, or the effect switched off, onEnd still runs, at once, so what waits
    // for it goes on.
    if (!offset || !mOpens) return onEnd();
    if (!offset->Get<engine::ClipPlayer>()) EffectUtils::PlayShared(*offset, "WindowOpens");
    const float rest = offset->transform.localScale.x;
    // Sizes are relative to the resting scale. From 1, with the default 1.5 s, it grows to 1.02 in
    // 0.12 s, shrinks to 0.99 in 0.09 s and is back at 1 after 0.06 s more.
    const auto to = [rest](float more) { return engine::Vector3(1, 1, 1) * (rest + more); };
    engine::Sequence()
        .Append(engine::Tween::Scale(*offset, to(0.02f), mTime * 0.08f))
        .Append(engine::Tween::Scale(*offset, to(-0.01f), mTime * 0.06f))
        .Append(engine::Tween::Scale(*offset, to(0), mTime * 0.04f))
        .AppendCallback(std::move(onEnd));
}

void PopupBase::ClosePopup() { UIManager::ClosePopup(node); }

}  // namespace VX
