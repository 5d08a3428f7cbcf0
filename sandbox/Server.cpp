/*
 * Runs the game behind two TCP ports, one for websocket clients and one for HTTP questions.
 * Handlers, timer and actions from outside all run on one thread through one io_context, so the
 * game needs no lock. Messages and questions reach the game through a function that first counts
 * the time up to now, and a timer does so between them and saves. Connections and questions own
 * themselves: each pending operation holds a shared pointer, and the object goes when none is
 * left.
 */
#include "sandbox/Server.h"

#include <boost/asio.hpp>
#include <boost/beast.hpp>
#include <deque>
#include <future>
#include <thread>

#include "engine/base/BootClock.h"
#include "sandbox/Neighbours.h"
#include "sandbox/Web.h"

namespace VX::sandbox {
namespace {

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace http = beast::http;
namespace websocket = beast::websocket;
using asio::ip::tcp;
using Error = beast::error_code;

constexpr auto kTick = std::chrono::milliseconds(500), kFineTick = std::chrono::milliseconds(20);
constexpr size_t kLargestMessage = 1 << 20;

using Clock = std::chrono::steady_clock;
using CurrentGame = std::function<Game&()>;  // with the time counted up to now

// Throws if the address isn't a valid IPv4 one.
tcp::endpoint At(const std::string& address, uint16_t port) { return {asio::ip::make_address_v4(address), port}; }

// Any web page that the player has open can ask this machine. Only browsers say where a question comes from.
bool IsFromPage(const http::fields& question) { return question.count(http::field::origin) > 0; }

// A client of the game. It goes on reading, and so lives, until its connection ends.
class Connection final : public Client, public std::enable_shared_from_this<Connection> {
public:
    Connection(tcp::socket socket, CurrentGame game) : mStream(std::move(socket)), mGame(std::move(game)) {
        // A message above 1 MiB makes the read fail, which ends the reading.
        mStream.read_message_max(kLargestMessage);
        Error ignored;
        beast::get_lowest_layer(mStream).socket().set_option(tcp::no_delay(true), ignored);
    }

    // The upgrade request is read separately so that its path and origin can be checked before the
    // handshake. Each early return lets go of the last pointer to the connection, which closes the
    // socket.
    void Accept() {
        http::async_read(mStream.next_layer(), mBuffer, mUpgrade, [self = shared_from_this()](Error error, size_t) {
            if (error || !websocket::is_upgrade(self->mUpgrade) || self->mUpgrade.target() != "/ws") return;
            if (IsFromPage(self->mUpgrade)) return;
            self->mStream.async_accept(self->mUpgrade, [self](Error error) {
                if (error) return;
                self->mStream.binary(true);
                // Messages are collected in the same buffer, and Receive gets all of it, so it
                // must start empty.
                self->mBuffer.clear();
                self->Read();
            });
        });
    }

    void Send(std::string frame) override {
        mOutgoing.push_back({std::move(frame), Clock::now() + std::chrono::milliseconds(slowness)});
        // A stream allows only one write at a time. If frames were already queued, a wait or write
        // is under way and goes on to this one by itself.
        if (mOutgoing.size() == 1) Write();
    }
    // Pending reads and writes then end with an error, and their handlers let go of the
    // connection.
    void Cut() override { beast::get_lowest_layer(mStream).close(); }

private:
    void Read() {
        mStream.async_read(mBuffer, [self = shared_from_this()](Error error, size_t) {
            if (error) return;
            // The client's text messages only keep the connection open.
            if (self->mStream.got_binary()) {
                const auto data = self->mBuffer.cdata();
                self->mGame().Receive(self, {static_cast<const char*>(data.data()), data.size()});
            }
            self->mBuffer.clear();
            // If Receive throws, this isn't reached: no read is pending any more, and the
            // connection lives only as long as its remaining writes.
            self->Read();
        });
    }
    void Write() {
        // With a slowness of 200 ms, frames sent at 0 and 50 ms leave at 200 and 250 ms. One whose
        // time has passed leaves at once, but never before those queued earlier.
        mLine.expires_at(mOutgoing.front().arrives);
        mLine.async_wait([self = shared_from_this()](Error error) {
            if (!error) self->WriteNow();
        });
    }
    void WriteNow() {
        mStream.async_write(asio::buffer(mOutgoing.front().frame), [self = shared_from_this()](Error error, size_t) {
            // The failed frame stays in the queue, so Send never finds it empty and starts no more
            // writes on a broken connection.
            if (error) return;
            // Only now may the frame go, since the write used its memory until it was done.
            self->mOutgoing.pop_front();
            if (!self->mOutgoing.empty()) self->Write();
        });
    }

