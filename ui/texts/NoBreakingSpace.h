#pragma once
#include <string>

namespace VX {

// A text with spaces at which no line is broken.
inline std::string WithNoBreakingSpaces(std::string text) {
    constexpr std::string_view kNoBreakingSpace = "\u00A0";
    for (size_t at = 0; (at = text.find(' ', at)) != text.npos;) text.replace(at, 1, kNoBreakingSpace);
    return text;
}

}  // namespace VX
