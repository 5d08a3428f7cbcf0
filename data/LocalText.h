#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace VX {

std::string FillText(std::string_view id, const std::string& text, const std::vector<std::string>& args);

// The text of a key from a table of texts, its placeholders {0}, {1} … filled when there are arguments. Where the
// first of them is 1, "KEY_one" says so if there is such a text: 1 day, 2 days.
template <class Table>
std::string LocalText(const Table& table, std::string_view id, int language, const std::vector<std::string>& args) {
    const auto* row = !args.empty() && args.front() == "1" ? table.Get(std::string(id) + "_one") : nullptr;
    if (!row) row = table.Get(id);
    if (!row) return std::string(id) + " not exists";
    return args.empty() ? row->In(language) : FillText(id, row->In(language), args);
}

}  // namespace VX
