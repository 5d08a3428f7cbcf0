#pragma once
#include "data/DebugConfig.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"

namespace VX {

// The chapter whose village attack and raid screens show.
inline int RivalChapter(const Record<pb::PlayerSimpleInfo>& rival) {
    if (DebugConfig::lockGateNum >= 1) return DebugConfig::lockGateNum;
    const auto village = RECORD(rival, civilization);
    return village ? village->id() : 1;
}

}  // namespace VX
