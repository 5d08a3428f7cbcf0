/*
 * Splits a configuration bundle into its tables and turns each back into text, which can then be
 * parsed on its own.
 */
#include "data/tables/TableBundle.h"

#include <nlohmann/json.hpp>

#include "engine/program/Json.h"

namespace VX {

std::map<std::string, std::string> ReadTableBundle(std::string_view bundle) {
    engine::CheckJson(bundle);
    std::map<std::string, std::string> tables;
    const auto content = nlohmann::json::parse(bundle);
    // Throws when the outermost value is no object.
    for (const auto& [name, table] : content.get_ref<const nlohmann::json::object_t&>()) tables[name] = table.dump();
    return tables;
}

}  // namespace VX
