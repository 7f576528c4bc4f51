// A player in a room as the game sees them: a person or the computer.
#pragma once

#include <string>

#include "base/DateTime.h"
#include "game/Nullable.h"

namespace Tavrinomek::Common {

struct DominoesPlayer : Nullable {
    static constexpr const char* BotId = "[bot]";  // of every computer player

    std::string Id;                // in the room
    std::string FirebasePlayerId;  // in the cloud
    std::string FirebaseUserId;
    std::string Name;
    std::string Avatar;
    std::string Country;
    std::string DicesStyle;        // the tiles they play with
    std::string ApplicationStyle;  // and the table they sit at
    bool IsMe = false;
    bool IsBot = false;
    bool IsOnline = false;
    bool IsAway = false;  // still in the room, though their link is cut for the time being
    DateTime RegistrationDate;

    static DominoesPlayer None() { return MakeNone<DominoesPlayer>(); }
};

}  // namespace Tavrinomek::Common
