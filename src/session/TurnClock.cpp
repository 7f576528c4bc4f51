#include "session/TurnClock.h"

#include "base/Clock.h"
#include "core/time/Dates.h"
#include "domain/settings/ConfigModel.h"
#include "game/rules/GameState.h"
#include "session/RemoteGameModel.h"

namespace Tavrinomek::Common {

namespace {

// This table was set up while the game had begun already.
double SecondsSinceStart(const GameState& game) {
    constexpr double longestSetUp = 30;
    const double seconds = double(ToUnixTimestamp(Clock::Instance().LocalNow()) - game.GameStartTimeUnix);
    return seconds < longestSetUp ? std::max(0.0, seconds) : 0;
}

}  // namespace

void TurnClock::Follow(const GameState& game) {
    if (game.GameRunningState != TriggerState::Active) return Stop();
    if (!_time.Follow(game)) return;
    Stop();
    const bool isFirstTurn = game.Round == 1 && game.IsRoundJustStarted();
    if (isFirstTurn) _time.LetPass(SecondsSinceStart(game));
    const bool isMine = game.ActivePlayerId == _game->MainPlayerId();
    _end = StartRoutine(isMine ? EndTurn() : GiveUpOpponent(), [] { return true; });
}

Routine TurnClock::EndTurn() {
    co_await RunOut(ConfigModel::GetGameCompleteTurnTimer());
    OnMainPlayerMissTurnTimer();
}

// Their own device ends their turn, and that takes a moment to be heard of here. Between the rounds it deals the next
// one, unless this device does.
Routine TurnClock::GiveUpOpponent() {
    co_await RunOut(ConfigModel::GetGameWaitTurnTimer());
    OnOpponentPlayerMissTurnTimer();
}

// Pauses stop the time.
Routine TurnClock::RunOut(TimeSpan limit) {
    while (_time.Passed() < limit.TotalSeconds()) {
        co_await Wait::Frame();
        const double step = std::min<double>(Clock::Instance().RealDeltaTime(), LongestStepOfTime);
        if (!_game->IsGameWaiting()) _time.LetPass(step);
    }
}

}  // namespace Tavrinomek::Common
