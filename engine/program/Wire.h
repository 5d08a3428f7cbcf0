#pragma once
#include <boost/asio/ip/tcp.hpp>
#include <boost/beast/core/role.hpp>
#include <boost/beast/core/tcp_stream.hpp>
#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace engine {

// A connection to a server over TCP, which can be secured by TLS. Beast's protocols run on it as on a stream
// of its own. Each of their steps is compiled for every kind of stream and every caller: here both are one.
class Wire {
public:
    using Error = boost::system::error_code;
    using Done = std::function<void(Error)>;
    using Moved = std::function<void(Error, size_t)>;
    using Places = boost::asio::ip::tcp::resolver::results_type;

    explicit Wire(boost::asio::io_context& context);
    ~Wire();

    void Connect(const Places& places, Done done);    // with the first one that answers
    void Secure(const std::string& host, Done done);  // whose certificate is checked
    void Close();
    boost::beast::tcp_stream& Tcp();

    // ---- What Beast asks of a stream ----
    using executor_type = boost::beast::tcp_stream::executor_type;
    executor_type get_executor();
    template <class Buffers, class Handler>
    void async_read_some(const Buffers& buffers, Handler&& handler) {
        Read(Listed<boost::asio::mutable_buffer>(buffers), Kept(std::forward<Handler>(handler)));
    }
    template <class Buffers, class Handler>
    void async_write_some(const Buffers& buffers, Handler&& handler) {
        Write(Listed<boost::asio::const_buffer>(buffers), Kept(std::forward<Handler>(handler)));
    }
    template <class Handler>
    friend void async_teardown(boost::beast::role_type role, Wire& wire, Handler&& handler) {
        wire.TearDown(role, Kept(std::forward<Handler>(handler)));
    }
    friend void beast_close_socket(Wire& wire) { wire.Close(); }

private:
    template <class Buffer, class Buffers>
    static std::vector<Buffer> Listed(const Buffers& buffers) {
        return {boost::asio::buffer_sequence_begin(buffers), boost::asio::buffer_sequence_end(buffers)};
    }
    template <class Handler>
    static auto Kept(Handler&& handler) {  // such can't be copied
        auto kept = std::make_shared<std::decay_t<Handler>>(std::forward<Handler>(handler));
        return [kept](auto... outcome) { (*kept)(outcome...); };
    }
    void Read(std::vector<boost::asio::mutable_buffer> into, Moved moved);
    void Write(std::vector<boost::asio::const_buffer> from, Moved moved);
    void TearDown(boost::beast::role_type role, Done done);

    struct Streams;
    std::unique_ptr<Streams> mStreams;
};

}  // namespace engine
