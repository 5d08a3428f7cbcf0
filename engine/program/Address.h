#pragma once
#include <optional>
#include <string>

namespace engine {

// A server's address, taken apart: scheme://host:port/path. The port is the scheme's own when none is given.
struct Address {
    std::string scheme, host, port, path;  // the path with what is asked of it
    bool IsSecure() const { return scheme == "wss" || scheme == "https"; }
    // Where the host is looked for. Each person on a computer may have a "localhost", as the setting of that name says.
    std::string Place() const;
    std::string Site() const;  // host:port as it is written, without the scheme's own port
    static std::optional<Address> Read(const std::string& url);
};

}  // namespace engine
