// The game's server as a program of its own: `domino-server [--host ADDRESS] [--port NUMBER]`, until it is told to
// stop.
#include <charconv>
#include <csignal>
#include <iostream>

#include <getopt.h>

#include "server/Server.h"

namespace {

constexpr std::string_view Usage =
    "domino-server [--host ADDRESS] [--port NUMBER]\n"
    "  --host ADDRESS  the address to serve, 127.0.0.1 unless given; 0.0.0.0 serves the whole network\n"
    "  --port NUMBER   0 takes a free port\n";

bool ReadPort(std::string_view text, uint16_t& port) {
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), port);
    return error == std::errc() && end == text.data() + text.size();
}

bool ReadOptions(int argc, char** argv, Engine::ServerAddress& address) {
    const option known[] = {{"host", required_argument, nullptr, 'h'}, {"port", required_argument, nullptr, 'p'}, {}};
    for (int name; (name = getopt_long(argc, argv, "", known, nullptr)) != -1;) {
        if (name == 'h')
            address.Host = optarg;
        else if (name != 'p' || !ReadPort(optarg, address.Port))
            return false;
    }
    return optind == argc;
}

}  // namespace

int main(int argc, char** argv) {
    Tavrinomek::Common::ServerSettings settings;
    if (!ReadOptions(argc, argv, settings.Address)) {
        std::cerr << Usage;
        return EXIT_FAILURE;
    }
    Tavrinomek::Common::Server::AllowManyConnections();

    sigset_t stops;
    sigemptyset(&stops);
    sigaddset(&stops, SIGINT);
    sigaddset(&stops, SIGTERM);
    pthread_sigmask(SIG_BLOCK, &stops, nullptr);  // before the server's thread starts, which takes it over

    try {
        const auto server = Tavrinomek::Common::Server::Start(settings);
        if (!server) {
            std::cerr << "Port " << settings.Address.Port << " is served already.\n";
            return EXIT_FAILURE;
        }
        std::cout << "Serving " << server->Address().Host << " port " << server->Address().Port << std::endl;
        int signal = 0;
        sigwait(&stops, &signal);
    } catch (const std::exception& failure) {
        std::cerr << failure.what() << "\n";
        return EXIT_FAILURE;
    }
}
