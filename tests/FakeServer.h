#pragma once
#include <deque>

#include "net/NetConst.h"
#include "net/NetManager.h"
#include "tests/UiWorld.h"

// The server's end of a connection in memory: tests read what the client sent, and answer.
class FakeServer : public UiWorld {
protected:
    FakeServer() {
        VX::Socket::make = [this](const std::string&, VX::Socket::Sink sink) {
            return mSocket = std::make_shared<MemorySocket>(std::move(sink));
        };
        VX::NetConst::ServerUrl = "ws://test";
    }
    ~FakeServer() override {
        VX::NetManager::Instance()->CloseSocket();
        VX::Socket::make = mMakeSocket;
    }

    static VX::NetManager& Net() { return *VX::NetManager::Instance(); }

    // Connects, and forgets what was sent until then.
    void Connect() {
        Net().Init({});
        Tell(VX::SocketEvent::kOpen);
        Run(0.02);
    }
    void Tell(VX::SocketEvent::Kind kind, std::string content = {}) {
        if (kind == VX::SocketEvent::kOpen) mSocket->state = VX::SocketState::Open;
        if (kind == VX::SocketEvent::kClose || kind == VX::SocketEvent::kError)
            mSocket->state = VX::SocketState::Closed;
        mSocket->sink({kind, std::move(content)});
    }
    template <class Message>
    void Reply(const Message& message) {  // arrives with the next frame
        const std::string name = Message::descriptor()->name();
        VX::pb::COMMAND_ID id{};
        ASSERT_TRUE(VX::pb::COMMAND_ID_Parse(name.substr(0, name.rfind("_MSG")), &id));
        Tell(VX::SocketEvent::kData, VX::NetManager::Serialize(id, message));
        Run(0.02);
    }

    // The oldest message not yet taken, when it is of this kind; an empty one fails the test.
    template <class Message>
    Message Sent() {
        Message message;
        const std::string name = SentName();
        EXPECT_EQ(name + "_MSG", Message::descriptor()->name());
        if (!mSocket->sent.empty()) message.ParseFromString(mSocket->sent.front().substr(8));
        if (!mSocket->sent.empty()) mSocket->sent.pop_front();
        return message;
    }
    // The names of all that was sent since, for tables of requests.
    std::string SentNames() {
        std::string names;
        for (; !mSocket->sent.empty(); mSocket->sent.pop_front()) names += SentName() + " ";
        return names;
    }

    struct MemorySocket : VX::Socket {
        explicit MemorySocket(Sink sink) : sink(std::move(sink)) {}
        Sink sink;
        std::deque<std::string> sent;
        int texts = 0;
        VX::SocketState state = VX::SocketState::Connecting;
        void Open() override {}
        void Close() override { state = VX::SocketState::Closed; }
        void SendBinary(std::string bytes) override { sent.push_back(std::move(bytes)); }
        void SendText(std::string) override { ++texts; }
        VX::SocketState State() const override { return state; }
    };
    std::shared_ptr<MemorySocket> mSocket;
    const VX::Socket::Maker mMakeSocket = VX::Socket::make;

    std::string SentName() const {
        if (mSocket->sent.empty()) return "nothing";
        int id = 0;
        for (int i = 4; i < 8; ++i) id = id << 8 | uint8_t(mSocket->sent.front()[size_t(i)]);
        return VX::pb::COMMAND_ID_Name(VX::pb::COMMAND_ID(id));
    }
};
