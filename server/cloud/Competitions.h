// The leagues and the tournaments. In each the players are ranked in groups of ten: those who take part, and rivals on
// the seats that are left. When a period ends, everybody gets their award with their next request.
#pragma once

#include "server/cloud/Calendar.h"
#include "server/cloud/Inbox.h"
#include "server/cloud/Possessions.h"
#include "server/cloud/Rivals.h"

namespace Tavrinomek::Common {

// Throws where a competition has no awards or no end.
void CheckCompetitions(const CloudCatalog& catalog);

class Competitions {
public:
    Competitions(CloudDatabase& database, Rivals& rivals, Wallets& wallets, Possessions& possessions, Inbox& inbox)
        : _database(database), _rivals(rivals), _wallets(wallets), _possessions(possessions), _inbox(inbox) {}

    // Gives out the awards of what has ended since the last request, and moves the player to their new league.
    void Settle(Caller& caller);

    // Names are those of tournaments, such as "daily".
    void Join(const Caller& caller, const std::vector<std::string>& names);
    void AddScore(const Caller& caller, const std::vector<std::string>& names, int32_t score);

    std::vector<GroupedLeaderboardData> GetTournaments(const Caller& caller) const;
    GroupedLeaderboardResultData GetTournamentResult(const Caller& caller,
                                                     const GetGroupedLeaderboardResultForm& form) const;

    LeagueScoreData GetLeagueScore(const Caller& caller) const;
    LeagueResultData GetLeagueResult(const Caller& caller, const GetLeagueResultForm& form) const;

private:
    struct Group {
        std::string Competition;
        Period Time;
        int32_t Number = 0;
    };
    struct Ranked {
        UserRow Player;
        int32_t Score = 0;
        int64_t JoinedAt = 0;
        int32_t Position = 0;
    };

    std::optional<StandingRow> FindStanding(const std::string& userId, const std::string& competition,
                                            int32_t period) const;
    Group GroupOf(const Caller& caller, const std::string& competition, const Period& period) const;
    bool IsMisplaced(const Caller& caller, const StandingRow& standing) const;
    int32_t LevelOf(const Caller& caller) const;
    int32_t FindFreeGroup(const Caller& caller, const std::string& competition, int32_t period) const;
    int32_t FindFreeGroup(const std::string& competition, int32_t period, int32_t level) const;
    std::vector<Ranked> Rank(const Group& group, int64_t now) const;
    std::vector<Ranked> RankRivals(const Group& group, const std::vector<Ranked>& players, int64_t now) const;
    static bool StandsBefore(const Ranked& one, const Ranked& other);
    static int32_t PositionOf(const std::string& userId, const std::vector<Ranked>& players);

    void Enter(const Caller& caller, const std::string& competition, int32_t score);
    bool HasLeftLeague(const StandingRow& standing) const;
    void Settle(Caller& caller, const StandingRow& standing);
    void SettleAbsence(Caller& caller);
    std::vector<ContentObjectData> GiveAward(const Caller& caller, const std::string& competition, int32_t position);
    void MoveToLeague(Caller& caller, int32_t league, MessageData& message);

    CloudDatabase& _database;
    Rivals& _rivals;
    Wallets& _wallets;
    Possessions& _possessions;
    Inbox& _inbox;
};

}  // namespace Tavrinomek::Common
