/*
 * Turns the published JSON text into a ServerlistObject.
 */
#include "data/ServerlistObject.h"

#include <nlohmann/json.hpp>

#include "engine/program/Json.h"

namespace VX {

// A member that the text lacks keeps its default, so serverState stays 0.
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(ServerlistObject, version, serverState, notice, serverUrl, serverPreUrl,
                                                newPackagePath, resUrl, ips)

ServerlistObject ServerlistObject::Parse(const std::string& text) {
    engine::CheckJson(text);
    // Merging into an empty object makes null members count as missing ones.
    auto list = nlohmann::json::object();
    list.merge_patch(nlohmann::json::parse(text));  // leaves out what is null
    return list.get<ServerlistObject>();
}

}  // namespace VX
