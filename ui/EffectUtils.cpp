/*
 * Clears the trails and particle systems found on an effect, then plays the particles from the
 * start.
 */
#include "ui/EffectUtils.h"

#include "engine/Particles.h"

namespace VX {

void EffectUtils::Replay(const engine::Node& effect) {
    for (auto* trail : effect.GetAll<engine::TrailRenderer>()) trail->Clear();
    for (auto* particles : effect.GetAll<engine::ParticleSystem>()) {
        particles->Clear();
        particles->Play();
    }
}

}  // namespace VX
