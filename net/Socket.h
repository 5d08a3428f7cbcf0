#pragma once
#include <functional>
#include <memory>
#include <string>

namespace VX {

enum class SocketState { None = -1, Connecting, Open, Closing, Closed };

// What kept a socket from opening, as far as the player should know.
enum class SocketFault { NoAnswer, Untrusted, Dropped };

// What happened to a socket, told from a thread of the socket's own.
struct SocketEvent {
    enum Kind { kOpen, kError, kClose, kData } kind;  // an error: it could not be opened
    std::string content;                              // why it did not open or was closed, or a binary message
    SocketFault fault = SocketFault::NoAnswer;
};

// A websocket client. It pings the server every second while it is open, and closes when nothing comes back.
class Socket {
public:
    using Sink = std::function<void(SocketEvent)>;
    // Doesn't open it yet. Null, with the reason in the log, for an address that can't be one.
    using Maker = std::function<std::shared_ptr<Socket>(const std::string& url, Sink sink)>;
    static Maker make;                   // tests put a socket in memory in its place
    static inline double patience = 15;  // seconds without a sign of the server, at most

    virtual ~Socket() = default;
    virtual void Open() = 0;  // its outcome is told later
    virtual void Close() = 0;
    virtual void SendBinary(std::string bytes) = 0;
    virtual void SendText(std::string text) = 0;
    virtual SocketState State() const = 0;
};

}  // namespace VX
