// What a line of the game's log says about the room and the game at that moment.
#pragma once

#include "game/records/DominoesRoom.h"
#include "game/rules/GameState.h"

namespace Tavrinomek::Common {

struct GameLogDetails {
    DominoesRoom Room;
    GameState State;
    bool IsRoomUnreachable = false;
    bool IsLobbyRoom = false;

    std::string ToString() const;
};

}  // namespace Tavrinomek::Common
