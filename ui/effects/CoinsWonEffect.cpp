/*
 * Shows a timed burst of coins under a given node. ActivateEffect asks for the template and
 * answers a fixed duration; the load's callback makes the copy, sets its height and calls Activate
 * on it. Activate aims the particles, emits them once in proportion to the share, and books the
 * node's removal.
 */
#include "ui/effects/CoinsWonEffect.h"

#include <cmath>

#include "core/CoroutineRunner.h"
#include "core/ResourceManager.h"
#include "core/Tool.h"
#include "engine/motion/Particles.h"
#include "ui/effects/ParticleSystemMove.h"
#include "ui/screens/ITopResBar.h"

namespace VX {

WIDGET(CoinsWonEffect);

constexpr float kSeconds = 2.5f;

float CoinsWonEffect::ActivateEffect(float percentOfParticels, engine::Node& parent, int baseOrderId, float height) {
    ResourceManager::LoadAssetAsync<engine::ObjectTemplate>(
        "Fx_SlotMachine_CoinsEfeect", {parent, [=, &parent](std::shared_ptr<const engine::ObjectTemplate> asset) {
                                           // Without the template nothing appears, yet the caller
                                           // has still been told the full duration.
                                           if (!asset) return;
                                           engine::Node& effect =
                                               engine::Node::Make(asset->layout, asset->name, parent);
                                           Tool::ResetLocalTrans(effect);
                                           const engine::Vector3 place = effect.transform.Position();
                                           effect.transform.SetPosition({place.x, height, place.z});
                                           effect.Get<CoinsWonEffect>()->Activate(percentOfParticels, baseOrderId);
                                       }});
    return kSeconds;
}

void CoinsWonEffect::Activate(float percentOfParticels, int baseOrderId) {
    if (ITopResBar::Instance)
        for (auto* move : node.GetAll<ParticleSystemMove>())
            move->SetTargetPos(ITopResBar::Instance->GetCoinIconPosition());
    for (auto* particles : node.GetAll<engine::ParticleSystem>()) {
        particles->node.SetActive(true);
        particles->sortingOrder += baseOrderId;
        // With no steady rate, the single Emit below decides how many there are: 40 at most and a
        // share of 0.2 give 8.
        particles->rate = 0;
        particles->Emit(int(std::lround(float(particles->maxParticles) * percentOfParticels)));
    }
    // A part with a "fromShare" of 0.8 is switched off at a share of 0.65. Without the setting the
    // threshold is 0, so it stays.
    for (auto* part : node.Children())
        if (percentOfParticels < part->Setting("fromShare", 0.0f)) part->SetActive(false);
    // These seconds start after the load, so the effect can outlast the same time counted from the
    // call of ActivateEffect.
    CoroutineRunner::DelayCall(kSeconds, engine::Call<&engine::Node::Destroy>(node));
}

}  // namespace VX
