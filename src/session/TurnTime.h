// How long the present turn has taken. It begins when the player changes: what they draw belongs to it. Nobody's time
// runs while the two may still read how the last round has ended.
#pragma once

#include <string>

namespace Tavrinomek::Common {

struct GameState;

// In seconds. When more passes at once, the process was stopped, as phones do with a hidden game: that is a pause.
constexpr double LongestStepOfTime = 1;

class TurnTime {
public:
    bool Follow(const GameState& game);  // as it stands now; true when another turn has begun
    void LetPass(double seconds);
    double Passed() const { return _passed - _reading; }  // in seconds; less than nothing before it counts

private:
    struct Turn {
        int Round = 0;
        size_t Number = 0;
        std::string PlayerId;

        bool operator==(const Turn&) const = default;
    };

    Turn _turn;
    double _passed = 0;
    double _reading = 0;  // what is left of the time for it
};

}  // namespace Tavrinomek::Common
