/*
 * Gives table rows their names and texts for the log. ToString walks the columns with the same
 * visitor interface that fills a row from JSON, so new columns show up there without further work.
 */
#include "data/tables/TableRow.h"

#include <fmt/format.h>

#include <set>

#include "engine/program/Log.h"

namespace VX {
namespace {

class RowPrinter final : public ColumnVisitor {
public:
    void Column(const char* name, int32_t& value) override { Add(name, value); }
    void Column(const char* name, int64_t& value) override { Add(name, value); }
    void Column(const char* name, float& value) override { Add(name, value); }
    void Column(const char* name, std::string& value) override { Add(name, value); }

    std::string text;

private:
    void Add(const char* name, const auto& value) {
        text += fmt::format("{}{}:{}", text.empty() ? "" : ", ", name, value);
    }
};

}  // namespace

// Cuts the ending that TABLE adds, and just once: CfgItemItem gives CfgItem. A row class with
// another ending would lose its last four letters.
std::string TableRow::TableName() const {
    const std::string_view name = ClassName();
    return std::string(name.substr(0, name.size() - std::string_view("Item").size()));
}

// Gives, for example, [CfgAudioItem]{id:404, type:1, path:fallback}.
std::string TableRow::ToString() const {
    RowPrinter printer;
    const_cast<TableRow*>(this)->VisitColumns(printer);  // only reads them
    return fmt::format("[{}]{{{}}}", ClassName(), printer.text);
}

// The whole message is the key, so a missing id is logged once per table, however often it is
// looked up.
void TableRow::LogMissing(std::string_view id) const {
    static std::set<std::string> logged;
    const std::string missing = fmt::format("{} has no row {}", TableName(), id);
    if (logged.insert(missing).second) engine::Log::Error("{}", missing);
}

}  // namespace VX
