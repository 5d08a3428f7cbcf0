#pragma once
#include <chrono>
#include <filesystem>
#include <functional>
#include <memory>
#include <string>

#include "sandbox/Game.h"

namespace VX::sandbox {

// A small game server for one account: to play without the real one, and for tests. It speaks the
// game's protocol over a websocket and gives the server list and remote content over HTTP. It runs on a
// thread of its own, from its creation to its end.
//
//     sandbox::Server server;
//     NetConst::ServerUrl = server.GameAddress();
//     server.Do([](sandbox::Game& game) { game.nextAward = pb::SPIN_AWARD_ATTACK; });
class Server {
public:
    struct Options {
        std::string address = "127.0.0.1";   // or another of this computer's own
        uint16_t gamePort = 0, webPort = 0;  // 0: any free one
        std::filesystem::path player;        // the file that keeps the player (Game.h); none: they end with the server
        std::filesystem::path content;       // remote content, as tools/catalogue writes it; none: the client's own
        std::chrono::milliseconds patience{30'000};  // with who takes nothing more of a web answer
        // Called on the server's thread: with all that it is asked, and with what the player has to know
        std::function<void(const std::string&)> log, warn = [](const std::string&) {};
    };
    Server();
    explicit Server(const Options& options);
    ~Server();

    std::string GameAddress() const;  // ws://127.0.0.1:9001/ws
    std::string WebAddress() const;   // http://127.0.0.1:9002

    static bool IsFree(const std::string& address, uint16_t port);
    // Whether a game server does, which lets this user play, within 3 seconds
    static bool Answers(const std::string& address, uint16_t gamePort);

    // Looks at the game or changes it on the server's thread, and waits until that is done.
    void Do(const std::function<void(Game&)>& action);

private:
    struct Running;
    std::unique_ptr<Running> mRunning;
};

}  // namespace VX::sandbox
