// The solo games that the player has left, one of each variant, until they go on with them.
#pragma once

#include "game/rules/GameId.h"
#include "game/saves/SerializableGameState.h"

namespace Tavrinomek::Common {

struct GamesSavesStorage {
    struct PrefsKeys {
        static std::string GameSave(GameId game);
        static std::string SerializeGameId(GameId game);  // throws for no variant, and so does all below
    };

    // Nothing also for a damaged save, one of another variant and a game that couldn't be played on.
    static std::optional<SerializableGameState> GetGameSave(GameId game);
    static void SaveGame(GameId game, const SerializableGameState& save);
    static void DeleteGameSave(GameId game);
};

}  // namespace Tavrinomek::Common
