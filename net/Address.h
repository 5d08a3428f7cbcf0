#pragma once
#include <optional>
#include <string>

namespace VX {

// A server's address, taken apart: scheme://host:port/path. The port is the scheme's own when none is given.
struct Address {
    std::string scheme, host, port, path;
    static std::optional<Address> Read(const std::string& url);
};

}  // namespace VX
