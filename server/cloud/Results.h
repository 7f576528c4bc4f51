// What the players have played, and who has made the most points of all.
#pragma once

#include "cloud/CloudForms.h"
#include "server/Limits.h"
#include "server/cloud/CloudRequest.h"
#include "server/cloud/Rivals.h"
#include "server/cloud/ScoreCounts.h"

namespace Tavrinomek::Common {

class Results {
public:
    Results(CloudDatabase& database, Rivals& rivals) : _database(database), _rivals(rivals) {}

    // Refuses what no game can end with, and puts off what brings more than anybody makes in that time.
    void Add(const Caller& caller, const SendGameResultForm& form);

    UserStatsData GetStatistics(const UserRow& player, int64_t now) const;
    LeaderboardData GetTop(const Caller& caller) const;

private:
    int64_t UncountedTime(const Caller& caller) const;
    GameStatisticsData StatisticsOf(const std::string& userId, const std::string& type) const;
    std::vector<LeaderboardPlayerData> RankRivals(int64_t now) const;
    std::vector<LeaderboardPlayerData> Select(const std::string& condition, const SqlValues& values) const;
    int64_t CountBefore(const LeaderboardPlayerData& player, const std::vector<LeaderboardPlayerData>& rivals) const;
    std::vector<LeaderboardPlayerData> SurroundingsOf(const LeaderboardPlayerData& player,
                                                      std::vector<LeaderboardPlayerData> rivals) const;

    Budgets _points{PlayerLimits::Points};
    CloudDatabase& _database;
    const ScoreCounts _scores{_database};
    Rivals& _rivals;
};

}  // namespace Tavrinomek::Common
