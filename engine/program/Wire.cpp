#include "engine/program/Wire.h"

#include <boost/asio/ssl.hpp>
#include <boost/beast/ssl.hpp>
#include <boost/beast/websocket/ssl.hpp>
#include <boost/beast/websocket/teardown.hpp>
#include <optional>

namespace engine {

namespace asio = boost::asio;
namespace beast = boost::beast;

struct Wire::Streams {
    explicit Streams(asio::io_context& context) : tcp(context) {}
    beast::tcp_stream tcp;
    std::optional<asio::ssl::context> trusted;  // only where it is needed, as it leaves traces in its thread
    std::optional<beast::ssl_stream<beast::tcp_stream&>> tls;
};

Wire::Wire(asio::io_context& context) : mStreams(std::make_unique<Streams>(context)) {}
Wire::~Wire() = default;

void Wire::Connect(const Places& places, Done done) { Try(places.begin(), std::move(done)); }

// One that never answers, as by a broken IPv6, holds up the next for a moment only.
void Wire::Try(Places::const_iterator place, Done done) {
    constexpr std::chrono::seconds kMoment(1), kPatience(10);
    const auto next = std::next(place);
    const bool isLast = next == Places::const_iterator();
    Tcp().expires_after(isLast ? kPatience : kMoment);
    Tcp().async_connect(place->endpoint(), [this, next, isLast, done = std::move(done)](Error error) {
        Tcp().expires_never();
        if (!error || isLast || error == asio::error::operation_aborted) return done(error);
        Tcp().close();
        Try(next, done);
    });
}

void Wire::Secure(const std::string& host, Done done) {
    auto& trusted = mStreams->trusted.emplace(asio::ssl::context::tls_client);
    trusted.set_default_verify_paths();
    auto& tls = mStreams->tls.emplace(Tcp(), trusted);
    tls.set_verify_mode(asio::ssl::verify_peer);
    tls.set_verify_callback(asio::ssl::host_name_verification(host));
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
