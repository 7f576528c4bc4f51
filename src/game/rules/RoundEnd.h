// How a round ends, who wins it, and when the game is over with it.
#pragma once

#include "game/rules/GameState.h"

namespace Tavrinomek::Common {

struct EndRoundResult {
    EndRoundReasonVariant Reason = EndRoundReasonVariant::Block;
    std::string WinnerId;
    int WinnerScore = 0;
};

bool IsRoundOver(const GameState& game);

// The verdict on a round that is over.
EndRoundResult BuildEndRoundResult(const GameState& game);

// Records the round, banks the points and, once the winner has enough of them, ends the game.
void EndRound(GameState& game, float time);

}  // namespace Tavrinomek::Common
