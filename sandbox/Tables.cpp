/*
 * Fills each table of EACH_LOADED_TABLE from the built-in configuration file of the same name, and
 * takes the client's version from GameConfig.json. A missing file throws, so there is no Tables
 * object with a gap in it. Params then splits the text of a CfgGlobalParam row into its numbers.
 */
#include "sandbox/Tables.h"

#include <nlohmann/json.hpp>

#include "data/SplitInts.h"
#include "engine/assets/Content.h"

namespace VX::sandbox {
namespace {

std::string Read(const std::string& file) {
    const auto* entry = engine::Content::BuiltIn().Find("Assets/Code_A/AddressableResources/Configs/" + file);
    if (!entry) throw std::runtime_error("there is no " + file);
    return engine::Content::Read(*entry->file);
}

template <class Table>
void Load(Table& table, const std::string& name) {
    table = Table(Read(name + ".asset"));
}

}  // namespace

Tables::Tables() : clientVersion(nlohmann::json::parse(Read("GameConfig.json")).at("Version")) {
#define LOAD_TABLE(Name) Load(Name, #Name);
    EACH_LOADED_TABLE(LOAD_TABLE)
#undef LOAD_TABLE
}

// An unknown id and a row without numbers both give 0.
int Tables::Param(int id) const {
    const auto values = Params(id);
    return values.empty() ? 0 : values[0];
}

std::vector<int> Tables::Params(int id) const {
    const auto* row = CfgGlobalParam.Get(id);
    return row ? SplitInts(row->param(), '|') : std::vector<int>();
}

}  // namespace VX::sandbox
