/*
 * Reads whole numbers from text, one alone or several between separators.
 */
#include "data/SplitInts.h"

#include <charconv>

namespace VX {

std::optional<int> ParseInt(std::string_view text) {
    constexpr const char* kBlanks = " \t\r\n";
    // Text of blanks only becomes empty here, and then gives no value.
    text.remove_prefix(std::min(text.find_first_not_of(kBlanks), text.size()));
    text = text.substr(0, text.find_last_not_of(kBlanks) + 1);
    // from_chars takes no plus sign. "+7" gives 7, while "+-7" keeps its plus and fails.
    if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
    int value = 0;
    const char* const end = text.data() + text.size();
    const auto [read, failure] = std::from_chars(text.data(), end, value);
    return failure == std::errc() && read == end ? std::optional(value) : std::nullopt;
}

std::vector<int> SplitInts(std::string_view text, char separator) {
    std::vector<int> values;
    // With ',' as separator, "1,,x,4" gives 1 and 4.
    for (size_t begin = 0; begin <= text.size();) {
        const size_t end = std::min(text.find(separator, begin), text.size());
        if (const auto value = ParseInt(text.substr(begin, end - begin))) values.push_back(*value);
        begin = end + 1;
    }
    return values;
}

}  // namespace VX
