// The game's server as a program of its own: `domino-server [--host ADDRESS] [--port NUMBER] [--data FOLDER]`, until
// it is told to stop.
#include <charconv>
#include <csignal>
#include <iostream>

#include <getopt.h>

#include "cloud/CloudProtocol.h"
#include "platform/device/DataFolder.h"
#include "platform/scene/Resources.h"
#include "server/Server.h"
#include "server/cloud/CloudFunctions.h"

namespace {

constexpr std::string_view Usage =
    "domino-server [--host ADDRESS] [--port NUMBER] [--data FOLDER]\n"
    "  --host ADDRESS  the address to serve, 127.0.0.1 unless given; 0.0.0.0 serves the whole network\n"
    "  --port NUMBER   0 takes a free port\n"
    "  --data FOLDER   keeps there what the players have; else with the files of the user who starts it\n";

struct Options {
    Engine::ServerAddress Address;
    std::optional<std::filesystem::path> Folder = Engine::DataFolder::OfUser("dominoes-server");
};

bool ReadPort(std::string_view text, uint16_t& port) {
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), port);
    return error == std::errc() && end == text.data() + text.size();
}

bool ReadOptions(int argc, char** argv, Options& options) {
    const option known[] = {{"host", required_argument, nullptr, 'h'},
                            {"port", required_argument, nullptr, 'p'},
                            {"data", required_argument, nullptr, 'd'},
                            {}};
    for (int name; (name = getopt_long(argc, argv, "", known, nullptr)) != -1;) {
        if (name == 'h')
            options.Address.Host = optarg;
        else if (name == 'd')
            options.Folder = optarg;
        else if (name != 'p' || !ReadPort(optarg, options.Address.Port))
            return false;
    }
    return optind == argc;
}

// Throws what whoever starts it can do about it.
Tavrinomek::Common::ServerSettings Prepare(const Options& options) {
    using namespace Tavrinomek::Common;
    if (!options.Folder)
        throw std::runtime_error("There is no home folder to keep the players' things in; name a folder with --data.");
    if (!Engine::Resources::Instance().Has(Engine::ResourceKind::Library, "CloudCatalog"))
        throw std::runtime_error("The folder \"assets\" is missing; it belongs beside this program or above it.");

    ServerSettings settings{.Address = options.Address, .Folder = *options.Folder};
    AddCloudFunctions(settings.Functions, {.Folder = *options.Folder});
    const auto health = settings.Functions.Answer({.Method = "GET", .Target = CloudPaths::HealthCheck});
    if (health.Status != 200)
        throw std::runtime_error("Nothing can be kept in " + options.Folder->string() +
                                 "; name another folder with --data.");
    return settings;
}

}  // namespace

int main(int argc, char** argv) {
    const bool asksForHelp = argc == 2 && std::string_view(argv[1]) == "--help";
    if (asksForHelp) {
        std::cout << Usage;
        return EXIT_SUCCESS;
    }
    Options options;
    if (!ReadOptions(argc, argv, options)) {
        std::cerr << Usage;
        return EXIT_FAILURE;
    }
    Tavrinomek::Common::Server::AllowManyConnections();

    sigset_t stops;
    sigemptyset(&stops);
    for (const int stop : {SIGINT, SIGTERM, SIGHUP}) sigaddset(&stops, stop);  // the last: its terminal was closed
    pthread_sigmask(SIG_BLOCK, &stops, nullptr);  // before the server's thread starts, which takes it over

    try {
        const auto server = Tavrinomek::Common::Server::Start(Prepare(options));
        if (!server) {
            std::cerr << "Port " << options.Address.Port << " is served already.\n";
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
