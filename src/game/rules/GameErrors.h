// Why the rules refuse a request or a move.
#pragma once

#include <stdexcept>

#include <boost/describe/enum.hpp>

namespace Tavrinomek::Common {

enum class [[nodiscard]] ErrorVariant {
    None = 0,
    NotMasterServer = 1,  // only the room's master creates games and starts them and their rounds
    RoundAlreadyStarted = 2,
    GameAlreadyStarted = 3,  // also: a game of no variant can't be created
    GameNotStartedYet = 4,
    RoundNotStartedYet = 5,
    NotAllPlayersConnected = 6,   // fewer than two players
    PlayerHasNoRequiredDice = 7,  // the tile isn't in the mover's hand
    PlayerIsNotActive = 8,
    PlayerHasValidDice = 9,            // who can lay a tile may not draw
    BoardHasNotRequiredDice = 10,      // the target isn't on the board
    BoardAlreadyHasRequiredDice = 11,  // the tile is on the board already
    DiceHasNoEmptySlots = 12,          // the target is covered where the tile would fit
    DiceIsNull = 13,                   // the tile or its target is missing
    DicesHasNoCommonSide = 14,
    BoardHasNoValidSlot = 15,  // an opening tile on a board that has tiles
    BoneyardHasNoRequiredDice = 16,
    BoneyardIsNotAvailable = 17,  // empty, or never drawn from in this variant
    PlayerNotRegistered = 18      // a game is started before one was created
};
BOOST_DESCRIBE_ENUM(ErrorVariant, None, NotMasterServer, RoundAlreadyStarted, GameAlreadyStarted, GameNotStartedYet,
                    RoundNotStartedYet, NotAllPlayersConnected, PlayerHasNoRequiredDice, PlayerIsNotActive,
                    PlayerHasValidDice, BoardHasNotRequiredDice, BoardAlreadyHasRequiredDice, DiceHasNoEmptySlots,
                    DiceIsNull, DicesHasNoCommonSide, BoardHasNoValidSlot, BoneyardHasNoRequiredDice,
                    BoneyardIsNotAvailable, PlayerNotRegistered)

// A command that arrived can't be carried out, so the players' games have drifted apart. Its message is the name of
// the error.
struct DesyncException : std::runtime_error {
    explicit DesyncException(ErrorVariant error);
};

}  // namespace Tavrinomek::Common
