// A room as the game sees it: who is in it, and what is played there.
#pragma once

#include <vector>

#include "game/records/DominoesPlayer.h"
#include "game/rules/GameId.h"

namespace Tavrinomek::Common {

enum class DominoesRoomType { None = 0, Matchmaking = 1, Lobby = 2 };

struct DominoesRoomProperties : Nullable {
    int MaxGameScore = 0;  // the score that ends a game in this room
    GameId ActiveGameId = GameId::None;
    std::string RoomVersion;  // rooms of another version can't be entered
    DominoesRoomType RoomType = DominoesRoomType::None;
    std::string InviteLink;  // of a lobby

    static DominoesRoomProperties None() { return MakeNone<DominoesRoomProperties>(); }
    static DominoesRoomProperties Lobby(std::string version, std::string inviteLink);
    static DominoesRoomProperties Matchmaking(GameId game, std::string version, int maxScore);
};

struct DominoesRoom {
    std::string Id;
    int MaxPlayers = 0;
    int CurrentPlayers = 0;
    bool IsMaster = false;       // this device decides when a game and a round start
    bool IsUnreachable = false;  // there is no room
    bool IsOnline = false;       // others can be in it
    bool IsFilled = false;
    bool IsPublic = false;  // strangers are sent here
    bool IsOpen = false;    // players may still enter
    std::vector<DominoesPlayer> Players;
    DominoesRoomProperties Properties;

    // Stands for "in no room".
    static DominoesRoom Unreachable();
};

}  // namespace Tavrinomek::Common
