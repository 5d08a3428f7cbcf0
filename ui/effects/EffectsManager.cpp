/*
 * Turns a spin's symbols into a sound and a coin burst, by the first row of a table that fits, and
 * leaves the showing to CoinsWonEffect.
 */
#include "ui/effects/EffectsManager.h"

#include <algorithm>

#include "data/CfgDataEx.h"
#include "ui/effects/CoinsWonEffect.h"
#include "ui/sound/SoundConst.h"
#include "ui/sound/SoundManager.h"

namespace VX {

void EffectsManager::ActivateSlotCoinsThrowEffect(const pb::SpinResult& spinResult, engine::Node& parent,
                                                  int baseOrderId) {
    // The order decides when several rows fit. One sack and two coins match both the single sack
    // and the pair of coins; the sack stands first, so the share is 0.5 and not 0.35.
    static constexpr struct {
        SlotSymbol symbol;
        int reels, sound;
        float share;
    } kBursts[] = {
        {SlotSymbol::GoldSack, 3, SoundConst::CoinsRain, 1.0f},  {SlotSymbol::Coin, 3, SoundConst::CoinsMany, 0.8f},
        {SlotSymbol::GoldSack, 2, SoundConst::CoinsMany, 0.65f}, {SlotSymbol::GoldSack, 1, SoundConst::CoinsFew, 0.5f},
        {SlotSymbol::Coin, 2, SoundConst::CoinsFew, 0.35f},      {SlotSymbol::Coin, 1, SoundConst::CoinsFew, 0.2f}};
    const auto& symbols = spinResult.slotid();
    const auto burst = std::ranges::find_if(kBursts, [&](const auto& burst) {
        // The count must be equal, so three sacks don't also match the row for two.
        return std::count(symbols.begin(), symbols.end(), int(burst.symbol)) == burst.reels;
    });
    const bool any = burst != std::end(kBursts);
    if (any) SoundManager::PlayFx(burst->sound);
    // With no match there is still a burst of 0.2, but no sound.
    CoinsWonEffect::ActivateEffect(any ? burst->share : 0.2f, parent, baseOrderId);
}

}  // namespace VX
