#pragma once
#include "engine/scene/Routine.h"

namespace VX {

// No popup is open, and no window is being changed.
bool ScreenIsFree();

// What comes unasked waits for this, so that it lies over nothing else, nor anything over it: nothing is open, or was a
// moment ago, nothing turns, and no answer is awaited.
engine::Until NothingElseComes();

}  // namespace VX
