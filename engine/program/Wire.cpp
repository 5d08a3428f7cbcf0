/*
 * Opens a connection and carries bytes over it, plain or encrypted. Connect lets a Race try the
 * addresses and puts the winning socket into the TCP stream; Secure then lays TLS over that same
 * stream, and from there on Read, Write and TearDown go through it. So Connect must have succeeded
 * before Secure, and the handshake before any traffic. Outcomes come through the callbacks while
 * the io_context runs.
 */
#include "engine/program/Wire.h"

#include <boost/asio/ssl.hpp>
#include <boost/beast/ssl.hpp>
#include <boost/beast/websocket/ssl.hpp>
#include <boost/beast/websocket/teardown.hpp>
#include <list>
#include <optional>

namespace engine {

namespace asio = boost::asio;
namespace beast = boost::beast;

namespace {

using Socket = asio::ip::tcp::socket;

// Each place is tried a moment after the one before, and beside it: one may never answer, as by a broken IPv6, and on a
// slow line the right one takes longer than a moment.
class Race : public std::enable_shared_from_this<Race> {
public:
    Race(Socket& winner, const Wire::Places& places, Wire::Done done)
        : mWinner(winner),
          mPlaces(places),
          mNext(mPlaces.begin()),
          mDone(std::move(done)),
          mTimer(winner.get_executor()) {}

    // Starts the next place and sets the timer; one must be left. With three silent places the
    // tries start at 0, 1 and 2 seconds, and the race ends at 12.
    void Next() {
        constexpr std::chrono::seconds kMoment(1), kPatience(10);
        // A list, so that the references held by the handlers stay valid as sockets are added.
        Socket& socket = mSockets.emplace_back(mTimer.get_executor());
        socket.async_connect((mNext++)->endpoint(),
                             [self = shared_from_this(), &socket](Error error) { self->Hear(socket, error); });
        mTimer.expires_after(mNext == mPlaces.end() ? kPatience : kMoment);
        mTimer.async_wait([self = shared_from_this()](Error) { self->GoOn(); });
    }

private:
    using Error = Wire::Error;

    void Hear(Socket& socket, Error error) {
        // After End the sockets are gone, so `socket` must not be touched then.
        if (!mDone) return;
        if (!error) {
            mWinner = std::move(socket);
            End(error);
        } else if (++mFailed; mNext != mPlaces.end()) {
            // A refused place doesn't use up its moment: the next one starts at once.
            Next();
        } else if (mFailed == mSockets.size()) {
            End(error);
        }
    }
    void GoOn() {
        // Setting the timer anew also wakes the earlier wait. Its expiry then lies in the future,
        // which shows that this call is not the real end of the moment.
        if (!mDone || mTimer.expiry() > std::chrono::steady_clock::now()) return;
        if (mNext != mPlaces.end()) return Next();
        End(asio::error::timed_out);
    }
    void End(Error error) {
        mTimer.cancel();
        // Closes the losers; a winner has been moved out before.
        mSockets.clear();
        // Emptied before the call, so late handlers find the race over and the outcome is told
        // once.
        std::exchange(mDone, nullptr)(error);
    }

    Socket& mWinner;
    // Declared before mNext, which points into it.
    const Wire::Places mPlaces;
    Wire::Places::const_iterator mNext;
    Wire::Done mDone;
    asio::steady_timer mTimer;
    std::list<Socket> mSockets;
    size_t mFailed = 0;
};

}  // namespace

struct Wire::Streams {
    explicit Streams(asio::io_context& context) : tcp(context) {}
    beast::tcp_stream tcp;
    std::optional<asio::ssl::context> trusted;  // only where it is needed, as it leaves traces in its thread
    // Refers to both members above, so it comes last and is destroyed first.
    std::optional<beast::ssl_stream<beast::tcp_stream&>> tls;
};

Wire::Wire(asio::io_context& context) : mStreams(std::make_unique<Streams>(context)) {}
Wire::~Wire() = default;

void Wire::Connect(const Places& places, Done done) {
    std::make_shared<Race>(Tcp().socket(), places, std::move(done))->Next();
}

void Wire::Secure(const std::string& host, Done done) {
    auto& trusted = mStreams->trusted.emplace(asio::ssl::context::tls_client);
    trusted.set_default_verify_paths();
    auto& tls = mStreams->tls.emplace(Tcp(), trusted);
    tls.set_verify_mode(asio::ssl::verify_peer);
    tls.set_verify_callback(asio::ssl::host_name_verification(host));
    // Names the host in the handshake, so that a server with several sites can choose the fitting
    // certificate.
    if (!SSL_set_tlsext_host_name(tls.native_handle(), host.c_str())) return done(asio::error::invalid_argument);
    tls.async_handshake(asio::ssl::stream_base::client, std::move(done));
}

void Wire::Close() { Tcp().close(); }
beast::tcp_stream& Wire::Tcp() { return mStreams->tcp; }
Wire::executor_type Wire::get_executor() { return Tcp().get_executor(); }

void Wire::Read(std::vector<asio::mutable_buffer> into, Moved moved) {
    if (mStreams->tls) return mStreams->tls->async_read_some(into, std::move(moved));
    Tcp().async_read_some(into, std::move(moved));
}

void Wire::Write(std::vector<asio::const_buffer> from, Moved moved) {
    if (mStreams->tls) return mStreams->tls->async_write_some(from, std::move(moved));
    Tcp().async_write_some(from, std::move(moved));
}

void Wire::TearDown(beast::role_type role, Done done) {
    using beast::websocket::async_teardown;
    if (mStreams->tls) return async_teardown(role, *mStreams->tls, std::move(done));
    async_teardown(role, Tcp(), std::move(done));
}

}  // namespace engine
