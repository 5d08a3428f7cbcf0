/*
 * Bends dying particles towards a point. The point comes from SetTargetPos, SetTarget or the
 * search in OnEnable, and LateUpdate steers by it in each frame while the system plays.
 */
#include "ui/effects/ParticleSystemMove.h"

namespace VX {

WIDGET(ParticleSystemMove);

void ParticleSystemMove::OnEnable() {
    const auto name = node.Setting<std::string>("target");
    if (name.empty()) return;
    // The search goes upwards and stops at the first ancestor that finds the name; if none does,
    // the earlier target stays.
    for (const auto* above = node.Parent(); above; above = above->Parent())
        if (const auto* target = above->Find(name)) return SetTarget(*target);
}

void ParticleSystemMove::PlayEffect() {
    auto* particles = node.Get<engine::ParticleSystem>();
    if (particles && !particles->Playing()) particles->Play();
}

void ParticleSystemMove::LateUpdate() {
    auto* system = node.Get<engine::ParticleSystem>();
    if (!system || !system->Playing()) return;
    const float slowness = mSpeed * node.transform.localScale.x;
    // The speed follows the way that is left: at a slowness of 0.1, 3 units away gives 30 and 1
    // unit gives 10.
    for (auto& particle : system->particles)
        if (particle.life <= 0.2f && slowness > 0)
            particle.velocity = (mTargetPos - particle.position) * (1 / slowness);
}

}  // namespace VX
