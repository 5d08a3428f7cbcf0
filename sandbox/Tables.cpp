#include "sandbox/Tables.h"

#include "data/SplitInts.h"
#include "engine/Content.h"

namespace VX::sandbox {
namespace {

template <class Table>
void Load(Table& table, const std::string& name) {
    const auto& assets = engine::Content::BuiltIn();
    const auto* entry = assets.Find("Assets/Code_A/AddressableResources/Configs/" + name + ".asset");
    if (!entry) throw std::runtime_error("there is no table " + name);
    table = Table(engine::Content::Read(*entry->file));
}

}  // namespace

Tables::Tables() {
#define LOAD_TABLE(Name) Load(Name, #Name);
    EACH_LOADED_TABLE(LOAD_TABLE)
#undef LOAD_TABLE
}

int Tables::Param(int id) const {
    const auto values = Params(id);
    return values.empty() ? 0 : values[0];
}

std::vector<int> Tables::Params(int id) const {
    const auto* row = CfgGlobalParam.Get(id);
    return row ? SplitInts(row->param(), '|') : std::vector<int>();
}

}  // namespace VX::sandbox
