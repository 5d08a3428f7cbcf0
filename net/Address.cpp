/*
 * Splits a URL with one regular expression that must match the whole text, otherwise there is no
 * address. Without a port, wss and https get 443 and other schemes 80; a missing path becomes a
 * slash.
 */
#include "net/Address.h"

#include <regex>

namespace VX {

std::optional<Address> Address::Read(const std::string& url) {
    static const std::regex form(R"(([a-z]+)://([A-Za-z0-9.-]+|\[[0-9A-Fa-f:]+\])(?::(\d{1,5}))?(/\S*)?)");
    std::smatch parts;
    if (!std::regex_match(url, parts, form)) return {};
    const bool secure = parts[1] == "wss" || parts[1] == "https";
    return Address{parts[1], parts[2],
                   parts[3].matched ? parts[3].str()
                   : secure         ? "443"
                                    : "80",
                   parts[4].matched ? parts[4].str() : "/"};
}

}  // namespace VX
