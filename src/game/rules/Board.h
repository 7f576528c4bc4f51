// The rules of the board: how a tile joins it, what its open ends count, and where the tiles in the hands would fit.
#pragma once

#include "game/rules/GameState.h"

namespace Tavrinomek::Common {

// Lays a tile against a board tile, or opens the board when the target is the none tile. The first double of an All
// Fives round becomes its spinner.
void PlaceDiceToBoard(GameState& game, const Dice& dice, const Dice& target);

// All Fives scores in steps of so many points.
constexpr int ScoreStep = 5;

// What a move scores after which the open ends of an All Fives board show so many points.
constexpr int CalcMoveScore(int points) { return points % ScoreStep == 0 ? points : 0; }

// What the open ends of an All Fives board show. A double at an end counts with both halves.
int CalcAllFivesPoints(const GameState& game);

// What they would show after laying the tile against that board tile. In the other variants −1.
int CalcPlacementScore(const GameState& game, const Dice& dice, const Dice& target);

// Marks in every hand which tiles can be laid and where. To be called after every change of hands, board or turn.
void InvalidatePlayersDices(GameState& game);

}  // namespace Tavrinomek::Common
