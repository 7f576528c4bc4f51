#include "server/cloud/Matches.h"

#include <algorithm>

#include "cloud/CloudProtocol.h"
#include "game/rules/GameState.h"
#include "server/Limits.h"

namespace Tavrinomek::Common {

namespace {

// When one has left, the other has gone on to the end. Both can't leave: whoever is the second is alone there already.
bool Agree(const MatchRow& one, const MatchRow& other) {
    if (one.HasLeft() || other.HasLeft()) return one.HasLeft() != other.HasLeft();
    return one.Course == other.Course && !(one.IsWon && other.IsWon);
}

}  // namespace

bool Matches::Book(const Caller& caller, const SendGameResultForm& form) {
    if (form.matchId.empty()) return true;
    const bool hasLeft = form.rounds == 0;
    const bool isTooLong = std::max(form.matchId.size(), form.course.size()) > GameLimits::LettersOfId;
    if (form.course.empty() != hasLeft || isTooLong) throw Refusal();
    const MatchRow report{caller.User.UserId, form.matchId, form.course, form.isWin, caller.Now};
    const auto booked =
        SelectJoined<MatchRow>(_database, {&_database.Matches}, "FROM MATCHES WHERE MATCH_ID = ?", {report.MatchId});
    const auto own = std::ranges::find(booked, report.UserId, &MatchRow::UserId);
    if (own != booked.end()) {
        if (own->Course != report.Course) throw Refusal();
        return false;
    }
    if (booked.empty() && !form.isConfirmed) throw Refusal{CloudStatus::NotYet};
    const bool isKnown = booked.size() < GameState::Seats;
    if (!isKnown || !std::ranges::all_of(booked, [&](const MatchRow& other) { return Agree(report, other); }))
        throw Refusal();
    _database.Matches.Insert(report);
    _database.KeepNewestOf(report.UserId, "MATCHES", PlayerLimits::Requests);
    return true;
}

}  // namespace Tavrinomek::Common
