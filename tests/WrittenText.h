#pragma once
#include <fmt/format.h>

#include "data/Languages.h"

// A row of a table of texts that reads the same in all languages.
inline std::string WrittenText(const std::string& id, const std::string& text) {
    std::string row = fmt::format(R"({{"_Id": "{}")", id);
    for (const VX::Language& language : VX::kLanguages) row += fmt::format(R"(, "_{}": "{}")", language.column, text);
    return row + "}";
}
