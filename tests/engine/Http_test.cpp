#include "engine/Http.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <boost/asio.hpp>
#include <boost/asio/ssl.hpp>
#include <thread>

#include "engine/Frame.h"
#include "tests/OneAnswerServer.h"

using namespace engine;

namespace {

using boost::asio::ip::tcp;
using Server = OneAnswerServer;

// A server for "localhost" whose certificate nobody has signed, answering as often as asked.
class SecureServer {
public:
    explicit SecureServer(const std::string& certificateFile) {
        EVP_PKEY* key = EVP_EC_gen("P-256");
        X509* certificate = X509_new();
        X509_gmtime_adj(X509_getm_notBefore(certificate), 0);
        X509_gmtime_adj(X509_getm_notAfter(certificate), 3600);
        X509_NAME* name = X509_get_subject_name(certificate);
        X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, reinterpret_cast<const uint8_t*>("localhost"), -1, -1, 0);
        X509_set_issuer_name(certificate, name);
        X509_set_pubkey(certificate, key);
        X509_sign(certificate, key, EVP_sha256());
        SSL_CTX_use_certificate(mTls.native_handle(), certificate);
        SSL_CTX_use_PrivateKey(mTls.native_handle(), key);
        FILE* file = std::fopen(certificateFile.c_str(), "w");
        PEM_write_X509(file, certificate);
        std::fclose(file);
        X509_free(certificate);
        EVP_PKEY_free(key);
    }
    ~SecureServer() {
        mThread.request_stop();
        tcp::socket(mContext).connect(mAcceptor.local_endpoint());
    }
    std::string Port() const { return std::to_string(mAcceptor.local_endpoint().port()); }

private:
    void Answer() {
        boost::asio::ssl::stream<tcp::socket> stream(mAcceptor.accept(), mTls);
        boost::system::error_code ended;
        std::string question;
        if (stream.handshake(stream.server, ended)) return;
        boost::asio::read_until(stream, boost::asio::dynamic_buffer(question), "\r\n\r\n", ended);
        boost::asio::write(stream, boost::asio::buffer(std::string("HTTP/1.1 200 OK\r\nContent-Length: 2\r\n\r\nok")),
                           ended);
    }

    boost::asio::io_context mContext;
    boost::asio::ssl::context mTls{boost::asio::ssl::context::tls_server};
    tcp::acceptor mAcceptor{mContext, {boost::asio::ip::address_v4::loopback(), 0}};
    std::jthread mThread{[this](std::stop_token stop) {
        while (!stop.stop_requested()) Answer();
    }};
};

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
    SecureServer server(file);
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
