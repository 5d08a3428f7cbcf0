#pragma once
#include "engine/Node.h"

namespace VX {

struct EffectUtils {
    static void Replay(const engine::Node& effect);  // from its start, with no trail or particle left over
};

}  // namespace VX
