/*
 * Real requests go to servers on this machine and are judged by what arrives at either end. Get
 * turns frames by hand until an answer is done, and the plain servers are joined before the
 * question they received is read. The choice between several places is tested one layer lower, on
 * Wire with an io_context of its own.
 */
#include "engine/program/Http.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <optional>
#include <thread>

#include "engine/program/Wire.h"
#include "engine/scene/Frame.h"
#include "tests/OneAnswerServer.h"
#include "tests/SecureServer.h"

using namespace engine;

namespace {

using Server = OneAnswerServer;

// Frames run with no time passing, so only the real clock moves. The loop has no limit of its own:
// it relies on Http::Get being done by the given seconds, whether it succeeds or fails.
Pending<Http::Answer> Get(const std::string& address, double seconds = 10) {
    const auto answer = Http::Get(address, seconds);
    while (!answer.Done()) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        Frame::Run(0);
    }
    return answer;
}

TEST(HttpTest, DeliversStatusAndBody) {
    Server server("HTTP/1.1 404 Not Found\r\nContent-Length: 4\r\n\r\ngone");
    // The part after # stays with the client, and a 404 is still a success: the caller has to look
    // at the status.
    const auto answer = Get(server.Address() + "/list.json?a=b#part");
    server.Join();
    ASSERT_TRUE(answer.Succeeded()) << answer.Error();
    EXPECT_EQ(answer.Result().status, 404);
    EXPECT_EQ(answer.Result().body, "gone");
    EXPECT_TRUE(server.question.starts_with("GET /list.json?a=b HTTP/1.1\r\n")) << server.question;
}

TEST(HttpTest, FollowsWhatHasMoved) {
    Server server("HTTP/1.1 200 OK\r\nContent-Length: 4\r\n\r\nhere");
    Server before("HTTP/1.1 302 Found\r\nContent-Length: 0\r\nLocation: " + server.Address() + "/new\r\n\r\n");
    EXPECT_EQ(Get(before.Address() + "/old").Result().body, "here");
    before.Join(), server.Join();
    EXPECT_TRUE(server.question.starts_with("GET /new HTTP/1.1\r\n")) << server.question;
}

TEST(HttpTest, OfSeveralPlacesTheOneThatAnswersIsTaken) {
    using boost::asio::ip::tcp;
    boost::asio::io_context context;
    // Port 0 lets the system choose a free one. No connection can have it as its far end, so "any"
    // also stands for "not connected".
    const tcp::endpoint any(boost::asio::ip::address_v4::loopback(), 0), nobody(any.address(), 1);
    tcp::acceptor silent(context, any), server(context, any);
    // With the shortest queue, one waiting connection fills it, and later ones get neither an
    // acceptance nor a refusal.
    silent.listen(0);
    tcp::socket waiting(context);
    waiting.connect(silent.local_endpoint());  // nobody else gets in
    const auto taken = [&](std::vector<tcp::endpoint> places) {
        Wire wire(context);
        std::optional<Wire::Error> outcome;
        wire.Connect(Wire::Places::create(places.begin(), places.end(), "", ""),
                     [&](Wire::Error error) { outcome = error; });
        while (!outcome && context.run_one_for(std::chrono::seconds(9))) continue;
        return outcome && !*outcome ? wire.Tcp().socket().remote_endpoint() : any;
    };
    EXPECT_EQ(taken({silent.local_endpoint(), nobody, server.local_endpoint()}), server.local_endpoint());
    EXPECT_EQ(taken({nobody, nobody}), any);
    boost::asio::steady_timer slow(context, std::chrono::milliseconds(1500));
    slow.async_wait([&](Wire::Error) { silent.accept(); });
    EXPECT_EQ(taken({silent.local_endpoint(), nobody}), silent.local_endpoint()) << "after more than a moment";
}

TEST(HttpTest, FailsWithoutAWholeAnswerInTime) {
    // Nothing at all, then 4 bytes of the 9 announced.
    for (const char* answer : {"", "HTTP/1.1 200 OK\r\nContent-Length: 9\r\n\r\nhalf"}) {
        Server server(answer);
        EXPECT_FALSE(Get(server.Address(), 0.1).Succeeded());
        server.Join();
    }
    EXPECT_FALSE(Get("http://127.0.0.1:1").Succeeded());
    EXPECT_FALSE(Get("http://127.0.0.1/a\r\nHost: b").Succeeded());
    EXPECT_FALSE(Get("file:///etc/passwd").Succeeded());
}

TEST(HttpTest, TrustsOnlySignedCertificatesOfTheVeryHost) {
    const std::string file = testing::TempDir() + "vx-certificate-" + std::to_string(getpid());
    const SecureServer server(file, [](SecureServer::Stream& stream) {
        boost::system::error_code ended;
        std::string question;
        boost::asio::read_until(stream, boost::asio::dynamic_buffer(question), "\r\n\r\n", ended);
        boost::asio::write(stream, boost::asio::buffer(std::string("HTTP/1.1 200 OK\r\nContent-Length: 2\r\n\r\nok")),
                           ended);
    });
    const std::string port = server.Port();
    // Must come before SSL_CERT_FILE is set, while the certificate's signature is still unknown.
    EXPECT_FALSE(Get("https://localhost:" + port).Succeeded());
    setenv("SSL_CERT_FILE", file.c_str(), 1);
    const auto trusted = Get("https://localhost:" + port), otherName = Get("https://127.0.0.1:" + port);
    unsetenv("SSL_CERT_FILE");
    std::remove(file.c_str());
    EXPECT_EQ(trusted.Result().body, "ok") << trusted.Error();
    EXPECT_FALSE(otherName.Succeeded());
}

}  // namespace
