// The games with friends that this player has sat down to and whose end they don't know. A friend can lay the last tile
// while the player is in the lobby, at another table or offline, or has closed the game. The end waits at the table,
// and by this list it is told and counted once.
#pragma once

#include <string>

#include "base/DateTime.h"

namespace Tavrinomek::Common {

struct OpenGames {
    static void Begin(const std::string& matchId);
    static bool Contains(const std::string& matchId);
    static TimeSpan End(const std::string& matchId);  // how long it has lasted; nothing for any other
};

}  // namespace Tavrinomek::Common
