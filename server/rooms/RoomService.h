// The rooms of the server: who is in which, what they may do there, and who hears of it.
//
// It knows nothing of sockets, and one thread runs it. Whatever arrives is checked: a client that breaks a rule or goes
// beyond a limit loses its connection, and the others in its room just see it leave.
#pragma once

#include <chrono>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "platform/rooms/RoomMessages.h"
#include "server/rooms/LoginKeys.h"
#include "server/rooms/SavedRooms.h"

namespace Tavrinomek::Common {

// A client's connection as the service sees it. It never calls back from inside these.
class RoomConnection {
public:
    using Message = std::shared_ptr<const std::string>;

    virtual void Send(Message message) = 0;

    // So many bytes follow that the client didn't ask to be so many: they don't count as its being slow.
    virtual void ExpectBytes(size_t bytes) = 0;

    virtual bool IsBehind() const { return false; }  // it has much left to read

    virtual void Close() = 0;
    virtual const std::string& Address() const = 0;          // in the network, where it comes from
    virtual std::chrono::milliseconds Idleness() const = 0;  // since its last message

    // Whether it comes from another machine to a private room on this one. It may join that, and do nothing else.
    virtual bool IsGuest() const { return false; }

protected:
    virtual ~RoomConnection() = default;
};

class RoomService {
public:
    // Keeps in the folder, if there is one, what has to outlive the server.
    explicit RoomService(const std::filesystem::path& folder = {}) : _keys(folder) {}

    // Gives what the message costs, in bytes: those that all others in the room now have to read, which count far more
    // for whoever is behind, and as many as a request is worth.
    size_t Receive(RoomConnection& connection, std::string_view message);
    void SetAway(RoomConnection& connection, bool isAway);  // the others hear of it; nobody is sent to their room
    void Forget(RoomConnection& connection);                // it has ended

    // For a restart of the server. The rooms come first, then those who are in them, by number.
    std::vector<SavedRoom> SaveRooms() const;
    std::optional<SavedClient> Save(RoomConnection& connection) const;  // none without a login
    void Restore(const std::vector<SavedRoom>& rooms);
    void Restore(RoomConnection& connection, const SavedClient& saved);

    size_t RoomCount() const { return _rooms.size(); }
    bool HasPrivateRoom() const;  // which nobody finds by chance, and where a friend is let in
    bool IsLoggedIn(RoomConnection& connection) const;
    size_t CountPlayersAround(RoomConnection& connection) const;  // in the same room; 0 outside one

private:
    struct Table;

    struct Client {
        RoomConnection* Connection = nullptr;
        bool IsLoggedIn = false;
        LoginKeys::DigestOfKey Key;
        std::string Version;
        RoomPlayer Player;
        Table* Room = nullptr;
        std::optional<RoomProperties> Sought;  // in vain, just now
        std::string SoughtName;
        std::set<std::string> LeftHosts;  // their addresses; this player isn't led there again
    };

    struct CachedEvent {
        uint8_t Code;
        RoomConnection::Message Message;
        const Client* Sender;  // none once they have left
    };

    struct Table {
        Room State;                    // its players are the members
        std::vector<Client*> Members;  // by number; the first one is the master
        int LastNumber = 0;
        std::vector<CachedEvent> Cache;
        size_t CachedBytes = 0;

        // Of a friend who was cut off from a private room. It is theirs until the others open the room to anybody.
        std::string KeptSeat;

        bool IsMaster(const Client& client) const { return Members.front() == &client; }
        bool IsPrivate() const { return State.IsOpen && !State.IsVisible; }
        bool LetsIn() const { return State.IsOpen && Members.size() < State.Capacity; }
        bool HasBeenLeft() const { return LastNumber > int(Members.size()); }  // perhaps since no game begins there
        bool IsOpenToStrangers() const { return State.IsVisible && State.IsOpen && !Members.empty() && !HasBeenLeft(); }
        bool IsHostThere() const { return !Members.front()->Player.IsAway; }
        bool KeepsStrangerWaiting() const;  // who has come from elsewhere for a game
        bool HasSeatFor(const Client& newcomer) const;
        const std::string& Address() const { return Members.front()->Connection->Address(); }
    };

    using TableId = std::pair<std::string, std::string>;  // the version text and the name

    void Receive(Client& client, const LoginMessage& message);
    void Receive(Client& client, const CreateRoomMessage& message);
    void Receive(Client& client, const JoinRoomMessage& message);
    void Receive(Client& client, const JoinRandomRoomMessage& message);
    void Receive(Client& client, const LeaveRoomMessage& message);
    void Receive(Client& client, const RaiseEventMessage& message);
    void Receive(Client& client, const ClearEventsMessage& message);
    void Receive(Client& client, const ProfileMessage& message);
    void Receive(Client& client, const RoomFlagsMessage& message);

    Table* FindRoom(const Client& client, const std::string& name);
    Table* FindRoom(const Client& client, const RoomProperties& expected, uint8_t capacity);  // of any stranger
    Table* FindRoomMadeMeanwhile(const Client& client, const CreateRoomMessage& message);
    void NoteWhetherItIsOpen(Table& room);
    void KeepEvent(Table& room, CachedEvent event);
    template <class Condition>
    void ForgetEvents(Table& room, Condition isForgotten);
    void MakeSpaceInCache(const Client& sender, size_t bytes);
    void MakeSpaceInAllCaches(const Client& sender);
    void Enter(Client& client, Table& room, int request);
    void Leave(Client& client);
    void End(RoomConnection& connection);
    void SendToOthers(const Table& room, const Client& sender, const RoomConnection::Message& message);

    std::unordered_map<RoomConnection*, Client> _clients;
    std::unordered_map<std::string, Client*> _clientsById;
    std::map<TableId, Table> _rooms;
    std::vector<Table*> _openRooms;  // to strangers until a game begins there, the oldest first
    LoginKeys _keys;
    size_t _cachedBytes = 0;  // of all rooms
    size_t _cost = 0;
};

}  // namespace Tavrinomek::Common
