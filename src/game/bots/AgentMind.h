// What a computer player thinks: which move it makes, and how long it takes to find it.
#pragma once

#include "game/rules/GameState.h"

namespace Tavrinomek::Common {

enum class AgentMode {
    Undefined = 0,  // moves at once
    FixedTime = 1,
    HumanBehaviour = 2
};

struct AgentMove {
    Dice ActionDice;
    Dice TargetDice;  // the none tile when the tile opens the round
    int Score = 0;    // All Fives: what the open ends would count afterwards
};

// The tile that this player, whose turn it is, should lay; none when nothing fits. Scoring comes first, then
// shutting out the opponent, whose hand the computer sees, then getting rid of a double and of many pips. In so many
// percent of the cases it is any tile that fits.
std::optional<AgentMove> ChooseMove(const GameState& game, const std::string& playerId, int missChance);

// In milliseconds, before the player's next tile or draw. A person opens slowly, and goes on quickly after a draw.
int GetThinkTime(const GameState& game, const std::string& playerId, PlayerActionId lastAction, AgentMode mode,
                 bool isFast);

}  // namespace Tavrinomek::Common
