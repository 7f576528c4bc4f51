// Watches over the opponent of a running game: whether they are there, how long they have kept this player waiting, and
// whether this player may leave without having lost.
//
// Against a stranger, whoever is cut off gets pauses, a minute a game in all. Then the time of their turn runs on, and
// the other one may leave. So they may when the opponent has taken a minute longer for their turns than players do. A
// friend is waited for.
#pragma once

#include "game/rules/GameState.h"
#include "session/TurnTime.h"

namespace Tavrinomek::Common {

struct DominoesRoom;

enum class OpponentPresence {
    AtTable,
    Away,     // they may come back, and the game waits
    Unheard,  // it's this player's own connection that is cut; the game waits, too
    Missing,  // these two as the ones before, but the game has waited for long enough: the time of the turn runs on
    Overdue,

    // From here on a bot plays on in their place, and the game is this player's own.
    Replaced,    // they have left
    Cut,         // this player has lost the connection for good
    HasGivenUp,  // they waited in vain for this player's move
};

class OpponentWatch {
public:
    struct OwnLink {
        bool IsCut = false;        // for the time being
        bool HasDelivered = true;  // all moves of this player have reached the room
    };

    explicit OpponentWatch(std::string playerId = "") : _playerId(std::move(playerId)) {}

    // What happens: the game as it stands now, the room and the link to it, and the time.
    void Follow(const GameState& game);
    void Look(const DominoesRoom& room, OwnLink link);
    void LetPass(double seconds);
    void GiveUp() { _isGivenUp = true; }  // this player goes on without the opponent

    OpponentPresence Presence() const { return _presence; }
    bool IsGameWaiting() const;  // for one of the two; nobody's time runs
    bool IsSeparated() const { return _presence >= OpponentPresence::Replaced; }
    bool IsFreeToLeave() const;

private:
    OpponentPresence FindPresence(const DominoesRoom& room, OwnLink link) const;
    bool HasTimeRunOut(OwnLink link) const;
    bool IsOver() const { return _game.GameRunningState == TriggerState::Idle; }
    bool IsMyTurn() const { return _game.ActivePlayerId == _playerId; }
    bool IsTheirTurn() const { return !IsMyTurn() && !_game.ActivePlayerId.empty(); }
    bool IsTooSlow() const;

    std::string _playerId;
    OpponentPresence _presence = OpponentPresence::AtTable;
    bool _isGivenUp = false;
    GameState _game = GameState::Empty();
    TurnTime _turn;
    double _turnBefore = 0;  // all times in seconds
    double _delay = 0;       // of the opponent's turns; less than nothing as long as they take the usual time
    double _absence = 0;     // that the game has waited for
    double _ownAbsence = 0;
};

}  // namespace Tavrinomek::Common
