#pragma once
#include <string_view>

namespace VX {

// The languages of the game. Another one is a row here, at the end, and its texts in assets/texts/, its own name
// (settings_own_language_text) first: English stands in for those that lack it, and `tools/texts --untranslated` lists
// them. The protocol's LanguageType and the preferences know it by its place.
struct Language {
    const char* column;  // of its texts
    const char* system;  // what Application::language says
    const char* link;    // in addresses of shared pages
    const char* notice;  // of the server's list
    std::string_view thousands, decimals;
};
constexpr Language kLanguages[] = {
    {"EN", "en", "en", "en", ",", "."},        // English
    {"CN", "zh", "cns", "cn", ",", "."},       // Chinese, simplified
    {"TC", "zh-Hant", "cnt", "tc", ",", "."},  // and traditional
    {"DE", "de", "de", "de", ".", ","},        // German
    {"FR", "fr", "fr", "fr", "\u00A0", ","},   // French, with a space at which no line ends
    {"ES", "es", "es", "es", ".", ","},        // Spanish
};

// The place of a language that the game may not have: English stands in for it.
constexpr size_t LanguageIndex(int type) { return type > 0 && type < int(std::size(kLanguages)) ? type : 0; }

}  // namespace VX
