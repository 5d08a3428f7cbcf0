/*
 * Turns tab-separated text into a DataTable whose cells are strings, found by row key and column
 * name. Analysis makes the table and has a DataTableReader fill it: column names first, then the
 * special lines, then the rows. The reader keeps its stage, line, column and row in members as it
 * goes, so that the catch in Read can tell where parsing stopped. A failure leaves Analysis as an
 * exception, so the caller never gets a half-filled table.
 */
#include "core/DataTable.h"

#include <fmt/core.h>

#include <algorithm>
#include <stdexcept>

namespace VX {
namespace {

// Named turns a position in this list into the enum's value, so the order must stay that of
// FieldType: "Int" stands at index 2, which is FieldType::Int. The same holds for kAssetTypes and
// DataFieldAssetType.
constexpr const char* kFieldTypes[] = {"String",     "Bool",      "Int",          "Float",       "Vector2",
                                       "Vector3",    "Color",     "Enum",         "StringArray", "IntArray",
                                       "FloatArray", "BoolArray", "Vector2Array", "Vector3Array"};
constexpr const char* kAssetTypes[] = {"Data", "LocalizedLanguage", "Prefab", "TableKey", "Texture"};

template <class Enum, size_t N>
Enum Named(const char* const (&names)[N], const std::string& name) {
    const auto found = std::ranges::find(names, name);
    if (found == std::end(names)) throw std::invalid_argument("unknown type: " + name);
    return Enum(found - names);
}

// emplace leaves an existing entry alone and reports it, so a repeated key throws instead of
// overwriting.
template <class Map>
void AddNew(Map& map, const std::string& key, typename Map::mapped_type value) {
    if (!map.emplace(key, std::move(value)).second) throw std::invalid_argument("there already is a " + key);
}

std::vector<std::string> Lines(const std::string& text) {  // CR LF gives an empty one between the two
    // One line is there from the start, so lines[0] in Read exists even for empty text.
    std::vector<std::string> lines(1);
    for (char c : text) {
        if (c == '\r' || c == '\n') {
            lines.emplace_back();
        } else {
            lines.back() += c;
        }
    }
    return lines;
}

std::vector<std::string> Cells(const std::string& line) {  // a tab within quotes belongs to its cell
    std::vector<std::string> cells(1);
    bool quoted = false;
    for (char c : line) {
        // Each quote mark flips the state and is still added to the cell, so the marks stay in its
        // text.
        quoted ^= c == '"';
        if (c == '\t' && !quoted) {
            cells.emplace_back();
        } else {
            cells.back() += c;
        }
    }
    return cells;
}

std::pair<std::string, std::string> CutAt(const std::string& text, char where) {
    const size_t cut = text.find(where);
    return {text.substr(0, cut), cut == text.npos ? "" : text.substr(cut + 1)};
}

}  // namespace

// Reads a table and remembers where it is, to tell when it fails.
class DataTableReader {
public:
    explicit DataTableReader(DataTable& table) : mTable(table) {}

    void Read(const std::string& text) {
        const auto lines = Lines(text);
        try {
            mStage = "解析Key";
            for (auto& cell : Cells(lines[0]))
                if (!cell.empty()) mTable.TableKeys.push_back(cell);
            bool rows = false;
            for (mLine = 1; mLine < lines.size(); ++mLine) {
                if (lines[mLine].empty()) continue;
                mCells = Cells(lines[mLine]);
                // Once a line isn't special, rows stays true and ReadSpecial is no longer called.
                // A later row may therefore have "note" or "type" as its key.
                rows = rows || !ReadSpecial();
                if (rows) ReadRow();
            }
        } catch (const std::exception& cause) {
            // mLine also counts the empty entries that CR LF leaves, hence the half: the third
            // line of such a text has mLine 4 and is reported as 2, counting from 0.
            throw std::runtime_error(
                fmt::format("DataTable Analysis Error: 错误位置：{} 行:{} 列：{} key:->{}<- PropertyName：->{}<-\n{}",
                            mStage, mLine / 2, mColumn, mRow, mProperty, cause.what()));
        }
    }

private:
    bool ReadSpecial() {
        if (mCells[0] == "note") {
            mStage = "解析注释";
            mTable.m_noteValue = ByColumn();
        } else if (mCells[0] == "default") {
            mStage = "解析默认值";
            mTable.m_defaultValue = ByColumn();
        } else if (mCells[0] == "type") {
            mStage = "解析类型";
            mTable.m_tableTypes.clear();
            // Starts at 1 because cell 0 is the word "type" itself. ByColumn starts at 0, so there
            // the key column gets the word "note" or "default".
            for (mColumn = 1; mColumn < Known(); ++mColumn)
                if (!mCells[mColumn].empty()) ReadType(mTable.TableKeys[mColumn], mCells[mColumn]);
        } else {
            return false;
        }
        return true;
    }

