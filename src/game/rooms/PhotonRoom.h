// The room that a player is in, and who is in it with them, as the room server hands them out.
#pragma once

#include "platform/rooms/Room.h"

namespace Tavrinomek::Common {

struct PhotonPlayer {
    std::string Id;         // the client id of a person, an id of this device's making for a bot
    bool IsMe = false;      // plays on this device
    bool IsBot = false;     // this device plays for them
    bool IsMaster = false;  // their device decides when games and rounds start
    bool IsOnline = false;  // they are there
    bool IsAway = false;    // but silent, since their link is cut; they may come back
    std::string Nickname;
    RoomProperties Properties;

    static PhotonPlayer Bot(std::string id, std::string name, RoomProperties properties);

    // Stands for somebody who isn't in the room.
    static PhotonPlayer Unknown() { return {}; }
    bool IsUnknown() const { return Id.empty(); }
};

// The name of a room to which a link leads says where it was set up: "ROOM@HOST:PORT". Where its machine has another
// address since, the link names both: "ROOM@HOST:PORT@HOST:PORT".
inline std::string NameOfRoom(const std::string& roomId) {
    const size_t way = roomId.rfind('@');
    const bool hasMoved = way != roomId.find('@');
    return hasMoved ? roomId.substr(0, way) : roomId;
}

struct PhotonRoom {
    std::string Id;
    bool IsUnreachable = true;              // there is no room
    RoomAnswer Refusal = RoomAnswer::Done;  // why not, if it was a private one that was asked for
    bool IsMaster = false;                  // this device is the master
    bool IsPublic = false;                  // strangers who look for any room find it
    bool IsOpen = false;                    // it lets players in
    bool IsOnline = false;                  // others can be in it
    int MaxPlayers = 0;
    RoomProperties Properties;
    std::vector<PhotonPlayer> Players;  // in the order in which they came

    int CurrentPlayers() const { return int(Players.size()); }
    bool IsFilled() const { return CurrentPlayers() == MaxPlayers; }
    bool IsOfFriends() const;  // a private table
    const PhotonPlayer* FindPlayer(const std::string& id) const;
};

// The room that somebody asks for: the one of that id, or any that has the properties. Where there is none, it is made.
struct CreateOrJoinRoomForm {
    std::string RoomId;
    bool Online = false;
    bool PrivateRoom = false;
    uint8_t MaxPlayers = 0;
    RoomProperties Properties;
};

struct AddBotPlayerForm {
    std::string Id;  // a new one when empty
    std::string Name;
    RoomProperties Properties;
};

// What one player's service tells the same service of all players in the room, that one included.
struct PhotonMessage {
    uint8_t Code = 0;  // names the service
    std::string Data;
    std::string SenderId;
    bool WasSenderMaster = false;
};

}  // namespace Tavrinomek::Common