    websocket::stream<beast::tcp_stream> mStream;
    const CurrentGame mGame;
    http::request<http::empty_body> mUpgrade;
    beast::flat_buffer mBuffer;
    struct Outgoing {
        std::string frame;
        Clock::time_point arrives;
    };
    std::deque<Outgoing> mOutgoing;
    // Made from the executor of mStream, which therefore has to be declared earlier.
    asio::steady_timer mLine{mStream.get_executor()};
};

// One question over HTTP and its answer, which may take long on a slow line. Who takes nothing of it any more is let
// go.
class Question final : public std::enable_shared_from_this<Question> {
public:
    Question(tcp::socket socket, CurrentGame game, const Web& web, std::chrono::milliseconds patience)
        : mStream(std::move(socket)), mGame(std::move(game)), mWeb(web), mPatience(patience) {}

    void Read() {
        // One deadline for the whole request, not for each part of it.
        mStream.expires_after(mPatience);
        http::async_read(mStream, mBuffer, mRequest, [self = shared_from_this()](Error error, size_t) {
            if (!error) self->Answer();
        });
    }

private:
    void Answer() {
        Error gone;
        const auto from = mStream.socket().remote_endpoint(gone);
        const WebReply reply =
            IsFromPage(mRequest)
                ? WebReply{403, "not from a web page\n"}
                : mWeb.Answer(mGame(), {std::string(mRequest.method_string()), std::string(mRequest.target()),
                                        mRequest.body(), from.address().to_string()});
        mReply.result(unsigned(reply.status));
        mReply.body() = reply.body;
        // Derives the content length from the body, so the body has to be set first.
        mReply.prepare_payload();
        constexpr int kPiece = 1 << 14;  // a slow line, too, takes one of them before long
        Error ignored;
        // With a large buffer the system would take the whole reply at once, and the deadline in
        // Write couldn't tell a client that reads slowly from one that doesn't read.
        mStream.socket().set_option(tcp::socket::send_buffer_size(kPiece), ignored);
        Write();
    }
    void Write() {
        // The deadline starts anew with each piece: a long reply may take many times mPatience as
        // long as some of it keeps going out.
        mStream.expires_after(mPatience);
        http::async_write_some(mStream, mRest, [self = shared_from_this()](Error error, size_t) {
            // The connection isn't kept for a second question, whether the reply was finished or
            // failed.
            if (error || self->mRest.is_done()) return self->mStream.close();
            self->Write();
        });
    }

    beast::tcp_stream mStream;
    const CurrentGame mGame;
    const Web& mWeb;
    const std::chrono::milliseconds mPatience;
    beast::flat_buffer mBuffer;
    http::request<http::string_body> mRequest;
    http::response<http::string_body> mReply;
    // Refers to mReply and doesn't copy it, so it must be declared after it, and Answer fills the
    // reply before the first write.
    http::response_serializer<http::string_body> mRest{mReply};
};

}  // namespace

struct Server::Running {
    explicit Running(const Options& options)
        : gamePort(context, At(options.address, options.gamePort)),
          webPort(context, At(options.address, options.webPort)),
          timer(context),
          game(options.player, options.warn),
          web(options.content, Address("ws", gamePort) + "/ws"),
          warn(options.warn) {
        if (options.log) game.log = options.log;
        const CurrentGame current = [this]() -> Game& {
            CountTime();
            return game;
        };
        Listen(gamePort,
               [current](tcp::socket socket) { std::make_shared<Connection>(std::move(socket), current)->Accept(); });
        Listen(webPort, [this, current, patience = options.patience](tcp::socket socket) {
            std::make_shared<Question>(std::move(socket), current, web, patience)->Read();
        });
        Tick();
        // Started last, when all members exist and the first accepts and the first tick are
        // queued, which gives run() something to wait for.
        thread = std::thread([this] { Run(); });
    }
    ~Running() {
        // The thread has to be finished before the last save, which then has the game to itself.
        context.stop();
        thread.join();
        Save();
    }