    size_t Known() const { return std::min(mCells.size(), mTable.TableKeys.size()); }

    std::map<std::string, std::string> ByColumn() {
        std::map<std::string, std::string> values;
        for (mColumn = 0; mColumn < Known(); ++mColumn)
            if (!mCells[mColumn].empty()) AddNew(values, mTable.TableKeys[mColumn], mCells[mColumn]);
        return values;
    }

    // As in    IntArray[;]    Enum|Colours    String&Texture
    void ReadType(const std::string& column, const std::string& cell) {
        try {
            // Cut from the outside in: "IntArray[;]" has no & or |, then splits at [ into
            // "IntArray" and ";]", which loses its bracket and leaves ";". As & and | are cut
            // first, neither can be a separator.
            const auto [type, asset] = CutAt(cell, '&');
            const auto [kind, enumeration] = CutAt(type, '|');
            auto [name, separators] = CutAt(kind, '[');
            std::erase(separators, ']');
            if (!separators.empty()) AddNew(mTable.m_ArraySplitFormat, column, separators);
            AddNew(mTable.m_tableTypes, column, Named<FieldType>(kFieldTypes, name));
            if (!enumeration.empty()) AddNew(mTable.m_tableEnumTypes, column, enumeration);
            AddNew(mTable.m_fieldAssetTypes, column,
                   asset.empty() ? DataFieldAssetType::Data : Named<DataFieldAssetType>(kAssetTypes, asset));
        } catch (const std::exception& cause) {
            throw std::invalid_argument(fmt::format("AnalysisFieldType Exception: {}\n{}", cell, cause.what()));
        }
    }

    void ReadRow() {
        mStage = "解析正文";
        mRow = mCells[0];
        SingleData row;
        for (mColumn = 0; mColumn < mTable.TableKeys.size(); ++mColumn) {
            // A row needs a cell for each column, even if empty; cells beyond the last column are
            // ignored.
            if (mColumn == mCells.size()) throw std::out_of_range("the row has too few cells");
            const std::string& cell = mCells[mColumn];
            if (cell.empty()) continue;
            mProperty = mTable.TableKeys[mColumn];
            AddNew(row.cells, mProperty, cell);
        }
        // Empty cells weren't stored above, so this also catches a row whose first cell is empty.
        if (mTable.TableKeys.empty() || !row.cells.contains(mTable.TableKeys[0]))
            throw std::invalid_argument("Add SingleData fail! The dataTable dont have MainKey!");
        // Rows point back to their table, so they are good only while it lives at this address.
        row.data = &mTable;
        row.m_SingleDataKey = mRow;
        // Comes before TableIDs grows, so a duplicate key throws without being listed twice.
        AddNew(mTable.mRows, mRow, std::move(row));
        mTable.TableIDs.push_back(mRow);
    }

    DataTable& mTable;
    std::vector<std::string> mCells;
    const char* mStage = "";
    size_t mLine = 0, mColumn = 0;
    std::string mRow, mProperty;
};

std::shared_ptr<const DataTable> DataTable::Analysis(const std::string& stringData) {
    const auto table = std::make_shared<DataTable>();
    DataTableReader(*table).Read(stringData);
    return table;
}

const SingleData* DataTable::Find(const std::string& key) const {
    const auto found = mRows.find(key);
    return found == mRows.end() ? nullptr : &found->second;
}

FieldType DataTable::GetFieldType(const std::string& column) const {
    const auto found = m_tableTypes.find(column);
    return found == m_tableTypes.end() ? FieldType::String : found->second;
}

std::string DataTable::GetArraySplitFormat(const std::string& column) const {
    const auto found = m_ArraySplitFormat.find(column);
    return found == m_ArraySplitFormat.end() ? "" : found->second;
}

}  // namespace VX
