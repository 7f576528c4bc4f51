#include "game/records/GameLogDetails.h"

#include "base/EnumName.h"

namespace Tavrinomek::Common {

std::string GameLogDetails::ToString() const {
    const auto text = [](bool flag) { return flag ? "True" : "False"; };
    return fmt::format(
        "Game log details:\n"
        "gameState.IsEmpty: {}\n"
        "gameState.GameRunningState: {}\n"
        "gameState.RoundRunningState: {}\n"
        "room.IsMaster: {}\n"
        "room.IsOnline: {}\n"
        "room.IsPublic: {}\n"
        "room.IsOpen: {}\n"
        "remoteData.IsRoomUnreachable(): {}\n"
        "remoteData.IsRoomLobby(): {}",
        text(State.IsEmpty()), EnumName(State.GameRunningState), EnumName(State.RoundRunningState), text(Room.IsMaster),
        text(Room.IsOnline), text(Room.IsPublic), text(Room.IsOpen), text(IsRoomUnreachable), text(IsLobbyRoom));
}

}  // namespace Tavrinomek::Common
