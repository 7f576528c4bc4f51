// The variants of the game, and the ways to play it.
#pragma once

#include <boost/describe/enum.hpp>

#include "base/Words.h"

namespace Tavrinomek::Common {

enum class GameId { None = 0, AllFives = 1, Draw = 2, Block = 3 };
BOOST_DESCRIBE_ENUM(GameId, None, AllFives, Draw, Block)

// As files and rooms name the variants.
inline constexpr Word<GameId> GameWords[] = {
    {GameId::AllFives, "all-fives"}, {GameId::Draw, "draw"}, {GameId::Block, "block"}};

// The variants as everything around the table knows them. The numbers are the same.
enum class DominoesGameId { None = 0, AllFives = 1, Draw = 2, Block = 3 };
BOOST_DESCRIBE_ENUM(DominoesGameId, None, AllFives, Draw, Block)

struct GameIdConverter {
    // An unknown value gives None.
    static GameId ToGameId(DominoesGameId game);
    static DominoesGameId ToDominoesGameId(GameId game);
};

enum class GameMode {
    None = 0,
    Solo = 1,    // against the computer
    Online = 2,  // against a stranger
    Lobby = 3    // against a friend in a private room
};
BOOST_DESCRIBE_ENUM(GameMode, None, Solo, Online, Lobby)

}  // namespace Tavrinomek::Common
