/*
 * Talks to a running server as a game client would, over a websocket that carries protobuf
 * messages. The constructor connects and shakes hands, Send puts a length and a command id before
 * the message, and Receive reads frames until the wanted type comes. LogIn strings these exchanges
 * together in the order a session needs. AskWeb stands apart and makes a single HTTP request on a
 * connection of its own.
 */
#include "tests/sandbox/TestClient.h"

#include <boost/asio.hpp>
#include <boost/beast.hpp>

#include "engine/program/Address.h"

namespace asio = boost::asio;
namespace beast = boost::beast;
using namespace VX;

namespace {

// The host must be a numeric address: make_address looks up no names and throws on one.
asio::ip::tcp::endpoint EndOf(const std::string& address) {
    const auto parts = engine::Address::Read(address);
    return {asio::ip::make_address(parts->host), uint16_t(std::stoi(parts->port))};
}

}  // namespace

struct TestClient::Socket {
    // Declared before the stream, which is built on it and must be destroyed first.
    asio::io_context context;
    beast::websocket::stream<beast::tcp_stream> stream{context};
    beast::flat_buffer buffer;
    bool closed = false;

    // The next message, empty when the connection is closed or nothing comes.
    std::string Read() {
        buffer.clear();
        beast::error_code outcome = asio::error::would_block;
        // The limit of a tcp_stream holds for asynchronous calls only, hence async_read although
        // the test simply waits.
        beast::get_lowest_layer(stream).expires_after(std::chrono::seconds(5));
        stream.async_read(buffer, [&](beast::error_code error, size_t) { outcome = error; });
        // A context that has run out of work stays stopped. Without this the second run would
        // return at once, with outcome still would_block.
        context.restart();
        context.run();
        closed = outcome && outcome != beast::error::timeout;
        return outcome ? "" : beast::buffers_to_string(buffer.data());
    }
};

TestClient::TestClient(const std::string& address, const std::string& page) : mSocket(std::make_unique<Socket>()) {
    beast::get_lowest_layer(mSocket->stream).connect(EndOf(address));
    if (!page.empty())
        mSocket->stream.set_option(beast::websocket::stream_base::decorator(
            [&page](beast::websocket::request_type& request) { request.set(beast::http::field::origin, page); }));
    mSocket->stream.handshake("127.0.0.1", engine::Address::Read(address)->path);
    mSocket->stream.binary(true);
}

// Defined here because unique_ptr can delete Socket only where the type is complete.
TestClient::~TestClient() = default;

void TestClient::Send(const google::protobuf::Message& request) {
    const std::string name = request.GetDescriptor()->name(), body = request.SerializeAsString();
    pb::COMMAND_ID id{};
    ASSERT_TRUE(pb::COMMAND_ID_Parse(name.substr(0, name.size() - 4), &id)) << name;
    std::string frame;
    // Both numbers go out highest byte first, and the length counts the 8 bytes of the header: a
    // body of 5 gives 0 0 0 13.
    for (const uint32_t number : {uint32_t(body.size() + 8), uint32_t(id)})
        for (int shift = 24; shift >= 0; shift -= 8) frame += char(number >> shift);
    mSocket->stream.write(asio::buffer(frame + body));
}

void TestClient::Receive(google::protobuf::Message& message) {
    const std::string name = message.GetDescriptor()->name();
    for (;;) {
        const std::string frame = mSocket->Read();
        ASSERT_GE(frame.size(), 8u) << "no " << name;
        uint32_t length = 0, id = 0;
        // Without the cast to uint8_t, a byte from 0x80 up could be sign-extended and overwrite
        // the higher bits.
        for (size_t i = 0; i < 4; ++i) length = length << 8 | uint8_t(frame[i]), id = id << 8 | uint8_t(frame[i + 4]);
        EXPECT_EQ(length, frame.size());
        if (pb::COMMAND_ID_Name(pb::COMMAND_ID(id)) + "_MSG" != name) continue;
        ASSERT_TRUE(message.ParseFromString(frame.substr(8)));
        return;
    }
}

pb::STC_GET_PLAYER_INFOMATION_MSG TestClient::LogIn() {
    const auto login = Ask<pb::STC_LOGIN_MSG>(pb::CTS_LOGIN_MSG());
    EXPECT_EQ(login.errorcode(), pb::SUCCESS);
    std::string session = login.sessionid();
    // Player id 0 means there is no player yet; the session then comes from creating one.
    if (!login.playerid()) {
        pb::CTS_LOGIN_CREATE_PLAYER_MSG create;
        create.set_userid(login.userid());
        create.set_playername("Ann");
        session = Ask<pb::STC_LOGIN_CREATE_PLAYER_MSG>(create).sessionid();
    }
    pb::CTS_GATE_LOGIN_MSG gate;
    gate.set_sessionid(session);
    EXPECT_EQ(Ask<pb::STC_GATE_LOGIN_MSG>(gate).errorcode(), pb::SUCCESS);
    return Ask<pb::STC_GET_PLAYER_INFOMATION_MSG>(pb::CTS_GET_PLAYER_INFOMATION_MSG());
}

// Reads past waiting messages first. On a quiet open connection the answer takes five seconds.
bool TestClient::IsClosed() {
    while (!mSocket->Read().empty()) {
    }
    return mSocket->closed;
}

std::pair<int, std::string> AskWeb(const std::string& address, const std::string& path, const std::string& body,
                                   const std::string& page) {
    namespace http = beast::http;
    asio::io_context context;
    beast::tcp_stream stream(context);
    stream.connect(EndOf(address));
    http::request<http::string_body> request(body.empty() ? http::verb::get : http::verb::post, path, 11, body);
    if (!page.empty()) request.set(http::field::origin, page);
    request.prepare_payload();
    http::write(stream, request);
    beast::flat_buffer buffer;
    http::response<http::string_body> reply;
    http::read(stream, buffer, reply);
    return {int(reply.result_int()), reply.body()};
}
