#pragma once

namespace VX {

// No popup is open, and no window is being changed: what comes unasked can be shown.
bool ScreenIsFree();

}  // namespace VX
