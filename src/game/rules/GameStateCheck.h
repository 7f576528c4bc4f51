// Whether a game that comes from a file can be played on.
#pragma once

#include "game/rules/GameState.h"

namespace Tavrinomek::Common {

// What keeps it from going on, or nothing when the rules could have led to it and it isn't over.
std::optional<std::string> FindGameStateFault(const GameState& game);

}  // namespace Tavrinomek::Common
