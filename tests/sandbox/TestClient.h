#pragma once
#include <gtest/gtest.h>

#include <memory>
#include <string>

#include "protocol/Protocol.h"

// What a failed test shows.
namespace com::vantorel::game::message::proto {
inline void PrintTo(RESULT_CODE code, std::ostream* output) { *output << RESULT_CODE_Name(code); }
}  // namespace com::vantorel::game::message::proto

// A client that knows the schema and nothing of the game: it asks, and waits for answers.
//     TestClient client(server.GameAddress());
//     const auto reply = client.Ask<pb::STC_SPIN_START_MSG>(spin);
class TestClient {
public:
    explicit TestClient(const std::string& address, const std::string& page = {});  // of a browser, that connects
    ~TestClient();

    void Send(const google::protobuf::Message& request);
    template <class Message>
    Message Receive() {  // the next of its kind; others before it are passed over. None within 5 s fails the test
        Message message;
        Receive(message);
        return message;
    }
    template <class Reply>
    Reply Ask(const google::protobuf::Message& request) {
        Reply reply;
        Ask(request, reply);
        return reply;
    }
    void Ask(const google::protobuf::Message& request, google::protobuf::Message& reply) {
        Send(request);
        Receive(reply);
    }
    VX::pb::STC_GET_PLAYER_INFOMATION_MSG LogIn();
    bool IsClosed();  // waits for it

private:
    void Receive(google::protobuf::Message& message);
    struct Socket;
    std::unique_ptr<Socket> mSocket;
};

// What the server answers over HTTP: its status and text. With a body it is a POST.
std::pair<int, std::string> AskWeb(const std::string& address, const std::string& path, const std::string& body = {},
                                   const std::string& page = {});
