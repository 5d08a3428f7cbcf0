#pragma once
#include <optional>
#include <string_view>
#include <vector>

namespace VX {

// Whole numbers as tables and preferences write them, with or without a sign and blanks around.
std::optional<int> ParseInt(std::string_view text);
std::vector<int> SplitInts(std::string_view text, char separator);  // leaves out what is none

}  // namespace VX
