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
// What doesn't fit the columns is thrown, with table, row and column.
class TableReader {
public:
    TableReader(const TableRow& kind, std::string_view json);
    ~TableReader();

    size_t Size() const;
    void Read(size_t index, TableRow& row);

private:
    struct Source;
    std::unique_ptr<Source> mSource;
};

}  // namespace VX
