// The websocket client over TCP and TLS. One thread serves all sockets of the process.
#include <fmt/core.h>

#include <algorithm>
#include <atomic>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/ssl.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/websocket.hpp>
#include <deque>
#include <thread>

#include "engine/program/Address.h"
#include "engine/program/Log.h"
#include "engine/program/Wire.h"
#include "net/Socket.h"

namespace VX {
namespace {

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace websocket = beast::websocket;
using asio::ip::tcp;
using Error = beast::error_code;

constexpr auto kPingInterval = std::chrono::seconds(1), kTimeToConnect = std::chrono::seconds(10);
constexpr auto kTimeToClose = std::chrono::seconds(1);
// 16 << 20 is 16777216 bytes; ReasonOf shifts it back to say 16 MiB.
constexpr size_t kLargestMessage = 16 << 20;  // as for a bundle of tables, the largest that there is

class Thread {
public:
    static asio::io_context& Context() {
        static Thread thread;
        return thread.mContext;
    }

private:
    // The work guard keeps run from returning while no socket has anything to do. The members'
    // order matters: the thread uses the context, so it is made last.
    Thread() : mWork(asio::make_work_guard(mContext)), mThread([this] { mContext.run(); }) {}
    ~Thread() {
        mContext.stop();
        mThread.join();
    }
    const int mTls = OPENSSL_init_ssl(0, nullptr);  // ends after the thread, which holds some of it
    asio::io_context mContext;
    asio::executor_work_guard<asio::io_context::executor_type> mWork;
    std::thread mThread;
};

// Errors of the TLS library itself count as Untrusted. A truncated TLS stream has a category of
// its own, so it passes the first test and counts as Dropped, like the other ways in which a peer
// goes away. The rest, timeouts among them, is NoAnswer.
SocketFault FaultOf(Error error) {
    if (error.category() == asio::error::get_ssl_category()) return SocketFault::Untrusted;
    const Error dropped[] = {asio::error::eof, asio::error::connection_reset, asio::ssl::error::stream_truncated,
                             beast::http::error::end_of_stream, websocket::error::closed};
    return std::ranges::count(dropped, error) ? SocketFault::Dropped : SocketFault::NoAnswer;
}

std::string ReasonOf(Error error) {
    return error == websocket::error::message_too_big
               ? fmt::format("the server sent a message of more than {} MiB", kLargestMessage >> 20)
               : error.message();
}

// Everything but the state is touched on the sockets' thread only.
class BeastSocket final : public Socket, public std::enable_shared_from_this<BeastSocket> {
    // Brings a step from any thread to the sockets' thread. The shared pointer keeps the socket
    // alive until the step has run, and the lambda is mutable so that a step can move out what it
    // carries.
    template <class Step>
    void Post(Step step) {
        asio::post(Thread::Context(), [kept = shared_from_this(), step = std::move(step)]() mutable { step(*kept); });
    }

    // The next step of something that ends the socket when it fails.
    template <class Step>
    auto Then(Step step) {
        // The handler owns a share of the socket, so a pending operation can't outlive it. A
        // success that was already queued when the socket closed is dropped by the second test.
        // While it is Closing, steps still run.
        return [kept = shared_from_this(), step](Error error, auto&&... result) {
            if (error) return kept->Fail(error);
            if (kept->mState == SocketState::Closed) return;  // meanwhile
            step(*kept, std::forward<decltype(result)>(result)...);
        };
    }

public:
    BeastSocket(engine::Address address, Sink sink)
        : mAddress(std::move(address)),
          mSink(std::move(sink)),
          mResolver(Thread::Context()),
          mPing(Thread::Context()),
          mClosing(Thread::Context()),
          mStream(Thread::Context()) {}

    // Each step starts the next when it completes: resolve, connect, TLS if the scheme asks for
    // it, websocket handshake, then reading and pings. An error in any of them leads to Fail. This
    // can't be done in the constructor, since shared_from_this needs a shared pointer that already
    // owns the object.
    void Open() override {
        Post([](BeastSocket& self) {
            self.mResolver.async_resolve(self.mAddress.Place(), self.mAddress.port,
                                         self.Then([](BeastSocket& self, tcp::resolver::results_type found) {
                                             self.Wire().Connect(found,
                                                                 self.Then([](BeastSocket& self) { self.Secure(); }));
                                         }));
        });
    }

    void Close() override {
        if (mState == SocketState::Closed || mState == SocketState::Closing) return;
        mState = SocketState::Closing;
        Post([](BeastSocket& self) {
            // Replaced on the thread that calls it, so no event can be under way meanwhile. From
            // here on the owner hears nothing more, not even of the close.
            self.mSink = [](SocketEvent) {};
            self.mPing.cancel();
            // Without a finished handshake there is no websocket to say goodbye on, so the
            // connection is just cut.
            if (!self.mStream.is_open()) return self.End();
            const auto end = [kept = self.shared_from_this()](Error) { kept->End(); };
            // Whichever comes first, the server's answer or the timer, calls End. That cancels the
            // timer, whose handler may then call End again, so End must bear to be repeated.
            self.mClosing.expires_after(kTimeToClose);  // the server may not answer
            self.mClosing.async_wait(end);
            self.mStream.async_close(websocket::close_code::normal, end);
        });
    }

