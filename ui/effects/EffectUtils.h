#pragma once
#include "engine/motion/Animation.h"
#include "engine/scene/Node.h"
#include "engine/tween/Tween.h"

namespace VX {

struct EffectUtils {
    static void Replay(const engine::Node& effect);  // from its start, with no trail or particle left over
    static void SetPlaying(engine::Animation& clip, bool plays);
    static void PlayShared(engine::Node& node, const std::string& clip);  // one of assets/clips, on any node
    static engine::Tween Pulse(engine::Node& cell);                       // it is a little larger for a moment
};

}  // namespace VX
