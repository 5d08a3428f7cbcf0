/*
 * Reads a table's JSON into rows and refuses what doesn't fit. The constructor parses the text and
 * sorts the rows by id; Read then lets a row visit its columns, and RowReader moves the matching
 * cells out. What remains in the row afterwards is unknown to the program: an error, or just a log
 * entry when the table may be newer.
 */
#include "data/tables/TableReader.h"

#include <fmt/format.h>

#include <limits>
#include <nlohmann/json.hpp>
#include <set>
#include <stdexcept>

#include "data/tables/TableRow.h"
#include "engine/program/Log.h"

namespace VX {
namespace {

using json = nlohmann::ordered_json;  // finds columns in the order of the file

// Turns a column's name into its key in the file: iconScale becomes _IconScale.
std::string StoredName(std::string column) {
    column[0] = static_cast<char>(std::toupper(column[0]));
    return "_" + column;
}

// Takes the cells of a row one by one. What is left over is no column of the table.
class RowReader final : public ColumnVisitor {
public:
    explicit RowReader(json::object_t& cells) : mCells(cells) {}

    void Column(const char* name, int32_t& value) override { value = Integer<int32_t>(name, "a 32-bit integer"); }
    void Column(const char* name, int64_t& value) override { value = Integer<int64_t>(name, "a 64-bit integer"); }
    void Column(const char* name, float& value) override {
        const json cell = Take(name);
        if (!cell.is_number()) Fail(name, cell, "a number");
        value = cell.get<float>();
    }
    void Column(const char* name, std::string& value) override {
        // Not const, so that the text can be moved out instead of copied.
        json cell = Take(name);
        if (!cell.is_string()) Fail(name, cell, "a text");
        value = std::move(cell.get_ref<std::string&>());
    }

private:
    template <class Number>
    Number Integer(const char* name, const char* wanted) {
        const json cell = Take(name);
        using Limits = std::numeric_limits<Number>;
        // 3000000000 fits an int64 column but is refused for an int. So is 1.0, which JSON parsing
        // makes a floating-point number.
        if (!cell.is_number_integer() || cell < Limits::min() || cell > Limits::max()) Fail(name, cell, wanted);
        return cell.get<Number>();
    }
    json Take(const char* name) {
        const auto cell = mCells.find(StoredName(name));
        if (cell == mCells.end()) throw std::runtime_error(StoredName(name) + " is missing");
        // Marks the cell as discarded instead of erasing it, which would shift the cells behind
        // it. Read recognizes the columns taken by this mark.
        return std::exchange(cell->second, json::value_t::discarded);
    }
    [[noreturn]] static void Fail(const char* name, const json& cell, const char* wanted) {
        throw std::runtime_error(fmt::format("{} is {}, not {}", StoredName(name), cell.dump(), wanted));
    }

    json::object_t& mCells;
};

// Works for a row that is no object too, so sorting doesn't fail on one and Read can report it
// with its table.
const json& IdOf(const json& row) {  // null when it has none
    static const json kNone;
    const auto id = row.find("_Id");
    return id == row.end() ? kNone : *id;
}

// Remembers pairs of table and column for the whole run, so loading the same table again adds
// nothing to the log.
void LogUnknown(const std::string& table, const std::string& column) {  // once
    static std::set<std::pair<std::string, std::string>> logged;
    if (logged.emplace(table, column).second) engine::Log::Info("{} has a newer column: {}", table, column);
}

// JSON values of different types have an order as well: rows without an id are null and come
// before numbers and texts.
bool ComesBefore(const json& a, const json& b) { return IdOf(a) < IdOf(b); }

}  // namespace

// Defined here to keep the JSON library out of the header.
struct TableReader::Source {
    std::string table;
    bool isNewer;
    json::array_t rows;
};

TableReader::TableReader(const TableRow& kind, std::string_view text, bool isNewer)
    : mSource(new Source{kind.TableName(), isNewer, {}}) {
    auto& [table, newer, rows] = *mSource;
    try {
        // Moves the array out of the parsed document, which is gone after this line.
        rows = std::move(json::parse(text).at("_Items").get_ref<json::array_t&>());
        // Table searches its rows by halves and needs them ascending. A file that is already in
        // order costs just the check.
        if (!std::is_sorted(rows.begin(), rows.end(), ComesBefore)) std::sort(rows.begin(), rows.end(), ComesBefore);
    } catch (const json::exception& failure) {
        throw std::runtime_error(fmt::format("{}: {}", table, failure.what()));
    }
}

// Has to stand here, where Source is complete, because the unique_ptr deletes it.
TableReader::~TableReader() = default;

size_t TableReader::Size() const { return mSource->rows.size(); }

// Uses up the cells of the row, so read each row once, in ascending order: the check for
// duplicates needs the next row's id still in place.
void TableReader::Read(size_t index, TableRow& row) {
    auto& [table, isNewer, rows] = *mSource;
    // A copy, since reading the id column takes the cell out of the row.
    const json id = IdOf(rows[index]);
    try {
        auto& cells = rows[index].get_ref<json::object_t&>();
        RowReader reader(cells);
        row.VisitColumns(reader);
        for (const auto& [column, cell] : cells) {
            if (cell.is_discarded()) continue;
            if (!isNewer) throw std::runtime_error(column + " is no column");
            LogUnknown(table, column);
        }
        // Sorting has put equal ids side by side, so comparing neighbours is enough.
        if (index + 1 < Size() && id == IdOf(rows[index + 1])) throw std::runtime_error("there are two of it");
    } catch (const std::exception& failure) {
        // Gives, for example: CfgAudio, row 404: _Path is 7, not a text.
        throw std::runtime_error(fmt::format("{}, row {}: {}", table, id.dump(), failure.what()));
    }
}

}  // namespace VX