    void SendBinary(std::string bytes) override { Send({std::move(bytes), true}); }
    void SendText(std::string text) override { Send({std::move(text), false}); }
    SocketState State() const override { return mState; }

private:
    struct Outgoing {
        std::string content;
        bool binary;
    };

    void Secure() {
        if (!mAddress.IsSecure()) return Greet();
        Wire().Tcp().expires_after(kTimeToConnect);
        Wire().Secure(mAddress.host, Then([](BeastSocket& self) { self.Greet(); }));
    }

    void Greet() {
        // Lifts the deadline set for the TLS handshake, which would otherwise cut the connection
        // 10 s after it. From now on the websocket stream keeps its own timeouts. It takes
        // patience once, in seconds: 2.5 becomes 2500 ms, and a later change doesn't reach this
        // connection.
        Wire().Tcp().expires_never();
        // Pings within the patience keep a connection open that has nothing to say.
        mStream.set_option(websocket::stream_base::timeout{
            kTimeToConnect, std::chrono::milliseconds(int(patience * 1000)), /*keep_alive_pings=*/true});
        mStream.read_message_max(kLargestMessage);
        mStream.async_handshake(mAddress.Site(), mAddress.path, Then([](BeastSocket& self) {
                                    SocketState was = SocketState::Connecting;
                                    // Close may have set Closing from another thread meanwhile.
                                    // Then the exchange fails, and the socket doesn't return to
                                    // Open, tell the sink or begin to read. The state changes
                                    // before the event goes out, so whoever handles kOpen doesn't
                                    // find it still Connecting.
                                    if (!self.mState.compare_exchange_strong(was, SocketState::Open)) return;
                                    self.mSink({SocketEvent::kOpen, {}});
                                    self.Read();
                                    self.Ping();
                                }));
    }

    // One read is kept pending while the connection lasts, also because Beast answers pings and
    // notices a close only during a read. Text messages are read and dropped. The buffer must be
    // cleared, since the next message would be appended to the last.
    void Read() {
        mStream.async_read(mIncoming, Then([](BeastSocket& self, size_t) {
                               if (self.mStream.got_binary())
                                   self.mSink({SocketEvent::kData, beast::buffers_to_string(self.mIncoming.data())});
                               self.mIncoming.clear();
                               self.Read();
                           }));
    }

    void Ping() {
        mPing.expires_after(kPingInterval);
        // Not wrapped in Then: a cancelled timer reports an error, which must not count as a
        // failed connection. The next wait starts only after the ping is written, so two pings
        // don't overlap.
        mPing.async_wait([kept = shared_from_this()](Error error) {
            if (error || kept->mState != SocketState::Open) return;
            kept->mStream.async_ping({}, kept->Then([](BeastSocket& self) { self.Ping(); }));
        });
    }

    void Send(Outgoing message) {
        Post([message = std::move(message)](BeastSocket& self) mutable {
            self.mOutgoing.push_back(std::move(message));
            // Size 1 means that nothing is being written. Of two quick messages the first starts
            // the write, and the second waits until its handler pops the first. Beast allows only
            // one write at a time.
            if (self.mOutgoing.size() == 1) self.Write();
        });
    }

    void Write() {
        mStream.binary(mOutgoing.front().binary);
        // The buffer only points at the string, so the message stays in the queue until it is
        // written; a deque doesn't move its elements when others are added at the back. After a
        // failure it stays there, so later messages start no write.
        mStream.async_write(asio::buffer(mOutgoing.front().content), Then([](BeastSocket& self, size_t) {
                                self.mOutgoing.pop_front();
                                if (!self.mOutgoing.empty()) self.Write();
                            }));
    }

    void Fail(Error error) {
        // Reading, writing and pings can fail together; the exchange lets only the first report
        // it. After Close nothing is reported, as the owner wanted the end. A failure before the
        // handshake is done is kError, a later one kClose.
        const SocketState was = mState.exchange(SocketState::Closed);
        if (was == SocketState::Closed || was == SocketState::Closing) return;
        mPing.cancel();
        mSink({was == SocketState::Connecting ? SocketEvent::kError : SocketEvent::kClose, ReasonOf(error),
               FaultOf(error)});
    }

    void End() {
        mState = SocketState::Closed;
        mClosing.cancel();
        Wire().Close();
    }

    engine::Wire& Wire() { return mStream.next_layer(); }

    const engine::Address mAddress;
    Sink mSink;
    std::atomic<SocketState> mState = SocketState::Connecting;
    tcp::resolver mResolver;
    asio::steady_timer mPing, mClosing;
    websocket::stream<engine::Wire> mStream;
    beast::flat_buffer mIncoming;
    std::deque<Outgoing> mOutgoing;
};

// Gives null for an address that can't be read or isn't ws or wss, so callers must test the
// result. The socket does nothing before Open.
std::shared_ptr<Socket> MakeSocket(const std::string& url, Socket::Sink sink) {
    const auto address = engine::Address::Read(url);
    if (!address || (address->scheme != "ws" && address->scheme != "wss")) {
        engine::Log::Error("not a websocket address: {}", url);
        return nullptr;
    }
    return std::make_shared<BeastSocket>(*address, std::move(sink));
}

}  // namespace

Socket::Maker Socket::make = MakeSocket;

}  // namespace VX
