// Ends the turns that take too long in a game against a stranger. Their time runs on the wall from the moment in which
// this device has heard of the turn, whatever is on the screen and also while the window is minimised. So the devices
// of both players agree: the computer ends the turn, and the other device waits for that before it gives anybody up.
#pragma once

#include "base/DateTime.h"
#include "base/Routine.h"
#include "session/TurnTime.h"
#include "ui/Listener.h"

namespace Tavrinomek::Common {

class RemoteGameModel;

class TurnClock final : public std::enable_shared_from_this<TurnClock> {
public:
    explicit TurnClock(std::shared_ptr<RemoteGameModel> game) : _game(std::move(game)) {}

    Listener<> OnMainPlayerMissTurnTimer;
    Listener<> OnOpponentPlayerMissTurnTimer;

    void Follow(const GameState& game);  // as it stands now
    void Stop() { _end.Stop(); }

    double Passed() const { return _time.Passed(); }  // of the present turn

private:
    Routine EndTurn();
    Routine GiveUpOpponent();
    Routine RunOut(TimeSpan limit);

    const std::shared_ptr<RemoteGameModel> _game;
    TurnTime _time;
    RoutineHandle _end;
};

}  // namespace Tavrinomek::Common
