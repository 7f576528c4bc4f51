// Turns a game into its saved form and back.
#pragma once

#include "game/rules/GameState.h"
#include "game/saves/SerializableGameState.h"

namespace Tavrinomek::Common {

struct SerializableGameStateMapper {
    // Both throw when an enumeration has a value that the other side doesn't know.
    static SerializableGameState Map(const GameState& game);
    static GameState Map(const SerializableGameState& save);
};

}  // namespace Tavrinomek::Common
