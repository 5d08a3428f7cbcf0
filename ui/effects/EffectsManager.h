#pragma once
#include "engine/scene/Node.h"
#include "protocol/Protocol.h"

namespace VX {

struct EffectsManager {
    // The coins that burst out of the slot machine, by what its reels show.
    static void ActivateSlotCoinsThrowEffect(const pb::SpinResult& spinResult, engine::Node& parent, int baseOrderId);
};

}  // namespace VX
