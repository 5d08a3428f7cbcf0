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

// Where the last character of a text begins.
inline size_t LastCharacter(std::string_view text) {
    size_t at = text.size();
    while (at > 0 && (text[--at] & 0xC0) == 0x80) continue;
    return at;
}

}  // namespace engine
