// sandbox [FILE [FOLDER]]: the local game server, for the client's default settings. FILE keeps the player,
// and those beside it the account's other characters; FOLDER is remote content, as tools/catalogue writes it. What it
// is asked goes to stdout, and before it the address, which is 127.0.0.1 unless somebody else plays there; what goes
// wrong goes to stderr.
#include <boost/system/system_error.hpp>
#include <csignal>
#include <iostream>

#include "sandbox/Neighbours.h"
#include "sandbox/Server.h"

namespace {

using VX::sandbox::Server;

std::string FindPlace(const Server::Options& options) {
    return VX::sandbox::Neighbours::FindPlace({options.gamePort, options.webPort});
}

// Whether the game is played on the server that has the ports. Throws when another program has them.
bool PlaysElsewhere(const Server::Options& options) {
    if (Server::Answers(options.address, options.gamePort)) {
        std::cout << "waits for the ports of " << options.address << std::endl;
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
    if (taken.empty() || FindPlace(options) != options.address) return false;  // by now
    throw std::runtime_error(
        fmt::format("can't start, as another program has {}. End that program first, or go on "
                    "with fg if it is a ./play that was stopped.",
                    taken));
}

// Waits for the ports while another server has them. None when a signal comes first.
std::unique_ptr<Server> Open(Server::Options& options, const sigset_t& end) {
    constexpr timespec kPause{1, 0};
    for (bool isTold = false;;) {
        if (!isTold) options.address = FindPlace(options);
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
    sigset_t end;  // blocked before there are threads, so that it comes here
    sigemptyset(&end);
    for (const int signal : {SIGINT, SIGTERM, SIGHUP}) sigaddset(&end, signal);
    pthread_sigmask(SIG_BLOCK, &end, nullptr);
    signal(SIGPIPE, SIG_IGN);  // the game is saved also when whoever reads the log has gone
    Server::Options options;
    options.gamePort = 9001, options.webPort = 9002;
    if (count > 1) options.player = arguments[1];
    if (count > 2) options.content = arguments[2];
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
