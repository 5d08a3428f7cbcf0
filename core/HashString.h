#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace VX {

// A number for each text, the same as long as the program runs.
struct HashString {
    static int ComputeHash(std::string_view text);  // 0 for an empty text, -1 for a view of none
    static std::optional<std::string> GetString(int hash);
};

}  // namespace VX
