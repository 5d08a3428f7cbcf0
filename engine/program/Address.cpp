#include "engine/program/Address.h"

#include <regex>

#include "engine/program/Settings.h"

namespace engine {
namespace {

const char* OwnPort(const Address& address) { return address.IsSecure() ? "443" : "80"; }

}  // namespace

std::optional<Address> Address::Read(const std::string& url) {
    constexpr size_t kLongest = 2000;  // far longer ones exhaust the stack below
    if (url.size() > kLongest) return {};
    static const std::regex form(
        R"(([a-z]+)://(?:([A-Za-z0-9.-]+)|\[([0-9A-Fa-f:]+)\])(?::(\d{1,5}))?([/?][^\s#]*)?(#\S*)?)");
    std::smatch parts;
    if (!std::regex_match(url, parts, form)) return {};
    Address address{parts[1], parts[2].str() + parts[3].str(), parts[4], parts[5]};
    if (address.port.empty()) address.port = OwnPort(address);
    if (!address.path.starts_with('/')) address.path.insert(0, "/");
    return address;
}

std::string Address::Place() const { return host == "localhost" ? Settings::Get<std::string>(host) : host; }

std::string Address::Site() const {
    const std::string name = host.find(':') == host.npos ? host : '[' + host + ']';
    return port == OwnPort(*this) ? name : name + ':' + port;
}

}  // namespace engine
