#include "data/tables/TableBundle.h"

#include <nlohmann/json.hpp>
#include <stdexcept>

namespace VX {
namespace {

using nlohmann::json;

constexpr size_t kMostBytes = 32 << 20;
constexpr int kCellDepth = 4;  // in a row, of a list of rows, of a table, of the bundle

bool Allow(int depth, json::parse_event_t, json&) {
    if (depth > kCellDepth) throw std::runtime_error("the configuration bundle is nested too deep");
    return true;
}

}  // namespace

std::map<std::string, std::string> ReadTableBundle(std::string_view bundle) {
    if (bundle.size() > kMostBytes) throw std::runtime_error("the configuration bundle is too large");
    std::map<std::string, std::string> tables;
    const json content = json::parse(bundle, Allow);
    for (const auto& [name, table] : content.get_ref<const json::object_t&>()) tables[name] = table.dump();
    return tables;
}

}  // namespace VX
