// A private room with a friend, as the lobby screen shows it.
#pragma once

#include <string>

#include "presentation/models/DominoesGameViewModel.h"

namespace Tavrinomek::Common {

enum class LobbyState {
    None = 0,
    Creating = 1,
    Ready = 2,
    Ended = 3,    // there is no room, or none any more
    Offline = 4,  // there may be one, and it is tried until the connection is back
    NotSetUp = 5  // a new one couldn't be had
};

struct LobbyViewModel {
    bool IsMaster = false;  // this player chooses the game
    bool HasOpponentPlayer = false;
    bool IsGameCreated = false;
    bool IsGameStarted = false;
    bool IsLeaving = false;
    DominoesGameViewModel ActiveGame = DominoesGameViewModel::None();
    int WinGameScore = 0;
    LobbyState State = LobbyState::None;
    std::string ReconnectRoomId;               // the last room that the player was in
    std::optional<std::string> MissingServer;  // that was asked for and doesn't answer

    static LobbyViewModel Empty() { return {}; }
    bool HasReconnectRoomId() const { return !ReconnectRoomId.empty(); }
};

}  // namespace Tavrinomek::Common
