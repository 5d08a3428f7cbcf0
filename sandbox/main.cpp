// sandbox [FILE [FOLDER [ADDRESS]]]: the local game server, for the client's default settings. FILE keeps the player,
// and those beside it the account's other characters; FOLDER is remote content, as tools/catalogue writes it. What it
// is asked goes to stdout, what goes wrong to stderr.
// sandbox --place: tells the ADDRESS for this user, which is 127.0.0.1 unless somebody else plays there.
#include <boost/system/system_error.hpp>
#include <csignal>
#include <iostream>

#include "sandbox/Neighbours.h"
#include "sandbox/Server.h"

namespace {

using VX::sandbox::Server;

constexpr uint16_t kGamePort = 9001, kWebPort = 9002;

// Whether the game is played on the server that has the ports. Throws when another program has them.
bool PlaysElsewhere(const Server::Options& options) {
    if (Server::Answers(options.address, options.gamePort)) {
        std::cout << "waits for the ports" << std::endl;
        options.warn(
            fmt::format("the ports {} and {} are taken, so you play on the server that runs there already, "
                        "perhaps another checkout's. This one takes over when that ends.",
                        options.gamePort, options.webPort));
        return true;
    }
    std::string taken;
    for (const uint16_t port : {options.gamePort, options.webPort})
        if (!Server::IsFree(options.address, port))
            taken += fmt::format("{}port {}", taken.empty() ? "" : " and ", port);
    if (taken.empty()) return false;  // by now
    throw std::runtime_error(
        fmt::format("can't start, as another program has {}. End that program first, or go on "
                    "with fg if it is a ./play that was stopped.",
                    taken));
}

// Waits for the ports while another server has them. None when a signal comes first.
std::unique_ptr<Server> Open(const Server::Options& options, const sigset_t& end) {
    constexpr timespec kPause{1, 0};
    for (bool isTold = false;;) {
        try {
            return std::make_unique<Server>(options);
        } catch (const boost::system::system_error& failure) {
            if (failure.code() != boost::system::errc::address_in_use) throw;
        }
        if (!isTold) isTold = PlaysElsewhere(options);
        if (sigtimedwait(&end, nullptr, &kPause) > 0) return nullptr;
    }
}

}  // namespace

int main(int count, char** arguments) {
    if (count == 2 && std::string_view(arguments[1]) == "--place") {
        std::cout << VX::sandbox::Neighbours::FindPlace({kGamePort, kWebPort}) << std::endl;
        return 0;
    }
    sigset_t end;  // blocked before there are threads, so that it comes here
    sigemptyset(&end);
    for (const int signal : {SIGINT, SIGTERM, SIGHUP}) sigaddset(&end, signal);
    pthread_sigmask(SIG_BLOCK, &end, nullptr);
    Server::Options options;
    options.gamePort = kGamePort, options.webPort = kWebPort;
    if (count > 1) options.player = arguments[1];
    if (count > 2) options.content = arguments[2];
    if (count > 3) options.address = arguments[3];
    options.log = [](const std::string& line) { std::cout << line << std::endl; };
    options.warn = [](const std::string& line) { std::cerr << "local server: " << line << std::endl; };
    try {
        if (const auto server = Open(options, end)) {
            std::cout << server->GameAddress() << ' ' << server->WebAddress() << std::endl;
            int signal;
            sigwait(&end, &signal);
        }
        return 0;
    } catch (const std::exception& failure) {
        options.warn(failure.what());
        return 1;
    }
}
