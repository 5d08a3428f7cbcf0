/*
 * Finds characters of right-to-left scripts in a text, and draws an index at random in proportion
 * to its weight.
 */
#include "core/CMUtils.h"

#include <algorithm>
#include <numeric>

#include "engine/base/Random.h"
#include "engine/base/Utf8.h"

namespace VX {

// Both ends of a range belong to it, and a single character is a range with equal ends. The Hebrew
// letter 0x05D0 is found; Latin letters lie below the first range.
bool CMUtils::HasRTL(char32_t character) {
    static constexpr char32_t kRanges[][2] = {
        {0x05BE, 0x05BE}, {0x05C0, 0x05C0}, {0x05C3, 0x05C3}, {0x05D0, 0x05EA}, {0x05F0, 0x05F4}, {0x061B, 0x061B},
        {0x061F, 0x061F}, {0x0621, 0x063A}, {0x0640, 0x064A}, {0x066D, 0x066F}, {0x0671, 0x06D5}, {0x06DD, 0x06DD},
        {0x06E5, 0x06E6}, {0x06FA, 0x06FE}, {0x0700, 0x070D}, {0x0710, 0x0710}, {0x0712, 0x072C}, {0x0780, 0x07A5},
        {0x07B1, 0x07B1}, {0x200F, 0x200F}, {0xFB1D, 0xFB1D}, {0xFB1F, 0xFB28}, {0xFB2A, 0xFB36}, {0xFB38, 0xFB3C},
        {0xFB3E, 0xFB3E}, {0xFB40, 0xFB41}, {0xFB43, 0xFB44}, {0xFB46, 0xFBB1}, {0xFBD3, 0xFD3D}, {0xFD50, 0xFD8F},
        {0xFD92, 0xFDC7}, {0xFDF0, 0xFDFC}, {0xFE70, 0xFE74}, {0xFE76, 0xFEFC}};
    return std::ranges::any_of(kRanges,
                               [=](const auto& range) { return character >= range[0] && character <= range[1]; });
}

bool CMUtils::HasRTL(std::string_view text) {
    // Each call takes one character off the front of the view, so the loop ends with the text or
    // at the first hit. An empty text gives false.
    while (!text.empty())
        if (HasRTL(engine::TakeCharacter(text))) return true;
    return false;
}

int CMUtils::GetWeightedRandomSelection(const std::vector<int>& weights) {
    // The 0.0 makes the sum a double, so large weights can't overflow an int.
    double rest = engine::Random::Unit() * std::accumulate(weights.begin(), weights.end(), 0.0);
    // Weights are taken off until nothing is left: with {2, 3, 5} and a draw of 0.4, 4 becomes 2
    // and then -1, which chooses index 1.
    const auto chosen = std::ranges::find_if(weights, [&](int weight) { return (rest -= weight) <= 0; });
    // If rounding leaves a rest after the last weight, the last index is taken. An empty list
    // gives -1, which callers must not use as an index.
    return int(std::min(chosen - weights.begin(), std::ssize(weights) - 1));
}

}  // namespace VX
