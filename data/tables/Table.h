#pragma once
#include <algorithm>
#include <memory>
#include <span>
#include <string_view>
#include <type_traits>

#include "data/tables/TableReader.h"
#include "data/tables/TableRow.h"

namespace VX {

// A table of the game's configuration. Its rows never change.
template <class Item>
class Table {
public:
    using Id = std::conditional_t<std::is_convertible_v<decltype(Item().id()), int>, int, std::string_view>;

    Table() = default;
    explicit Table(std::string_view json, bool isNewer = false) {  // than the program, maybe
        TableReader reader(Item(), json, isNewer);
        const std::shared_ptr<Item[]> rows(new Item[reader.Size()]);
        for (size_t i = 0; i < reader.Size(); ++i) reader.Read(i, rows[i]);
        mItems = {rows.get(), reader.Size()};
        mStorage = rows;
    }

    std::span<const Item> items() const { return mItems; }  // by ascending id

    const Item* Get(Id id) const {  // null when there is none
        const auto rows = items();
        const auto row =
            std::lower_bound(rows.begin(), rows.end(), id, [](const Item& item, Id id) { return item.id() < id; });
        return row != rows.end() && row->id() == id ? &*row : nullptr;
    }

    // For a row that should exist: when it doesn't, an empty one, and the log says so once.
    const Item& Row(Id id) const {
        static const Item kEmpty;
        if (const Item* row = Get(id)) return *row;
        kEmpty.LogMissing(id);
        return kEmpty;
    }

    // For a level that may be newer than the table. The first level's row has the id `first`: the highest from there up
    // to `id`, and the log says once when that isn't it.
    const Item& RowUpTo(Id first, Id id) const {
        const auto rows = items();
        id = std::max(first, id);
        const auto after =
            std::upper_bound(rows.begin(), rows.end(), id, [](Id id, const Item& item) { return id < item.id(); });
        if (after == rows.begin() || std::prev(after)->id() < first) return Row(id);
        const Item& row = *std::prev(after);
        if (row.id() != id) row.LogMissing(id);
        return row;
    }

private:
    std::span<const Item> mItems;
    std::shared_ptr<const void> mStorage;  // the same type for all tables is quicker to compile
};

}  // namespace VX

// A table and its rows, from one list of columns:
//
//     TABLE(CfgAudio, (int, id), (int, type), (string, path))
//
// makes the class CfgAudio with rows of the class CfgAudioItem, which answer id(), type() and path()
// and are stored as _Id, _Type and _Path. The types are int, int64, float and string.
#define TABLE(Name, ...)                                                                            \
    class Name##Item final : public TableRow {                                                      \
        TABLE_EACH(TABLE_COLUMN, __VA_ARGS__)                                                       \
    public:                                                                                         \
        const char* ClassName() const override { return #Name "Item"; }                             \
        void VisitColumns(ColumnVisitor& visitor) override { TABLE_EACH(TABLE_VISIT, __VA_ARGS__) } \
    };                                                                                              \
    struct Name final : Table<Name##Item> {                                                         \
        using Table::Table;                                                                         \
    }

#define TABLE_VISIT(type, name) visitor.Column(#name, m_##name);
#define TABLE_COLUMN(type, name)                  \
public:                                           \
    const type& name() const { return m_##name; } \
                                                  \
private:                                          \
    type m_##name{};

// Hands each column to a macro. Macros don't recurse, but what they return is read again: 64 times
// here, which is the most columns that a table can have.
#define TABLE_EACH(macro, ...) TABLE_READ_64(TABLE_NEXT(macro, __VA_ARGS__))
#define TABLE_NEXT(macro, column, ...) macro column __VA_OPT__(TABLE_AGAIN TABLE_NOTHING(macro, __VA_ARGS__))
#define TABLE_AGAIN() TABLE_NEXT
#define TABLE_NOTHING ()
#define TABLE_READ_64(...) TABLE_READ_16(TABLE_READ_16(TABLE_READ_16(TABLE_READ_16(__VA_ARGS__))))
#define TABLE_READ_16(...) TABLE_READ_4(TABLE_READ_4(TABLE_READ_4(TABLE_READ_4(__VA_ARGS__))))
#define TABLE_READ_4(...) TABLE_READ_1(TABLE_READ_1(TABLE_READ_1(TABLE_READ_1(__VA_ARGS__))))
#define TABLE_READ_1(...) __VA_ARGS__
