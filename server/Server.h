// The game's server: one port for the rooms in which players meet and for the cloud functions.
//
// It runs on a thread of its own, inside the game or as the program `domino-server`, from Start to its destruction.
#pragma once

#include <chrono>
#include <filesystem>
#include <functional>
#include <memory>

#include "platform/rooms/LinkTimes.h"
#include "platform/rooms/ServerAddress.h"
#include "server/HttpRouter.h"

namespace Tavrinomek::Common {

struct ServerSettings {
    ServerAddress Address;  // a numeric host; port 0 takes a free one
    HttpRouter Functions;   // they run one after the other, on a thread of their own
    std::filesystem::path
        Folder;  // keeps there who may log in to the rooms; with the server's end forgotten without it
    std::chrono::milliseconds LongestSilence{10'000};  // of a client whose request or login is under way

    // A player of the rooms whose link is silent for the first of these is away. Their place is kept for the second.
    std::chrono::milliseconds LongestPause = LinkTimes::LongestPause;
    std::chrono::milliseconds LongestAbsence = LinkTimes::LongestAbsence;

    bool HasThreads = true;  // else it stands still until somebody calls Work, and its players' time with it

    // While a private table is open here, friends also reach the rooms, and nothing else, under the address in the
    // network that this gives; it may be empty. Without it they never do.
    std::function<std::string()> FindAddressForFriends;

    // What a client of the rooms may send, or make the others in its room read, in the long run. One that goes beyond
    // that is read more slowly, so that it can't drown the others.
    size_t BytesPerSecond = 64 * 1024;
};

class Server {
public:
    // None when the port is served already, most likely by the server of another game on this machine.
    static std::unique_ptr<Server> Start(ServerSettings settings = {});

    ~Server();

    ServerAddress Address() const;

    // Only for a server without threads: does what there is to do right now, after so many seconds of the players'
    // time.
    void Work(double seconds);

    // Each player holds one open, and the usual limit of a process is meant for less.
    static void AllowManyConnections();

private:
    class Implementation;
    explicit Server(std::unique_ptr<Implementation> implementation);

    std::unique_ptr<Implementation> _implementation;
};

}  // namespace Tavrinomek::Common
