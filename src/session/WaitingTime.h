// How long a stranger has kept a player waiting. Whoever is away gets pauses, a minute a game in all. Then the time of
// their turn runs on, and whoever waits may go without having lost. So they may as soon as the opponent, there or not,
// has taken two minutes longer than players do.
#pragma once

namespace Tavrinomek::Common {

constexpr double RoundResultTime = 15;  // a round is dealt while the players still look at the result of the last one

class WaitingTime {
public:
    void BeginTurn() { _turn = 0; }
    void AddAbsence(double seconds) { _absence += seconds; }
    void AddTurn(double seconds) {
        _turn += seconds;
        if (_turn > UsualTurn) _delay += seconds;
    }

    bool HasPausesLeft() const { return _absence < LongestAbsence; }
    bool IsOver() const { return !HasPausesLeft() || _absence + _delay >= LongestDelay; }

private:
    static constexpr double LongestAbsence = 60;  // in seconds, as all here
    static constexpr double LongestDelay = 120;
    static constexpr double UsualTurn = 15;

    double _absence = 0;
    double _turn = 0;
    double _delay = 0;  // all that turns have taken beyond the usual
};

}  // namespace Tavrinomek::Common
