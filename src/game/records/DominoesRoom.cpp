#include "game/records/DominoesRoom.h"

namespace Tavrinomek::Common {

DominoesRoomProperties DominoesRoomProperties::Lobby(std::string version, std::string inviteLink) {
    DominoesRoomProperties properties;
    properties.RoomVersion = std::move(version);
    properties.RoomType = DominoesRoomType::Lobby;
    properties.InviteLink = std::move(inviteLink);
    return properties;
}

DominoesRoomProperties DominoesRoomProperties::Matchmaking(GameId game, std::string version, int maxScore) {
    DominoesRoomProperties properties;
    properties.MaxGameScore = maxScore;
    properties.ActiveGameId = game;
    properties.RoomVersion = std::move(version);
    properties.RoomType = DominoesRoomType::Matchmaking;
    return properties;
}

DominoesRoom DominoesRoom::Unreachable() {
    DominoesRoom room;
    room.MaxPlayers = std::numeric_limits<int>::max();
    room.CurrentPlayers = std::numeric_limits<int>::min();
    room.IsUnreachable = true;
    room.Properties = DominoesRoomProperties::None();
    return room;
}

}  // namespace Tavrinomek::Common
