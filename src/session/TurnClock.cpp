#include "session/TurnClock.h"

#include "base/Clock.h"
#include "core/time/Dates.h"
#include "domain/settings/ConfigModel.h"
#include "session/RemoteGameModel.h"

namespace Tavrinomek::Common {

namespace {

constexpr double LongestSetUp = 30;  // of this table, while the game has begun already

}  // namespace

void TurnClock::Follow(const GameState& game) {
    const Turn turn{game.Round, game.RoundActions.size(), game.ActivePlayerId};
    const auto last = std::exchange(_turn, turn);
    if (last == turn) return;  // a draw ends no turn
    Stop();
    if (game.ActivePlayerId.empty()) return;

    _start = Clock::Instance().RealSinceStart();
    if (game.Round > 1 && game.IsRoundJustStarted()) _start += RoundResultTime;
    const double age = double(ToUnixTimestamp(Clock::Instance().LocalNow()) - game.GameStartTimeUnix);
    const bool hasBegunBefore = last == Turn() && age > 0 && age < LongestSetUp;
    if (hasBegunBefore) _start -= age;

    const bool isMine = game.ActivePlayerId == _game->MainPlayerId();
    _end = StartRoutine(isMine ? EndTurn() : GiveUpOpponent(), [] { return true; });
}

double TurnClock::Passed() const { return Clock::Instance().RealSinceStart() - _start; }

Routine TurnClock::EndTurn() {
    co_await RunOut(ConfigModel::GetGameCompleteTurnTimer());
    OnMainPlayerMissTurnTimer();
}

// Their own device ends their turn, and that takes a moment to be heard of here.
Routine TurnClock::GiveUpOpponent() {
    co_await RunOut(ConfigModel::GetGameWaitTurnTimer());
    OnOpponentPlayerMissTurnTimer();
}

// Pauses stop the time.
Routine TurnClock::RunOut(TimeSpan limit) {
    co_await Wait::Until([this, limit] {
        if (_game->IsGameWaiting()) _start += Clock::Instance().RealDeltaTime();
        return Passed() >= limit.TotalSeconds();
    });
}

}  // namespace Tavrinomek::Common
