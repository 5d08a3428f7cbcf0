/*
 * Carries messages between the game and its server as frames with an 8-byte header. The socket's
 * thread puts events into a queue; Update takes them out on the main thread, and Dispatch finds
 * the handler by the message's id. What is sent is also entered in requests, where replies are
 * matched. Init starts a connection with a queue of its own, so events of an earlier one can't mix
 * with it.
 */
#include "net/NetManager.h"

#include <mutex>

#include "core/EventManager.h"
#include "data/events/ProgramEvents.h"
#include "engine/program/Log.h"
#include "net/NetConst.h"
#include "protocol/MessageText.h"
#include "protocol/ParseMessage.h"

namespace VX {
namespace {

using engine::Log, engine::Routine, engine::Seconds;

constexpr size_t kHeader = 8;  // the frame's length and the message's id, most significant byte first

void WriteNum(char* to, uint32_t value) {
    // 300 is written as the bytes 0, 0, 1, 44.
    for (int shift = 24; shift >= 0; shift -= 8) *to++ = char(value >> shift);
}

int Bytes2Int(std::string_view bytes, size_t offset) {
    uint32_t value = 0;
    // Without the cast to uint8_t a byte above 127 could be negative and overwrite the higher bits
    // with ones.
    for (size_t i = 0; i < 4; ++i) value = value << 8 | uint8_t(bytes[offset + i]);
    return int(value);
}

}  // namespace

// From the socket's thread to the main thread.
struct NetManager::Queue {
    std::mutex lock;
    std::vector<SocketEvent> events;
};

void NetManager::Init(engine::Callback<SocketState> onOutcome) {
    requests.Clear();
    mOnOutcome = std::move(onOutcome);
    mQueue = std::make_shared<Queue>();
    // The sink holds the queue and not the manager, so a socket that is still closing can write to
    // its old queue after the manager has dropped it.
    mSocket = Socket::make(NetConst::ServerUrl, [queue = mQueue](SocketEvent event) {
        const std::lock_guard held(queue->lock);
        queue->events.push_back(std::move(event));
    });
    if (mSocket) mSocket->Open();
}

void NetManager::CloseSocket() {
    mPingPong.Stop();
    mRestart.Stop();
    requests.Clear();
    mQueue = nullptr;
    if (mSocket) mSocket->Close();
}

void NetManager::Update() {
    while (const auto queue = mQueue) {  // a handler may close the socket and drop the rest
        std::vector<SocketEvent> events;
        {
            const std::lock_guard held(queue->lock);
            // The lock is held for the swap only. Handlers run without it, so they don't hold up
            // the socket's thread.
            events.swap(queue->events);
        }
        // Comes only when the queue is empty, so replies that are already here are handled before
        // GiveUpLost.
        if (events.empty()) return requests.GiveUpLost();
        for (auto& event : events) {
            if (mQueue != queue) break;
            engine::Guarded("message", [&] { Run(event); });
        }
    }
}

void NetManager::Run(SocketEvent& event) {
    switch (event.kind) {
        case SocketEvent::kData:
            return Dispatch(event.content);
        case SocketEvent::kClose:
            Log::Info("net is close: {}", event.content);
            mPingPong.Stop();
            if (!mRestart.Running()) mRestart = StartRoutine(RestartLater());
            return;
        case SocketEvent::kError:
            Log::Error("connection: {}", event.content);
            mFault = event.fault;
            break;
        case SocketEvent::kOpen:
            Log::Info("net is open");
            mPingPong.Stop();
            mPingPong = StartRoutine(StartPingPong());
    }
    // Only kOpen and kError get here. The callback is taken out before the call, so it hears one
    // outcome, and it may call Init, which sets the next.
    std::exchange(mOnOutcome, {})(GetNetState());
}

Routine NetManager::StartPingPong() {
    for (;;) {
        co_await Seconds(10);
        if (GetNetState() != SocketState::Open && GetNetState() != SocketState::Connecting) co_return;
        mSocket->SendText("");
    }
}

Routine NetManager::RestartLater() {
    co_await Seconds(3);
    // Cleared before the broadcast: a handler that calls CloseSocket would otherwise stop the very
    // routine it is called from.
    mRestart = {};
    EventManager::Broadcast(EventIds::Event_SDK_LogoutResult);
}

void NetManager::Dispatch(std::string_view frame) {
    // Exactly 8 bytes will do: the body is then empty, which is a valid message with default
    // values.
    if (frame.size() < kHeader) return Log::Error("message resolve failed");
    const int id = Bytes2Int(frame, 4);
    const auto handler = mHandlers.find(id);
    if (handler == mHandlers.end()) return Log::Info("注意：收到一条MsgId为{}的消息，但没有侦听解析处理", id);
    // Both pointers are copied for the call, so a handler may unregister its own message. Parse
    // reports the reply to requests under id - 1: 1002 settles 1001.
    handler->second.parse(id, frame.substr(kHeader), handler->second.handler);
}

bool NetManager::Read(int id, std::string_view body, google::protobuf::Message& message) {
    if (!ParseMessage(body, message)) {
        Log::Error("message {}-{} can't be read", id, MessageName(id));
        return false;
    }
    if (Log::On(Log::kInfo)) Log::Info("recv msgId: {0}-{1}, {2}", id, MessageName(id), MessageText(message));
    return true;
}

int NetManager::SendMSg(int id, const google::protobuf::Message& message, int scene) {
    if (Log::On(Log::kInfo)) Log::Info("send msgId: {0}-{1}, {2}", id, MessageName(id), MessageText(message));
    const std::string frame = Serialize(id, message);
    GetNetState() == SocketState::Open ? mSocket->SendBinary(frame)
                                       : Log::Warning("not sent, without a connection: {}", MessageName(id));
    // Entered even if there was no connection to send it on, together with its frame.
    return requests.Add(id, frame, scene);
}

std::string NetManager::Serialize(int id, const google::protobuf::Message& message) {
    std::string frame(kHeader, '\0');
    message.AppendToString(&frame);
    // The length counts the header too, so a body of 5 bytes gives 13. It is written last because
    // the size is known only then.
    WriteNum(frame.data(), uint32_t(frame.size()));
    WriteNum(frame.data() + 4, uint32_t(id));
    return frame;
}

int NetManager::IdOf(const std::string& messageName) {
    pb::COMMAND_ID id{};
    // Without the ending, rfind gives npos and the whole name is looked up. A name that the enum
    // lacks throws.
    const std::string name = messageName.substr(0, messageName.rfind("_MSG"));
    if (!pb::COMMAND_ID_Parse(name, &id)) throw std::logic_error("no command id for " + messageName);
    return id;
}

}  // namespace VX
