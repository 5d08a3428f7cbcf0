// sandbox [FILE [FOLDER]]: the local game server, for the client's default settings. FILE keeps the player;
// FOLDER is remote content, as tools/catalogue writes it.
#include <csignal>
#include <iostream>

#include "sandbox/Server.h"

int main(int count, char** arguments) {
    using VX::sandbox::Server;
    sigset_t end;  // blocked before there are threads, so that it comes here
    sigemptyset(&end);
    sigaddset(&end, SIGINT);
    sigaddset(&end, SIGTERM);
    pthread_sigmask(SIG_BLOCK, &end, nullptr);
    try {
        Server::Options options;
        options.gamePort = 9001, options.webPort = 9002;
        if (count > 1) options.player = arguments[1];
        if (count > 2) options.content = arguments[2];
        options.log = [](const std::string& line) { std::cout << line << std::endl; };
        const Server server(options);
        std::cout << server.GameAddress() << ' ' << server.WebAddress() << std::endl;
        int signal;
        sigwait(&end, &signal);
        return 0;
    } catch (const std::exception& failure) {
        std::cerr << failure.what() << '\n';
        return 1;
    }
}
