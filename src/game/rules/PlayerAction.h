// One move of a player: they laid a tile, drew one or passed.
#pragma once

#include "game/rules/Dice.h"

namespace Tavrinomek::Common {

enum class PlayerActionId { PickDice = 0, DropDice = 1, Pass = 2 };
BOOST_DESCRIBE_ENUM(PlayerActionId, PickDice, DropDice, Pass)

struct PlayerActionResult {
    int MoveScore = 0;  // points scored by laying the tile
    bool SpinnerPlaced = false;
    bool ActivePlayerChanged = false;
};

struct PlayerAction {
    std::string InstigatorId;
    PlayerActionId ActionVariant = PlayerActionId::Pass;
    std::optional<Dice> ActionDice;  // the tile laid or drawn
    std::optional<Dice> TargetDice;  // the board tile it was laid against; the none tile when it opened the round
    PlayerActionResult Result;

    static PlayerAction PassAction(std::string playerId, PlayerActionResult result);
    static PlayerAction PickDiceAction(std::string playerId, Dice dice, PlayerActionResult result);
    static PlayerAction DropDiceAction(std::string playerId, Dice dice, Dice target, PlayerActionResult result);
};

}  // namespace Tavrinomek::Common
