#include "engine/program/Http.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <thread>

#include "engine/scene/Frame.h"
#include "tests/OneAnswerServer.h"
#include "tests/SecureServer.h"

using namespace engine;

namespace {

using Server = OneAnswerServer;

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
    const auto answer = Get(server.Address() + "/list.json?a=b#part");
    server.Join();
    ASSERT_TRUE(answer.Succeeded()) << answer.Error();
    EXPECT_EQ(answer.Result().status, 404);
    EXPECT_EQ(answer.Result().body, "gone");
    EXPECT_TRUE(server.question.starts_with("GET /list.json?a=b HTTP/1.1\r\n")) << server.question;
}

TEST(HttpTest, FailsWithoutAWholeAnswerInTime) {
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
    EXPECT_FALSE(Get("https://localhost:" + port).Succeeded());
    setenv("SSL_CERT_FILE", file.c_str(), 1);
    const auto trusted = Get("https://localhost:" + port), otherName = Get("https://127.0.0.1:" + port);
    unsetenv("SSL_CERT_FILE");
    std::remove(file.c_str());
    EXPECT_EQ(trusted.Result().body, "ok") << trusted.Error();
    EXPECT_FALSE(otherName.Succeeded());
}

}  // namespace
