#pragma once
#include "engine/base/Callback.h"

namespace VX {

// Loads pictures before anybody asks for them.
struct PreloadManager {
    static void StartPreload();                                // those that many screens show, bit by bit
    static void PreloadTowerRes(engine::Callback<> onLoaded);  // those of the challenge tower's top floors
};

}  // namespace VX
