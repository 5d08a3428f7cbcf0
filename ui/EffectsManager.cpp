/*
 * Ranks what the reels show in a table, which gives the sound and the share of coins handed to
 * CoinsWonEffect; separately, it restarts the trails and particles of an effect.
 */
#include "ui/EffectsManager.h"

#include <algorithm>

#include "engine/Particles.h"
#include "ui/CoinsWonEffect.h"
#include "ui/SoundManager.h"

namespace VX {

void EffectsManager::ActivateSlotCoinsThrowEffect(std::span<const int> slotSymbols, engine::Node& parent,
                                                  int baseOrderId) {
    enum { kCoin = 1, kGoldSack = 2 };
    static constexpr struct {
        int symbol, reels, sound;
        float share;
    } kBursts[] = {{kGoldSack, 3, 1103, 1.0f}, {kCoin, 3, 1102, 0.8f},  {kGoldSack, 2, 1102, 0.65f},
                   {kGoldSack, 1, 1101, 0.5f}, {kCoin, 2, 1101, 0.35f}, {kCoin, 1, 1101, 0.2f}};
    // The first row that fits wins, so the order of rows matters: {2, 1, 1} stops at one gold
    // sack, share 0.5, before its two coins are tried.
    const auto burst = std::ranges::find_if(
        kBursts, [&](const auto& burst) { return std::ranges::count(slotSymbols, burst.symbol) == burst.reels; });
    const bool any = burst != std::end(kBursts);
    if (any) SoundManager::PlayFx(burst->sound);
    // Without a matching row the coins still fly, at 0.2 but with no sound.
    CoinsWonEffect::ActivateEffect(any ? burst->share : 0.2f, parent, baseOrderId);
}

void EffectsManager::Replay(const engine::Node& effect) {
    for (auto* trail : effect.GetAll<engine::TrailRenderer>()) trail->Clear();
    for (auto* particles : effect.GetAll<engine::ParticleSystem>()) {
        particles->Clear();
        particles->Play();
    }
}

}  // namespace VX
