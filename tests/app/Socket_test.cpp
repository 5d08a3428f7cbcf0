/*
 * Opens real connections to servers on this machine and checks that a socket gets closed in
 * awkward moments and which certificates it accepts. Events come on another thread, so Connection
 * turns the first one into a future on which the test can wait.
 */
#include "net/Socket.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <boost/beast.hpp>
#include <boost/beast/websocket/ssl.hpp>
#include <future>

#include "sandbox/Server.h"
#include "tests/SecureServer.h"

namespace VX {
namespace {

struct Connection {
    explicit Connection(const std::string& address) {
        // Shared because a promise can't be copied while the sink may be, and because the sink may
        // outlive the connection.
        const auto told = std::make_shared<std::promise<SocketEvent::Kind>>();
        outcome = told->get_future();
        socket = Socket::make(address, [told, opening = true](const SocketEvent& event) mutable {
            // A promise takes one value and throws at a second, so later events are ignored.
            if (std::exchange(opening, false)) told->set_value(event.kind);
        });
        socket->Open();
    }
    ~Connection() { socket->Close(); }
    bool IsClosedSoon() const {
        // Looks once a millisecond, up to 5000 times, so it gives up after some five seconds.
        for (int wait = 0; socket->State() != SocketState::Closed && wait < 5000; ++wait)
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        return socket->State() == SocketState::Closed;
    }
    std::shared_ptr<Socket> socket;
    std::future<SocketEvent::Kind> outcome;
};

TEST(Socket, ClosesWhileItStillSends) {
    const sandbox::Server server;
    Connection connection(server.GameAddress());
    connection.outcome.wait();
    // Half a megabyte, 524288 bytes, so that sending is likely still under way when Close is
    // called. The second Close must do no harm.
    connection.socket->SendBinary(std::string(1 << 19, 'x'));
    connection.socket->Close();
    connection.socket->Close();
    EXPECT_TRUE(connection.IsClosedSoon());
}

TEST(Socket, StaysClosedWhenItHadHardlyBegunToOpen) {
    const sandbox::Server server;
    const Connection early(server.GameAddress());
    early.socket->Close();
    Connection(server.GameAddress()).outcome.wait();  // the other one would be open by now
    EXPECT_TRUE(early.IsClosedSoon());
}

TEST(Socket, ClosesWhenNothingComesFromTheServerAnyMore) {
    // Shortened before the connection is made, from its usual value to one second.
    const double before = std::exchange(Socket::patience, 1);
    sandbox::Server server;
    const Connection connection(server.GameAddress());
    connection.outcome.wait();
    // More than twice the patience: a server that is merely quiet must not be taken for a dead
    // one.
    std::this_thread::sleep_for(std::chrono::milliseconds(2500));
    EXPECT_EQ(connection.socket->State(), SocketState::Open) << "nobody had anything to say";
    // Waiting inside Do keeps the server busy, so it can't answer and the socket has to give up by
    // itself.
    server.Do([&](const auto&) { EXPECT_TRUE(connection.IsClosedSoon()); });  // and nothing else
    Socket::patience = before;
}

TEST(Socket, TrustsOnlySignedCertificatesOfTheVeryHost) {
    const auto serve = [](SecureServer::Stream& stream) {
        boost::beast::websocket::stream<SecureServer::Stream&> socket(stream);
        boost::beast::flat_buffer message;
        boost::system::error_code ended;
        socket.accept(ended);
        if (!ended) socket.read(message, ended);  // the client's farewell
    };
    const std::string file = testing::TempDir() + "vx-trusted-" + std::to_string(getpid());
    // Both write the same file, so the one declared last wins. Swapping the names would turn the
    // expectations round.
    const SecureServer stranger(file, serve), trusted(file, serve);  // whose certificate is the one in the file
    setenv("SSL_CERT_FILE", file.c_str(), 1);
    EXPECT_EQ(Connection("wss://localhost:" + trusted.Port()).outcome.get(), SocketEvent::kOpen);
    // The right certificate, but it names "localhost" and not this address.
    EXPECT_EQ(Connection("wss://127.0.0.1:" + trusted.Port()).outcome.get(), SocketEvent::kError);
    // The right name, but a different key from the one in the file.
    EXPECT_EQ(Connection("wss://localhost:" + stranger.Port()).outcome.get(), SocketEvent::kError);
    unsetenv("SSL_CERT_FILE");
    std::remove(file.c_str());
}

}  // namespace
}  // namespace VX
