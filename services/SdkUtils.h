#pragma once
#include "engine/scene/Node.h"

namespace VX {

// Starts the phone's services with the game.
struct SdkUtils {
    static void InitAdjust();                         // analytics
    static void InitIronSources(engine::Node& node);  // ads, which follow the node's pauses
    static void InitHavix();                          // accounts and payment
};

}  // namespace VX
