/*
 * Stateless helpers that restart, switch or animate effects on whatever node they are given.
 */
#include "ui/effects/EffectUtils.h"

#include "engine/assets/Assets.h"
#include "engine/motion/Animation.h"
#include "engine/motion/Particles.h"

namespace VX {

void EffectUtils::Replay(const engine::Node& effect) {
    for (auto* trail : effect.GetAll<engine::TrailRenderer>()) trail->Clear();
    for (auto* particles : effect.GetAll<engine::ParticleSystem>()) {
        particles->Clear();
        particles->Play();
    }
}

void EffectUtils::SetPlaying(engine::Animation& clip, bool plays) {
    if (plays)
        clip.Play();
    else
        clip.Stop();
}

void EffectUtils::PlayShared(engine::Node& node, const std::string& clip) {
    const auto asset = engine::Assets::Named<engine::AnimationClip>(clip);
    // An unknown clip name leaves the node as it was, without an added Animation.
    if (!asset) return;
    auto* animation = node.Get<engine::Animation>();
    // Added once; later calls find it and only give it another clip.
    if (!animation) animation = &node.Add<engine::Animation>();
    animation->AddClip(*asset, clip);
    animation->Play(clip);
}

// The scale jumps to 1.1 at once. The first tween goes from 1.1 to 1.1, so it merely holds for
// 0.26 seconds before the second returns to 1. The cell ends at 1 whatever its scale was before.
engine::Tween EffectUtils::Pulse(engine::Node& cell) {
    const engine::Vector3 small{1, 1, 1}, large = small * 1.1f;
    cell.transform.localScale = large;
    return engine::Sequence()
        .Append(engine::Tween::Scale(cell, large, 0.26))
        .Append(engine::Tween::Scale(cell, small, 0.12).SetEase(engine::Tween::OutBack));
}

}  // namespace VX
