#include "server/rooms/RoomService.h"

#include <boost/algorithm/hex.hpp>

#include "base/Log.h"
#include "server/Digest.h"
#include "server/Limits.h"

namespace Tavrinomek::Common {

using namespace Engine;

namespace {

constexpr std::chrono::seconds LongestStart{1};    // an honest host begins a game at once
constexpr std::chrono::seconds LongestSearch{20};  // few players wait longer for a stranger

template <class Message>
RoomConnection::Message Encode(const Message& message) {
    return std::make_shared<const std::string>(EncodeMessage(message));
}

template <class Client, class Message>
void Send(const Client& client, const Message& message) {
    client.Connection->Send(Encode(message));
}

bool HasAll(const RoomProperties& properties, const RoomProperties& expected) {
    return std::includes(properties.begin(), properties.end(), expected.begin(), expected.end());
}

}  // namespace

size_t RoomService::Receive(RoomConnection& connection, std::string_view bytes) {
    _cost = 0;
    try {
        const auto anyMessage = DecodeMessage<ClientMessage>(bytes);
        Client& client = _clients[&connection];
        client.Connection = &connection;
        std::visit(
            [&]<class Message>(const Message& message) {
                const bool isEvent = std::is_same_v<Message, RaiseEventMessage>;
                if (!isEvent) _cost = PaceLimits::BytesOfRequest;
                CheckLimits(message);
                if (client.IsLoggedIn == std::is_same_v<Message, LoginMessage>)
                    throw std::runtime_error("a login comes first, and once");
                Receive(client, message);
            },
            anyMessage);
    } catch (const std::exception& failure) {
        if (IsDevelopmentBuild()) WriteLog(LogLevel::Info, "room client closed: " + Describe(failure));
        End(connection);
    }
    return _cost;
}

void RoomService::SetAway(RoomConnection& connection, bool isAway) {
    const auto found = _clients.find(&connection);
    if (found == _clients.end() || found->second.Player.IsAway == isAway) return;
    Client& client = found->second;
    client.Player.IsAway = isAway;
    if (client.Room) SendToOthers(*client.Room, client, Encode(PlayerChangedMessage{client.Player}));
}

void RoomService::Forget(RoomConnection& connection) {
    const auto found = _clients.find(&connection);
    if (found == _clients.end()) return;
    const bool isCutOff = found->second.Player.IsAway;
    if (isCutOff && found->second.Room && found->second.Room->IsPrivate())
        found->second.Room->KeptSeat = found->second.Player.UserId;
    Leave(found->second);
    const Client client = std::move(found->second);
    _clients.erase(found);
    if (!client.IsLoggedIn) return;
    _clientsById.erase(client.Player.UserId);
    _keys.Accept(client.Player.UserId, client.Key, connection.Address());  // they may want to come back
}

void RoomService::End(RoomConnection& connection) {
    Forget(connection);
    connection.Close();
}

std::vector<SavedRoom> RoomService::SaveRooms() const {
    std::vector<SavedRoom> saved;
    for (const auto& [id, room] : _rooms) {
        saved.push_back({id.first, room.State, room.LastNumber, {}});
        for (const CachedEvent& event : room.Cache)
            saved.back().Cache.push_back({event.Code, boost::algorithm::hex(*event.Message)});
    }
    return saved;
}

std::optional<SavedClient> RoomService::Save(RoomConnection& connection) const {
    const auto found = _clients.find(&connection);
    if (found == _clients.end() || !found->second.IsLoggedIn) return std::nullopt;
    const Client& client = found->second;
    return SavedClient{client.Key, client.Version, client.Player, client.Room ? client.Room->State.Name : ""};
}

void RoomService::Restore(const std::vector<SavedRoom>& rooms) {
    for (const SavedRoom& saved : rooms) {
        Table& room = _rooms[{saved.Version, saved.State.Name}];
        room.State = saved.State;
        room.LastNumber = saved.LastNumber;
        for (const SavedEvent& event : saved.Cache) {
            const auto message = std::make_shared<const std::string>(boost::algorithm::unhex(event.Message));
            KeepEvent(room, {event.Code, message, nullptr});
        }
    }
}

void RoomService::Restore(RoomConnection& connection, const SavedClient& saved) {
    Client& client = _clients[&connection];
    client = {.Connection = &connection,
              .IsLoggedIn = true,
              .Key = saved.Key,
              .Version = saved.Version,
              .Player = saved.Player};
    _clientsById[saved.Player.UserId] = &client;
    const auto room = _rooms.find({saved.Version, saved.Room});
    if (saved.Room.empty() || room == _rooms.end()) return;
    client.Room = &room->second;
    client.Room->Members.push_back(&client);
    NoteWhetherItIsOpen(*client.Room);
}

bool RoomService::HasPrivateRoom() const {
    return std::ranges::any_of(_rooms, [](const auto& room) { return room.second.IsPrivate(); });
}

bool RoomService::IsLoggedIn(RoomConnection& connection) const {
    const auto found = _clients.find(&connection);
    return found != _clients.end() && found->second.IsLoggedIn;
}

size_t RoomService::CountPlayersAround(RoomConnection& connection) const {
    const auto found = _clients.find(&connection);
    return found != _clients.end() && found->second.Room ? found->second.Room->Members.size() : 0;
}

void RoomService::Receive(Client& client, const LoginMessage& message) {
    const auto key = DigestOf(message.Key);
    const auto present = _clientsById.find(message.UserId);
    // The keys of ids long unused are forgotten, but nobody takes the place of a player who is there.
    const bool isTaken = present != _clientsById.end() && present->second->Key != key;
    // A game can't be dealt to somebody without an id.
    const bool isAccepted =
        !message.UserId.empty() && !isTaken && _keys.Accept(message.UserId, key, client.Connection->Address());
    if (!isAccepted) return Send(client, RefusedMessage{0, RoomAnswer::LoginRefused});

    // A player whose link died comes back before the server has noticed.
    if (present != _clientsById.end()) End(*present->second->Connection);
    client.IsLoggedIn = true;
    client.Key = key;
    client.Version = message.Version;
    client.Player = {0, message.UserId, message.Nickname, message.Properties};
    _clientsById[message.UserId] = &client;
    Send(client, WelcomeMessage());
}

void RoomService::Receive(Client& client, const CreateRoomMessage& message) {
    Leave(client);
    if (Table* room = FindRoomMadeMeanwhile(client, message)) return Enter(client, *room, message.Request);
    if (client.Connection->IsGuest()) return Send(client, RefusedMessage{message.Request, RoomAnswer::NoSuchRoom});
    if (FindRoom(client, message.Name)) return Send(client, RefusedMessage{message.Request, RoomAnswer::NameTaken});
    if (message.Capacity == 0) return Send(client, RefusedMessage{message.Request, RoomAnswer::RoomFull});
    Table& room = _rooms[{client.Version, message.Name}];
    room.State = {message.Name, message.Capacity, true, message.IsVisible, message.Properties, {}};
    Enter(client, room, message.Request);
}

// Two who look for a room at the same moment find none. Each would make one and wait there alone, or be refused the
// name that the other has just taken.
RoomService::Table* RoomService::FindRoomMadeMeanwhile(const Client& client, const CreateRoomMessage& message) {
    if (message.IsVisible && client.Sought == message.Properties)
        return FindRoom(client, message.Properties, message.Capacity);
    if (client.SoughtName != message.Name) return nullptr;
    Table* room = FindRoom(client, message.Name);
    return room && room->State.IsOpen && room->HasSeatFor(client) ? room : nullptr;
}

void RoomService::Receive(Client& client, const JoinRoomMessage& message) {
    Leave(client);
    Table* room = FindRoom(client, message.Name);
    const auto refuse = [&](RoomAnswer reason) { Send(client, RefusedMessage{message.Request, reason}); };
    if (!room) {
        client.SoughtName = message.Name;
        return refuse(RoomAnswer::NoSuchRoom);
    }
    if (!room->State.IsOpen) return refuse(RoomAnswer::RoomClosed);
    if (!room->HasSeatFor(client)) return refuse(RoomAnswer::RoomFull);
    Enter(client, *room, message.Request);
}

void RoomService::Receive(Client& client, const JoinRandomRoomMessage& message) {
    Leave(client);
    if (client.Connection->IsGuest()) return Send(client, RefusedMessage{message.Request, RoomAnswer::NoSuchRoom});
    if (Table* room = FindRoom(client, message.Expected, message.Capacity))
        return Enter(client, *room, message.Request);
    client.Sought = message.Expected;
    Send(client, RefusedMessage{message.Request, RoomAnswer::NoSuchRoom});
}

void RoomService::Receive(Client& client, const LeaveRoomMessage&) { Leave(client); }

void RoomService::Receive(Client& client, const RaiseEventMessage& message) {
    if (!client.Room) return;
    Table& room = *client.Room;
    const auto event = Encode(EventMessage{message.Code, client.Player.UserId, room.IsMaster(client), message.Payload});
    if (message.IsCached) {
        MakeSpaceInCache(client, event->size());
        KeepEvent(room, {message.Code, event, &client});
    }
    SendToOthers(room, client, event);
}

void RoomService::KeepEvent(Table& room, CachedEvent event) {
    room.CachedBytes += event.Message->size();
    _cachedBytes += event.Message->size();
    room.Cache.push_back(std::move(event));
}

template <class Condition>
void RoomService::ForgetEvents(Table& room, Condition isForgotten) {
    std::erase_if(room.Cache, [&](const CachedEvent& event) {
        if (!isForgotten(event)) return false;
        room.CachedBytes -= event.Message->size();
        _cachedBytes -= event.Message->size();
        return true;
    });
}

// A full cache costs the place of whoever filled most of it, and what they put there. Those who have left count as one.
void RoomService::MakeSpaceInCache(const Client& sender, size_t bytes) {
    if (_cachedBytes + bytes > CacheLimits::BytesOfAllRooms) MakeSpaceInAllCaches(sender);
    Table& room = *sender.Room;
    const bool hasTooMany = room.Cache.size() >= RoomLimits::CachedEvents;
    if (!hasTooMany && room.CachedBytes + bytes <= RoomLimits::CachedBytes) return;

    std::map<const Client*, size_t> parts{{&sender, hasTooMany ? 1 : bytes}};
    for (const auto& event : room.Cache) parts[event.Sender] += hasTooMany ? 1 : event.Message->size();
    const auto isSmaller = [](const auto& one, const auto& other) { return one.second < other.second; };
    const Client* greediest = std::max_element(parts.begin(), parts.end(), isSmaller)->first;

    if (greediest == &sender) throw std::length_error("the room's cache is full");
    ForgetEvents(room, [&](const CachedEvent& event) { return event.Sender == greediest; });
    if (greediest) End(*greediest->Connection);
}

// It costs the address that fills most of them its fuller rooms.
void RoomService::MakeSpaceInAllCaches(const Client& sender) {
    struct Part {
        size_t Bytes = 0;
        std::vector<const Table*> Rooms;
    };
    std::map<std::string, Part> parts;
    for (const auto& [id, room] : _rooms) {
        if (room.Members.empty()) continue;  // nobody has come back after a restart
        Part& part = parts[room.Address()];
        part.Bytes += room.CachedBytes;
        part.Rooms.push_back(&room);
    }
    const auto bytesOf = [](const auto& part) { return part.second.Bytes; };
    const Part& greediest = std::ranges::max_element(parts, {}, bytesOf)->second;

    std::vector<RoomConnection*> players;
    for (const Table* room : greediest.Rooms)
        if (room->CachedBytes * greediest.Rooms.size() >= greediest.Bytes)
            for (const Client* member : room->Members) players.push_back(member->Connection);
    const bool isSenderOneOfThem = std::erase(players, sender.Connection) > 0;
    for (RoomConnection* player : players) End(*player);
    if (isSenderOneOfThem) throw std::length_error("the caches of all rooms are full");
}

bool RoomService::Table::KeepsStrangerWaiting() const {
    const auto isWaiting = [&](const Client* member) {
        return member->Connection->Address() != Address() && member->Connection->Idleness() >= LongestStart;
    };
    return IsHostThere() && std::ranges::any_of(Members, isWaiting);
}

bool RoomService::Table::HasSeatFor(const Client& newcomer) const {
    const bool isOneKept = !KeptSeat.empty() && KeptSeat != newcomer.Player.UserId;
    return Members.size() + size_t(isOneKept) < State.Capacity;
}

void RoomService::Receive(Client& client, const ClearEventsMessage& message) {
    if (client.Room) ForgetEvents(*client.Room, [&](const CachedEvent& event) { return event.Code == message.Code; });
}

void RoomService::Receive(Client& client, const ProfileMessage& message) {
    client.Player.Nickname = message.Nickname;
    client.Player.Properties = message.Properties;
    if (!client.Room) return;
    const auto changed = Encode(PlayerChangedMessage{client.Player});
    client.Connection->Send(changed);
    SendToOthers(*client.Room, client, changed);
}

void RoomService::Receive(Client& client, const RoomFlagsMessage& message) {
    if (!client.Room || !client.Room->IsMaster(client)) return;
    client.Room->KeptSeat.clear();
    client.Room->State.IsOpen = message.IsOpen;
    client.Room->State.IsVisible = message.IsVisible;
    NoteWhetherItIsOpen(*client.Room);
    SendToOthers(*client.Room, client, Encode(message));
}

RoomService::Table* RoomService::FindRoom(const Client& client, const std::string& name) {
    const auto found = _rooms.find({client.Version, name});
    const bool isThere = found != _rooms.end() && (found->second.IsPrivate() || !client.Connection->IsGuest());
    return isThere ? &found->second : nullptr;
}

// Somebody may keep rooms in which no game begins. So nobody is led to an address where somebody waits for one in vain,
// nor again to one whose room they have left. Those who share an address always meet.
RoomService::Table* RoomService::FindRoom(const Client& client, const RoomProperties& expected, uint8_t capacity) {
    _cost += std::min(_openRooms.size() * PaceLimits::BytesOfLook, PaceLimits::BytesOfSearch);
    std::set<std::string_view> avoided(client.LeftHosts.begin(), client.LeftHosts.end());
    for (const Table* room : _openRooms)
        if (room->KeepsStrangerWaiting()) avoided.insert(room->Address());
    avoided.erase(client.Connection->Address());
    const auto isAway = [](const Client* member) { return member->Player.IsAway; };
    const auto isIdle = [](const Client* member) { return member->Connection->Idleness() >= LongestSearch; };
    const auto fits = [&](const Table& room) {
        return room.LetsIn() && room.Members.front()->Version == client.Version && room.State.Capacity == capacity &&
               HasAll(room.State.Properties, expected) && std::ranges::none_of(room.Members, isAway) &&
               !avoided.contains(room.Address());
    };
    Table* found = nullptr;
    for (Table* room : _openRooms) {
        if (!fits(*room)) continue;
        if (std::ranges::none_of(room->Members, isIdle)) return room;
        if (!found) found = room;
    }
    return found;
}

// Call it after every change of a room. Those behind one address who want the same game find each other. So only
// somebody who wants to hold up others has many rooms that wait, and strangers are sent to the newest few.
void RoomService::NoteWhetherItIsOpen(Table& room) {
    const auto noted = std::ranges::find(_openRooms, &room);
    const bool isNoted = noted != _openRooms.end();
    if (isNoted && !room.IsOpenToStrangers()) _openRooms.erase(noted);
    if (isNoted || !room.IsOpenToStrangers()) return;
    const auto isNeighbour = [&](const Table* other) { return other->Address() == room.Address(); };
    if (std::ranges::count_if(_openRooms, isNeighbour) >= AddressLimits::OpenRooms)
        _openRooms.erase(std::ranges::find_if(_openRooms, isNeighbour));
    _openRooms.push_back(&room);
}

void RoomService::Enter(Client& client, Table& room, int request) {
    client.Player.Number = ++room.LastNumber;
    client.Room = &room;
    room.KeptSeat.clear();
    client.Sought.reset();
    client.SoughtName.clear();
    room.Members.push_back(&client);
    NoteWhetherItIsOpen(room);

    JoinedMessage joined{request, client.Player.Number, room.State, int(room.Cache.size())};
    for (const Client* member : room.Members) joined.State.Players.push_back(member->Player);
    const auto welcome = Encode(joined);
    client.Connection->ExpectBytes(welcome->size() + room.CachedBytes);
    client.Connection->Send(welcome);
    for (const CachedEvent& event : room.Cache) client.Connection->Send(event.Message);

    SendToOthers(room, client, Encode(PlayerEnteredMessage{client.Player}));
}

void RoomService::Leave(Client& client) {
    if (!client.Room) return;
    Table& room = *std::exchange(client.Room, nullptr);
    const bool isInVain = !room.IsMaster(client) && room.IsHostThere();  // else the host may be back soon
    if (isInVain) client.LeftHosts.insert(room.Address());
    std::erase(room.Members, &client);
    NoteWhetherItIsOpen(room);
    for (CachedEvent& event : room.Cache)
        if (event.Sender == &client) event.Sender = nullptr;
    SendToOthers(room, client, Encode(PlayerLeftMessage{client.Player.Number}));
    if (!room.Members.empty()) return;
    _cachedBytes -= room.CachedBytes;
    _rooms.erase({client.Version, room.State.Name});
}

void RoomService::SendToOthers(const Table& room, const Client& sender, const RoomConnection::Message& message) {
    for (const Client* member : room.Members) {
        if (member == &sender) continue;
        _cost += message->size() * (member->Connection->IsBehind() ? PaceLimits::CostOfHaste : 1);
        member->Connection->Send(message);
    }
}

}  // namespace Tavrinomek::Common
