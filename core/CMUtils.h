#pragma once
#include <string_view>
#include <vector>

namespace VX {

struct CMUtils {
    static bool HasRTL(char32_t character);
    static bool HasRTL(std::string_view text);                               // any of it reads from right to left
    static int GetWeightedRandomSelection(const std::vector<int>& weights);  // an index
};

}  // namespace VX
