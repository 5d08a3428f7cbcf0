#pragma once
#include <boost/asio/ip/tcp.hpp>
#include <initializer_list>
#include <string>

namespace VX::sandbox {

// Other people on this computer. They may play at the same time, each on a server of their own.
class Neighbours {
public:
    // The address at which this user's server is or can be: 127.0.0.1 or, where somebody else has that, one that is
    // only this user's.
    static std::string FindPlace(std::initializer_list<uint16_t> ports);

    static bool IsFromOne(const boost::asio::ip::tcp::socket& connection);
};

}  // namespace VX::sandbox
