#pragma once
#include <map>
#include <string>
#include <vector>

namespace VX {

// What the servers publish for every client to read before it logs in.
struct ServerlistObject {
    std::string version;                        // of the client: major.minor.patch
    int serverState = 0;                        // 0: open
    std::map<std::string, std::string> notice;  // why they aren't, by language
    std::string serverUrl;
    std::string serverPreUrl;    // for clients newer than the version
    std::string newPackagePath;  // where older clients get a newer one
    std::string resUrl;
    std::vector<std::string> ips;  // who may play all the same

    static ServerlistObject Parse(const std::string& text);  // throws when it makes no sense
};

}  // namespace VX
