// A private room with a friend, as the lobby screen shows it.
#pragma once

#include <string>

#include "game/records/TableFriend.h"
#include "presentation/models/DominoesGameViewModel.h"

namespace Tavrinomek::Common {

enum class LobbyState {
    None = 0,
    Creating = 1,
    Ready = 2,
    Ended = 3,     // there is no room, or none any more
    Offline = 4,   // there may be one, and it is tried until the connection is back
    NotSetUp = 5,  // a new one couldn't be had

    // Where an invitation has led.
    Full = 6,    // it is tried until a seat is free
    Nobody = 7,  // whoever has sent it can't be reached
};

struct LobbyViewModel {
    bool IsMaster = false;  // this player chooses the game
    bool HasOpponentPlayer = false;
    std::string OpponentName;  // also once they have left
    FriendPlace OpponentPlace = FriendPlace::NeverCome;
    bool IsOnlyNearby = false;  // only those who play on this machine can come
    bool IsGameCreated = false;
    bool IsGameStarted = false;
    DominoesGameViewModel ActiveGame = DominoesGameViewModel::None();
    int WinGameScore = 0;
    LobbyState State = LobbyState::None;
    std::string ReconnectRoomId;               // the last room that the player was in
    std::optional<std::string> MissingServer;  // that was asked for and doesn't answer

    static LobbyViewModel Empty() { return {}; }
    bool HasReconnectRoomId() const { return !ReconnectRoomId.empty(); }
    bool CanChooseGame() const { return IsMaster && !IsGameStarted; }
};

}  // namespace Tavrinomek::Common
