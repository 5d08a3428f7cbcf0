#pragma once

namespace VX {

struct DebugConfig {
    static inline int lockGateNum = -1;  // from 1 on: the village that attack and raid screens show, whoever's it is
};

}  // namespace VX
