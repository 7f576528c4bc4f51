// Where the clients of the rooms come in, and come back: each has a link that outlives its connections, and a place in
// the rooms for as long as the link may still be taken up again. For .cpp files only.
#pragma once

#include <boost/asio/steady_timer.hpp>

#include "platform/rooms/RoomStream.h"
#include "server/Crowd.h"
#include "server/Server.h"
#include "server/rooms/RoomService.h"

namespace Tavrinomek::Common {

enum class Visitor {
    Player,
    Guest  // from the network, at a friend's table
};

class RoomSessions {
public:
    using Upgrade = boost::beast::websocket::request_type;

    // The io_context runs on one thread, and both outlive this.
    RoomSessions(boost::asio::io_context& io, const ServerSettings& settings);
    ~RoomSessions();

    // Where a connection comes from, and who.
    struct Origin {
        std::string Address;
        uint16_t Port = 0;
        Visitor Who = Visitor::Player;
        bool operator==(const Origin&) const = default;
    };

    // Until the connection ends.
    boost::asio::awaitable<void> Serve(boost::asio::ip::tcp::socket connection, Origin origin, Upgrade request);

    bool HasPrivateTable() const { return _rooms.HasPrivateRoom(); }
    bool IsInRoom(const Origin& player) const;
    void SendGuestsAway();

    void LetPass(double seconds);  // only for a server without threads, which has no time of its own

private:
    class Session;
    using Socket = std::shared_ptr<Engine::RoomSocket>;

    boost::asio::awaitable<Engine::RoomSocket::Frame> ReceiveFirst(Socket socket);
    std::shared_ptr<Session> FindSession(Engine::RoomSocket::Frame first, const Origin& origin);
    bool MakeSpace(const std::string& address);
    boost::asio::awaitable<void> Listen(std::shared_ptr<Session> session, Socket socket);
    boost::asio::awaitable<void> WatchInTime();
    void Watch();
    void CountSilence();
    void EndSlowest();
    void GiveBackMemory();
    template <class Condition>
    void EndAll(Condition isOver);
    void End(Session& session);

    std::filesystem::path SavedFile() const { return _settings.Folder / "Rooms.json"; }
    void Save();
    void Restore();

    boost::asio::io_context& _io;
    const ServerSettings& _settings;
    double _unwatched = 0;  // seconds since the last glance
    RoomService _rooms;
    Crowd<Engine::RoomSocket> _newcomers;  // who haven't said yet which link is theirs
    Crowd<Session> _links;
    size_t _endedLinks = 0;                                               // since the system last got memory back
    size_t _endedLinksBefore = 0;                                         // at the last glance
    std::unordered_map<std::string, std::shared_ptr<Session>> _sessions;  // by the digest of the link's secret
};

}  // namespace Tavrinomek::Common
