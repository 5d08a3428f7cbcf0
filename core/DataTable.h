#pragma once
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "core/SingleData.h"

namespace VX {

// A table read from tab-separated text: a line of column names, then lines that begin with "note",
// "default" or "type" and tell of the columns, then the rows. A row's first cell is its key.
class DataTable {
public:
    static std::shared_ptr<const DataTable> Analysis(const std::string& stringData);  // throws where it is wrong

    const SingleData* Find(const std::string& key) const;
    FieldType GetFieldType(const std::string& column) const;           // String when it has none
    std::string GetArraySplitFormat(const std::string& column) const;  // each character separates

    std::string m_tableName;
    std::vector<std::string> TableKeys;  // the columns
    std::vector<std::string> TableIDs;   // the rows' keys as they stand in the text
    std::map<std::string, std::string> m_noteValue, m_defaultValue, m_ArraySplitFormat, m_tableEnumTypes;
    std::map<std::string, FieldType> m_tableTypes;
    std::map<std::string, DataFieldAssetType> m_fieldAssetTypes;

private:
    friend class DataTableReader;
    std::map<std::string, SingleData> mRows;
};

}  // namespace VX
