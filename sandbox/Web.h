#pragma once
#include <string>

#include "sandbox/Game.h"

namespace VX::sandbox {

struct WebRequest {
    std::string method, path, body;
    std::string from;  // the asker's address
};
struct WebReply {
    int status = 200;
    std::string body;
};

// What the server answers over HTTP: the server list and remote content. The shop posts its paid orders to
// /paid, and whoever plays what shall happen to /command:
//     curl -d "award ATTACK" 127.0.0.1:9002/command
class Web {
public:
    Web(std::filesystem::path content, std::string gameAddress);
    WebReply Answer(Game& game, const WebRequest& request) const;

private:
    WebReply Post(Game& game, const WebRequest& request) const;
    std::string ServerList(const Game& game) const;
    WebReply Content(const std::string& name) const;

    std::filesystem::path mContent;
    std::string mGameAddress;
};

}  // namespace VX::sandbox
