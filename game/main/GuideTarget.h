#pragma once
#include "engine/scene/Node.h"

namespace VX {

// Whether the player gets to what a step of the guide is about: can press it, or something in it, or else sees it.
bool IsWithinReach(const engine::Node& target, bool toPress);

}  // namespace VX
