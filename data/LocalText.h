#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace VX {

std::string FillText(std::string_view id, const std::string& text, const std::vector<std::string>& args);

// The text of a key from a table of texts, its placeholders {0}, {1} … filled when there are arguments.
template <class Table>
std::string LocalText(const Table& table, std::string_view id, int language, const std::vector<std::string>& args) {
    const auto* row = table.Get(id);
    if (!row) return std::string(id) + " not exists";
    const std::string* const texts[] = {&row->EN(), &row->CN(), &row->TC(), &row->DE(), &row->FR(), &row->ES()};
    const std::string& text = *texts[language > 0 && language < int(std::size(texts)) ? language : 0];
    return args.empty() ? text : FillText(id, text, args);
}

}  // namespace VX
