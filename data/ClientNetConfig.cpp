/*
 * Looks up an environment's addresses in the build settings by its number written as text:
 * VX_WWW_ReleaseEnv is found under "4".
 */
#include "data/ClientNetConfig.h"

#include <nlohmann/json.hpp>
#include <stdexcept>

#include "engine/program/Settings.h"

namespace VX {

// This macro gives no defaults: an environment lacking one of these keys throws.
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE(ServerConfig, serverUrl, remoteUrl, serverListUrl, useServerList)

ServerConfig ClientNetConfig::GetServerConfig(ApkNetEnum netType) {
    const auto environments = engine::Settings::Get<engine::Layout>("environments");
    const auto environment = environments.find(std::to_string(netType));
    if (environment == environments.end()) throw std::runtime_error("没有对应的服务器配置，请检查！！！");
    return environment->get<ServerConfig>();
}

}  // namespace VX
