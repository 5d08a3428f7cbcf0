/*
 * Tells the users of one machine apart by the kernel's table of IPv4 TCP sockets, so that each
 * user's server finds a loopback address of its own and a connection's peer can be matched to its
 * user.
 */
#include "sandbox/Neighbours.h"

#include <arpa/inet.h>
#include <fmt/core.h>
#include <unistd.h>

#include <algorithm>
#include <fstream>
#include <optional>
#include <sstream>

namespace VX::sandbox {
namespace {

using boost::asio::ip::address_v4, boost::asio::ip::tcp;

// Whose program has this end of a connection, or listens there. None when nobody does.
std::optional<uid_t> OwnerOf(const tcp::endpoint& end, const tcp::endpoint& other = {}) {
    const auto written = [](const tcp::endpoint& each) {
        return fmt::format("{:08X}:{:04X}", htonl(each.address().to_v4().to_uint()), each.port());
    };
    const std::string ends = fmt::format(" {} {} ", written(end), written(other));
    std::ifstream connections("/proc/net/tcp");
    for (std::string line; std::getline(connections, line);) {
        const size_t place = line.find(ends);
        if (place == line.npos) continue;
        std::istringstream rest(line.substr(place + ends.size()));
        std::string state, queues, timer, repeats;
        uid_t owner;
        if (rest >> state >> queues >> timer >> repeats >> owner) return owner;
    }
    return {};
}

bool IsAnothers(std::optional<uid_t> owner) { return owner && *owner != getuid(); }

}  // namespace

std::string Neighbours::FindPlace(std::initializer_list<uint16_t> ports) {
    const address_v4 usual = address_v4::loopback(), own(0x7F800000 | (getuid() & 0x7FFFFF));
    const bool isElsewhere = std::ranges::any_of(
        ports, [&](uint16_t port) { return OwnerOf({own, port}) || IsAnothers(OwnerOf({usual, port})); });
    return (isElsewhere ? own : usual).to_string();
}

bool Neighbours::IsFromOne(const tcp::socket& connection) {
    boost::system::error_code gone;
    // The ends are swapped, since the peer's own row has its end first.
    return IsAnothers(OwnerOf(connection.remote_endpoint(gone), connection.local_endpoint(gone)));
}

}  // namespace VX::sandbox