    static std::string Address(const std::string& scheme, const tcp::acceptor& port) {
        // Asks the open port rather than the options, so port 0 gives the number that the system
        // chose.
        const tcp::endpoint end = port.local_endpoint();
        return fmt::format("{}://{}:{}", scheme, end.address().to_string(), end.port());
    }

    // Whatever fails ends alone: one question, one connection.
    void Run() {
        while (!context.stopped()) {
            try {
                // An exception from a handler leaves run() but doesn't stop the context, so the
                // loop can simply go on with the next handler.
                context.run();
            } catch (const std::exception& failure) {
                warn(failure.what());
            }
        }
    }

    void Listen(tcp::acceptor& port, std::function<void(tcp::socket)> serve) {
        port.async_accept([&port, serve, this](Error error, tcp::socket socket) {
            if (error == asio::error::operation_aborted) return;
            // Accepts the next one before serving this one, so an exception while serving doesn't
            // end the listening.
            Listen(port, serve);
            if (!error && !Neighbours::IsFromOne(socket)) serve(std::move(socket));
        });
    }

    void CountTime() {
        const auto passed = std::chrono::duration_cast<std::chrono::milliseconds>(engine::BootClock::now() - now);
        // Moves on by whole milliseconds only: of 2.7 ms, 2 are counted and 0.7 stay for the next
        // call. Otherwise frequent calls would lose time.
        now += passed;
        game.Pass(passed.count());
    }

    void Tick() {
        timer.expires_after(game.PushesLate() ? kFineTick : kTick);
        timer.async_wait([this](Error error) {
            if (error) return;
            // The next tick is set before the work, so an exception in CountTime doesn't stop the
            // clock.
            Tick();
            CountTime();
            Save();
        });
    }

    void Save() {
        try {
            game.Save();
            // Warns only when saving starts to fail or works again, not at each tick in between.
            if (std::exchange(isUnsaved, false)) warn("the game is saved again");
        } catch (const std::exception& failure) {
            if (!std::exchange(isUnsaved, true))
                warn(fmt::format("the game isn't saved, which is tried again and again: {}", failure.what()));
        }
    }

    // Declared first and so destroyed last, after the acceptors and the timer that use it.
    asio::io_context context;
    tcp::acceptor gamePort, webPort;  // before the game: who has them is the only one to read and write its file
    asio::steady_timer timer;
    Game game;
    engine::BootClock::time_point now = engine::BootClock::now();
    Web web;
    const std::function<void(const std::string&)> warn;
    bool isUnsaved = false;
    std::thread thread;
};

Server::Server() : Server(Options()) {}
Server::Server(const Options& options) : mRunning(std::make_unique<Running>(options)) {}
// Defaulted here because the unique_ptr needs the complete Running to delete it.
Server::~Server() = default;

std::string Server::GameAddress() const { return Running::Address("ws", mRunning->gamePort) + "/ws"; }
std::string Server::WebAddress() const { return Running::Address("http", mRunning->webPort); }

bool Server::IsFree(const std::string& address, uint16_t port) {
    try {
        asio::io_context context;
        // Opens the port and gives it up at once, so the answer holds only for this moment. An
        // invalid address counts as not free.
        tcp::acceptor(context, At(address, port));
        return true;
    } catch (const boost::system::system_error&) {
        return false;
    }
}

bool Server::Answers(const std::string& address, uint16_t gamePort) {
    asio::io_context context;
    websocket::stream<beast::tcp_stream> game(context);
    bool answers = false;
    beast::get_lowest_layer(game).async_connect(At(address, gamePort), [&](Error error) {
        if (!error) game.async_handshake(address, "/ws", [&](Error error) { answers = !error; });
    });
    // Returns as soon as both steps are done or one has failed, after three seconds at the latest.
    // Without a finished handshake the answer stays false.
    context.run_for(std::chrono::seconds(3));
    return answers;
}

// Runs the action on the game's thread and waits for it, so the references captured here stay
// valid. An exception from the action reaches the caller through get() instead of Run. Calling
// this from within a handler or another action would wait forever, as that thread is the one to do
// the work.
void Server::Do(const std::function<void(Game&)>& action) {
    std::packaged_task<void()> task([&] { action(mRunning->game); });
    auto done = task.get_future();
    asio::post(mRunning->context, [&] { task(); });
    done.get();
}

}  // namespace VX::sandbox
