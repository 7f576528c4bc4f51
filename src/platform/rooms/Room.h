// A room of the room service as its members see it, and what they hear there.
#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <variant>
#include <vector>

#include <boost/describe.hpp>

namespace Engine {

// What a room or a player tells about itself: a text, or a whole number that keeps its size.
using RoomProperty = std::variant<std::string, int32_t, int64_t>;
using RoomProperties = std::map<std::string, RoomProperty>;

struct RoomPlayer {
    int Number = 0;  // in order of joining, never given twice in a room
    std::string UserId;
    std::string Nickname;
    RoomProperties Properties;
    bool IsAway = false;  // their link is silent; their place is kept for a while
};
BOOST_DESCRIBE_STRUCT(RoomPlayer, (), (Number, UserId, Nickname, Properties, IsAway))

struct Room {
    std::string Name;
    uint8_t Capacity = 0;
    bool IsOpen = true;     // lets players in
    bool IsVisible = true;  // found by those who look for any room
    RoomProperties Properties;
    std::vector<RoomPlayer> Players;  // by number; the first one is the master

    const RoomPlayer* FindPlayer(int number) const;
    RoomPlayer* FindPlayer(int number);
    bool IsFilled() const { return Players.size() >= Capacity; }
};
BOOST_DESCRIBE_STRUCT(Room, (), (Name, Capacity, IsOpen, IsVisible, Properties, Players))

struct RoomEvent {
    uint8_t Code = 0;
    std::string Payload;  // bytes
    std::string SenderId;
    bool WasSenderMaster = false;  // when they raised it; the server vouches for both
};

// How a request, or a connection, ended.
enum class RoomAnswer {
    Done,
    Abandoned,     // by this client itself: it disconnected, left, or asked for another room
    NotConnected,  // there was nobody to ask
    NoServer,      // nothing answers at the address
    LinkLost,
    TimedOut,
    LoginRefused,  // the user id belongs to another key
    NameTaken,
    NoSuchRoom,  // nor one that fits
    RoomClosed,
    RoomFull,
};

}  // namespace Engine
