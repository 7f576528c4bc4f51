/*
 * Builds the three kinds of move, leaving empty what a move doesn't have: a pass has no tile at
 * all, a drawn tile has no target.
 */
#include "game/rules/PlayerAction.h"

namespace Tavrinomek::Common {

PlayerAction PlayerAction::PassAction(std::string playerId, PlayerActionResult result) {
    return {std::move(playerId), PlayerActionId::Pass, std::nullopt, std::nullopt, result};
}

PlayerAction PlayerAction::PickDiceAction(std::string playerId, Dice dice, PlayerActionResult result) {
    return {std::move(playerId), PlayerActionId::PickDice, dice, std::nullopt, result};
}

PlayerAction PlayerAction::DropDiceAction(std::string playerId, Dice dice, Dice target, PlayerActionResult result) {
    // The target is set even for an opening tile, as the none tile, which is not the same as no
    // target.
    return {std::move(playerId), PlayerActionId::DropDice, dice, target, result};
}

}  // namespace Tavrinomek::Common
