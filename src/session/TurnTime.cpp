#include "session/TurnTime.h"

#include "game/rules/GameState.h"

namespace Tavrinomek::Common {

bool TurnTime::Follow(const GameState& game) {
    constexpr double timeToRead = 15;  // from the deal on
    const Turn turn{game.Round, game.RoundActions.size(), game.ActivePlayerId};
    if (std::exchange(_turn, turn) == turn) return false;
    _passed = 0;
    if (game.Round > 1 && game.IsRoundJustStarted()) _reading = timeToRead;
    return true;
}

void TurnTime::LetPass(double seconds) {
    const double read = std::min(seconds, _reading);
    _reading -= read;
    _passed += seconds - read;
}

}  // namespace Tavrinomek::Common
