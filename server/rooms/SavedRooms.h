// What the server puts aside when it ends. Whoever is in a room then finds it again after a restart, and the game there
// goes on. Messages are written in hexadecimal digits, since they hold any bytes.
#pragma once

#include "platform/rooms/Room.h"

namespace Tavrinomek::Common {

struct SavedEvent {
    uint8_t Code = 0;
    std::string Message;
};
BOOST_DESCRIBE_STRUCT(SavedEvent, (), (Code, Message))

struct SavedRoom {
    std::string Version;
    Engine::Room State;  // without its players
    int LastNumber = 0;
    std::vector<SavedEvent> Cache;
};
BOOST_DESCRIBE_STRUCT(SavedRoom, (), (Version, State, LastNumber, Cache))

struct SavedClient {
    std::string Key;
    std::string Version;
    Engine::RoomPlayer Player;
    std::string Room;  // its name; none outside a room
};
BOOST_DESCRIBE_STRUCT(SavedClient, (), (Key, Version, Player, Room))

struct SavedLink {
    std::string Id;
    std::string Address;  // where its player was in the network
    int TakeUps = 0;
    uint64_t Received = 0;
    uint64_t Confirmed = 0;
    std::vector<std::string> Unconfirmed;
    SavedClient Client;
};
BOOST_DESCRIBE_STRUCT(SavedLink, (), (Id, Address, TakeUps, Received, Confirmed, Unconfirmed, Client))

struct SavedRooms {
    int64_t Time = 0;  // in seconds since 1970
    std::vector<SavedRoom> Rooms;
    std::vector<SavedLink> Links;
};
BOOST_DESCRIBE_STRUCT(SavedRooms, (), (Time, Rooms, Links))

}  // namespace Tavrinomek::Common
