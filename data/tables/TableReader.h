#pragma once
#include <cstddef>
#include <memory>
#include <string_view>

namespace VX {

class TableRow;

// The rows of a table's asset, sorted by id:
//
//     {"_Items": [
//     {"_Id": 404, "_Type": 1, "_Path": "fallback"},
//     ...
//     ]}
//
// What doesn't fit the columns is thrown, with table, row and column. A table that may be newer than the program can
// have more columns: the log names them, and they are left out.
class TableReader {
public:
    TableReader(const TableRow& kind, std::string_view json, bool isNewer);
    ~TableReader();

    size_t Size() const;
    void Read(size_t index, TableRow& row);

private:
    struct Source;
    std::unique_ptr<Source> mSource;
};

}  // namespace VX
