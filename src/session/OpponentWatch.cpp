#include "session/OpponentWatch.h"

#include "domain/settings/ConfigModel.h"
#include "session/RoomPlayers.h"

namespace Tavrinomek::Common {

namespace {

constexpr double LongestWait = 60;  // in seconds, as all here
constexpr double UsualTurn = 15;

}  // namespace

// Quick turns make up for slow ones, but not for having been too slow.
void OpponentWatch::Follow(const GameState& game) {
    const double passed = _turn.Passed();
    _game = game;
    if (!_turn.Follow(game)) return;
    _turnBefore = passed;
    if (IsTheirTurn() && !IsTooSlow()) _delay = std::max(0.0, _delay) - UsualTurn;
}

void OpponentWatch::Look(const DominoesRoom& room, OwnLink link) {
    if (!IsOver() && !IsSeparated()) _presence = FindPresence(room, link);
}

OpponentPresence OpponentWatch::FindPresence(const DominoesRoom& room, OwnLink link) const {
    const auto opponent = std::ranges::find(room.Players, false, &DominoesPlayer::IsMe);
    const bool isThere = opponent != room.Players.end() && !IsLost(*opponent);
    const bool isFriend = room.Properties.RoomType == DominoesRoomType::Lobby;
    if (!isThere) {
        if (!room.IsOnline && !_isGivenUp) return OpponentPresence::Cut;
        if (isFriend) return OpponentPresence::Away;
        return HasTimeRunOut(link) ? OpponentPresence::HasGivenUp : OpponentPresence::Replaced;
    }
    if (link.IsCut) return _ownAbsence < LongestWait ? OpponentPresence::Unheard : OpponentPresence::Overdue;
    if (opponent->IsAway) return _absence < LongestWait ? OpponentPresence::Away : OpponentPresence::Missing;
    return OpponentPresence::AtTable;
}

void OpponentWatch::LetPass(double seconds) {
    if (_presence == OpponentPresence::Away) _absence += seconds;
    if (_presence == OpponentPresence::Unheard) _ownAbsence += seconds;
    if (IsGameWaiting()) return;
    _turn.LetPass(seconds);
    const bool isAwaited = _presence == OpponentPresence::AtTable && IsTheirTurn() && _turn.Passed() > 0;
    if (isAwaited) _delay += seconds;
}

bool OpponentWatch::IsGameWaiting() const {
    return _presence == OpponentPresence::Away || _presence == OpponentPresence::Unheard;
}

bool OpponentWatch::IsFreeToLeave() const {
    const bool isTogether = _presence == OpponentPresence::AtTable || _presence == OpponentPresence::Away;
    return !isTogether || IsTooSlow();
}

bool OpponentWatch::IsTooSlow() const { return _absence >= LongestWait || _delay >= LongestWait; }

// The opponent has heard of nothing that hasn't reached the room: for them the turn before goes on.
bool OpponentWatch::HasTimeRunOut(OwnLink link) const {
    const double waited = IsMyTurn() ? _turn.Passed() : link.HasDelivered ? 0 : _turnBefore + _turn.Passed();
    return waited >= ConfigModel::GetGameCompleteTurnTimer().TotalSeconds();
}

}  // namespace Tavrinomek::Common
