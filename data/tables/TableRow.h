#pragma once
#include <cstdint>
#include <string>
#include <string_view>

namespace VX {

// Goes over the columns of a row in their order, to fill or to print them.
class ColumnVisitor {
public:
    virtual void Column(const char* name, int32_t& value) = 0;
    virtual void Column(const char* name, int64_t& value) = 0;
    virtual void Column(const char* name, float& value) = 0;
    virtual void Column(const char* name, std::string& value) = 0;

protected:
    ~ColumnVisitor() = default;
};

class TableRow {
public:
    virtual const char* ClassName() const = 0;
    virtual void VisitColumns(ColumnVisitor& visitor) = 0;

    std::string TableName() const;               // the class name without "Item"
    std::string ToString() const;                // [CfgAudioItem]{id:404, type:1, path:fallback}
    void LogMissing(std::string_view id) const;  // once an id
    void LogMissing(int id) const { LogMissing(std::to_string(id)); }

protected:
    using string = std::string;
    using int64 = int64_t;
    ~TableRow() = default;
};

}  // namespace VX
