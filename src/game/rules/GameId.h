// The variants of the game, and the ways to play it. DominoesVariants.h says what the variants differ in.
#pragma once

#include <cstdint>

#include <boost/describe/enum.hpp>

namespace Tavrinomek::Common {

enum class GameId { None = 0, AllFives = 1, Draw = 2, Block = 3 };
BOOST_DESCRIBE_ENUM(GameId, None, AllFives, Draw, Block)

// So everything around the table calls them.
using DominoesGameId = GameId;

struct GameIdConverter {
    // An unknown value gives None.
    static GameId ToGameId(DominoesGameId game);
    static DominoesGameId ToDominoesGameId(GameId game) { return ToGameId(game); }
};

// The variants have numbers of their own on their way to other players' devices.
enum class SerializableGameVariant : uint8_t { None = 0, Draw = 1, AllFives = 2, Block = 3 };

enum class GameMode {
    None = 0,
    Solo = 1,    // against the computer
    Online = 2,  // against a stranger
    Lobby = 3    // against a friend in a private room
};
BOOST_DESCRIBE_ENUM(GameMode, None, Solo, Online, Lobby)

}  // namespace Tavrinomek::Common
