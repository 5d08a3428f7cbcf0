#pragma once
#include <algorithm>
#include <cstdint>

namespace VX {

// The sum of value and more, at most `most`. The server may send any numbers: none makes the sum overflow.
inline int64_t AddUpTo(int64_t most, int64_t value, int64_t more) {
    const int64_t from = std::max<int64_t>(value, 0);
    return from < most ? from + std::clamp<int64_t>(more, 0, most - from) : most;
}

}  // namespace VX
