#pragma once
#include <span>

#include "engine/Node.h"

namespace VX {

struct EffectsManager {
    // The coins that burst out of a slot machine, by what its reels show.
    static void ActivateSlotCoinsThrowEffect(std::span<const int> slotSymbols, engine::Node& parent, int baseOrderId);
    static void Replay(const engine::Node& effect);  // from its start, with no trail or particle left over
};

}  // namespace VX
