#pragma once
#include <string>

#include "data/GameConfig.h"

namespace VX {

// Where the clients of one environment play.
struct ServerConfig {
    std::string serverUrl;       // the game server's websocket address
    std::string remoteUrl;       // read by nothing: remote content has its root in the build configuration
    std::string serverListUrl;   // with {0} for the platform
    bool useServerList = false;  // which then decides the address
};

class ClientNetConfig {
public:
    static ServerConfig GetServerConfig(ApkNetEnum netType);  // throws for one that doesn't exist
};

}  // namespace VX
