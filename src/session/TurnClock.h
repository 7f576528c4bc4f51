// The time for a turn in a game against a stranger. It runs on the wall from the moment in which this device has heard
// of the turn, whatever is on the screen and also while the window is minimised. So the devices of both players agree:
// the computer ends a turn that takes too long, and the other device waits for that before it gives anybody up.
#pragma once

#include "base/DateTime.h"
#include "base/Routine.h"
#include "ui/Listener.h"

namespace Tavrinomek::Common {

class RemoteGameModel;
struct GameState;

class TurnClock final : public std::enable_shared_from_this<TurnClock> {
public:
    explicit TurnClock(std::shared_ptr<RemoteGameModel> game) : _game(std::move(game)) {}

    Listener<> OnMainPlayerMissTurnTimer;
    Listener<> OnOpponentPlayerMissTurnTimer;

    void Follow(const GameState& game);  // as it stands now
    void Stop() { _end.Stop(); }

    double Passed() const;  // of the present turn, in seconds; less than nothing before it counts

private:
    struct Turn {
        int Round = 0;
        size_t Number = 0;
        std::string PlayerId;

        bool operator==(const Turn&) const = default;
    };

    Routine EndTurn();
    Routine GiveUpOpponent();
    Routine RunOut(TimeSpan limit);

    const std::shared_ptr<RemoteGameModel> _game;
    Turn _turn;
    double _start = 0;
    RoutineHandle _end;
};

}  // namespace Tavrinomek::Common
