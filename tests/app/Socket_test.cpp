#include "net/Socket.h"

#include <gtest/gtest.h>

#include <future>
#include <thread>

#include "sandbox/Server.h"

namespace VX {
namespace {

TEST(Socket, ClosesWhileItStillSends) {
    sandbox::Server server;
    std::promise<void> open;
    const auto socket = Socket::make(server.GameAddress(), [&open](SocketEvent event) {
        if (event.kind == SocketEvent::kOpen) open.set_value();
    });
    socket->Open();
    open.get_future().wait();
    socket->SendBinary(std::string(1 << 19, 'x'));
    socket->Close();
    socket->Close();
    for (int wait = 0; socket->State() != SocketState::Closed && wait < 5000; ++wait)
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    EXPECT_EQ(socket->State(), SocketState::Closed);
}

}  // namespace
}  // namespace VX
