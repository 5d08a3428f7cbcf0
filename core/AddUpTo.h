#pragma once
#include <algorithm>
#include <cstdint>

namespace VX {

// What has grown, but no higher. The server's numbers may be any: nothing overflows.
inline int64_t AddUpTo(int64_t most, int64_t value, int64_t more) {
    const int64_t from = std::max<int64_t>(value, 0);
    return from < most ? from + std::clamp<int64_t>(more, 0, most - from) : most;
}

}  // namespace VX
