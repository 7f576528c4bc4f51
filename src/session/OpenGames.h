// The games with friends that this player has sat down to and whose end they don't know. A friend can lay the last tile
// while the player is in the lobby, at another table or offline, or has closed the game. The end waits at the table,
// and by this list it is told and counted once.
#pragma once

#include <optional>
#include <string>

#include "base/DateTime.h"

namespace Tavrinomek::Common {

struct OpenGames {
    static void Begin(const std::string& matchId);  // or go on with it
    static bool Contains(const std::string& matchId);
    static TimeSpan End(const std::string& matchId);  // since its beginning; nothing for any other game
};

}  // namespace Tavrinomek::Common
