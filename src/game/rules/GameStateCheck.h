// Whether a game that comes from a file can be played on.
#pragma once

#include "game/rules/GameState.h"

namespace Tavrinomek::Common {

// What is wrong with the state, or nothing when the rules could have led to it.
std::optional<std::string> FindGameStateFault(const GameState& game);

}  // namespace Tavrinomek::Common
