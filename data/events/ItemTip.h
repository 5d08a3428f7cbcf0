#pragma once
#include "engine/base/Math.h"

namespace VX {

// Where an item tells about itself, and which.
struct ItemTip {
    engine::Vector3 position;  // in the world, of the cell that was pressed
    int itemId = 0;
};

}  // namespace VX
