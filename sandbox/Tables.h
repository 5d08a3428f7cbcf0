#pragma once
#include "data/GlobalParam.h"
#include "data/tables/LoadedTables.h"
#include "data/tables/Tables.h"

namespace VX::sandbox {

// The tables by which the game is played. They are the server's own: the client's may be loading anew.
struct Tables {
    Tables();

#define TABLE_FIELD(Name) VX::Name Name;
    EACH_LOADED_TABLE(TABLE_FIELD)
#undef TABLE_FIELD

    std::string clientVersion;  // of the client that they came with

    int Param(int id) const;  // of CfgGlobalParam
    std::vector<int> Params(int id) const;
};

// What a building or a mine does at this level, or at the highest that there still is. Null: there is none.
template <class Table>
auto* AtLevel(const Table& table, int id, int level) {
    while (level > 1 && !table.Get(id * 10000 + level)) --level;
    return table.Get(id * 10000 + level);
}

}  // namespace VX::sandbox
