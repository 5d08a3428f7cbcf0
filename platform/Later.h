#pragma once
#include <functional>

namespace platform {

// Phone services answer after a while, never inside the call.
void Later(std::function<void()> answer, double seconds = 0.2);

}  // namespace platform
