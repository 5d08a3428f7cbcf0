#pragma once
#include <algorithm>
#include <string_view>

namespace engine {

// Takes the first character off a text that isn't empty. A broken byte counts as one character, U+FFFD.
inline char32_t TakeCharacter(std::string_view& text) {
    const auto first = static_cast<unsigned char>(text.front());
    const size_t length = first < 0x80 ? 1 : first >= 0xF0 ? 4 : first >= 0xE0 ? 3 : first >= 0xC0 ? 2 : 0;
    char32_t character = length == 1 ? first : first & (0x7Fu >> length);
    bool sound = length != 0 && length <= text.size();
    for (size_t i = 1; sound && i < length; ++i) {
        const auto next = static_cast<unsigned char>(text[i]);
        sound = (next & 0xC0) == 0x80;
        character = character << 6 | (next & 0x3F);
    }
    text.remove_prefix(sound ? length : 1);
    return sound ? character : 0xFFFD;
}

inline size_t CountCharacters(std::string_view text) {
    return size_t(std::ranges::count_if(text, [](char byte) { return (byte & 0xC0) != 0x80; }));
}

inline bool IsSpace(char32_t character) {
    constexpr std::u32string_view kOthers = U"\u0085\u00A0\u1680\u2028\u2029\u202F\u205F\u3000";
    return character == ' ' || (character >= '\t' && character <= '\r') ||
           (character >= 0x2000 && character <= 0x200A) || kOthers.find(character) != kOthers.npos;
}

// A text without the white space at its end, or at both ends.
inline std::string_view TrimEnd(std::string_view text) {
    size_t end = 0;
    for (std::string_view rest = text; !rest.empty();)
        if (!IsSpace(TakeCharacter(rest))) end = text.size() - rest.size();
    return text.substr(0, end);
}
inline std::string_view Trim(std::string_view text) {
    for (std::string_view rest = text; !rest.empty() && IsSpace(TakeCharacter(rest));) text = rest;
    return TrimEnd(text);
}

// Where the last character of a text begins.
inline size_t LastCharacter(std::string_view text) {
    size_t at = text.size();
    while (at > 0 && (text[--at] & 0xC0) == 0x80) continue;
    return at;
}

}  // namespace engine
