#pragma once
#include <limits>

#include "core/AddUpTo.h"
#include "protocol/Protocol.h"

namespace VX {

// What a village makes a minute, with all that makes it faster for a while.
inline int64_t CoinSpeed(const pb::Civilization& village) {
    return AddUpTo(std::numeric_limits<int64_t>::max(), village.speedcoin(), village.speedvipcoin());
}

}  // namespace VX
