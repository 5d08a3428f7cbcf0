#pragma once
#include <string>
#include <unordered_map>

#include "core/MonoSingleton.h"
#include "net/Requests.h"
#include "net/Socket.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"

namespace VX {

// The one connection to the game server. It turns messages into frames and back, and calls the handler
// of each message on the main thread. A lost connection leads to a restart 3 s later.
class NetManager : public MonoSingleton<NetManager> {
public:
    using MonoSingleton::MonoSingleton;

    void Init(engine::Callback<SocketState> onOutcome);  // connects to NetConst::ServerUrl
    void CloseSocket();                                  // without a restart; drops what still waits
    SocketState GetNetState() const { return mSocket ? mSocket->State() : SocketState::Closed; }
    bool isMayNetSend() const { return bool(mSocket); }
    SocketFault Fault() const { return mFault; }  // why it could not connect
    bool IsRestartPending() const { return mRestart.Running(); }

    // The id of a message is its name's without "_MSG". Returns the request's number in `requests`.
    template <class Message>
    int SendMSg(const Message& message) {
        return SendMSg(IdOf<Message>(), message, SceneOf(message));
    }
    int SendMSg(int id, const google::protobuf::Message& message, int scene = 0);

    template <class Message>
    static int IdOf() {
        static const int id = IdOf(Message::descriptor()->name());
        return id;
    }

    Requests requests;

    template <class Message>
    void Register(void (*handler)(const Record<Message>&)) {  // the first one of an id stays
        mHandlers.try_emplace(IdOf<Message>(), Handler{&Parse<Message>, reinterpret_cast<void (*)()>(handler)});
    }
    template <class Message>
    void Unregister() {
        mHandlers.erase(IdOf<Message>());
    }

    static std::string Serialize(int id, const google::protobuf::Message& message);

    void Update() override;
    int UpdateOrder() const override { return -100; }  // what came in is there before anybody's step
    void OnDestroy() override { CloseSocket(); }

private:
    struct Handler {
        void (*parse)(int id, std::string_view body, void (*handler)());
        void (*handler)();
    };
    struct Queue;

    static int IdOf(const std::string& messageName);
    template <class Message>
    static int SceneOf(const Message& message) {
        if constexpr (requires { message.sceneid(); }) return message.sceneid();
        return 0;
    }

    template <class Message>
    static void Parse(int id, std::string_view body, void (*handler)()) {
        const auto message = NewRecord<Message>();
        if (!Read(id, body, *message)) return;
        Requests& asked = Instance()->requests;
        asked.Arrived(id - 1, SceneOf(*message));
        reinterpret_cast<void (*)(const Record<Message>&)>(handler)(message);
        asked.TellAsker();
    }
    static bool Read(int id, std::string_view body, google::protobuf::Message& message);

    void Run(SocketEvent& event);
    void Dispatch(std::string_view frame);
    engine::Routine StartPingPong();
    engine::Routine RestartLater();

    std::shared_ptr<Socket> mSocket;
    std::shared_ptr<Queue> mQueue;  // of the current socket, which shares it
    engine::Callback<SocketState> mOnOutcome;
    std::unordered_map<int, Handler> mHandlers;
    engine::RoutineHandle mPingPong, mRestart;
    SocketFault mFault = SocketFault::NoAnswer;
};

}  // namespace VX
