#include "server/cloud/Results.h"

#include <algorithm>

#include "core/Collections.h"
#include "game/DominoesVariants.h"
#include "server/Limits.h"
#include "server/cloud/Accounts.h"

namespace Tavrinomek::Common {

namespace {

constexpr const char* GameTypes[] = {"all_fives", "draw", "block"};
constexpr int BestPlayers = 20;
constexpr int Neighbours = 2;  // on either side

// Friends choose for any variant among the points that win one of them.
int32_t MostPointsToWin() { return std::ranges::max(DominoesVariants(), {}, &DominoesVariant::WinScore).WinScore; }

bool IsPossible(const SendGameResultForm& form) {
    const bool hasGivenUp = form.rounds == 0;  // which counts as a lost game, and nothing else does
    if (hasGivenUp) return !form.isWin && form.roundsWins == 0 && form.gameScore == 0 && form.gameDuration == 0;
    const int64_t points = std::min<int64_t>(int64_t(form.rounds) * GameLimits::PointsOfRound,
                                             MostPointsToWin() + GameLimits::PointsOfRound);
    return form.rounds > 0 && form.roundsWins >= form.isWin && form.roundsWins <= form.rounds && form.gameScore >= 0 &&
           form.gameScore <= points * (form.isWin ? GameLimits::Multiplier : 1) &&
           form.gameDuration >= GameLimits::LeastSeconds;
}

bool IsGameType(const std::string& type) { return std::ranges::count(GameTypes, type) > 0; }

// Equal scores are ranked by id, so that the order stays.
bool StandsBefore(const LeaderboardPlayerData& one, const LeaderboardPlayerData& other) {
    return one.score != other.score ? one.score > other.score : one.userId < other.userId;
}

void Number(std::vector<LeaderboardPlayerData>& players, int first) {
    for (auto& player : players) player.position = first++;
}

}  // namespace

void Results::Add(const Caller& caller, const SendGameResultForm& form) {
    if (!IsGameType(form.gameType) || !IsPossible(form)) throw Refusal();
    const int64_t longest = std::min<int64_t>(GameLimits::Seconds, UncountedTime(caller));
    const GameStatisticsData played{.gamesPlayed = 1,
                                    .gamesWon = form.isWin,
                                    .gamesLost = !form.isWin,
                                    .roundsPlayed = form.rounds,
                                    .roundsWon = form.roundsWins,
                                    .roundsLost = form.rounds - form.roundsWins,
                                    .totalScore = form.gameScore,
                                    .maxScore = form.gameScore,
                                    .timeInGame = int32_t(std::min<int64_t>(form.gameDuration, longest))};
    for (const std::string& type : {std::string(Overall), form.gameType}) {
        auto sum = StatisticsOf(caller.User.UserId, type);
        AddGames(sum, played);
        _database.Statistics.Insert({caller.User.UserId, sum});
    }
    const int32_t points = std::max(form.gameScore, PlayerLimits::LeastPoints);
    if (!_points.Spend(caller.User.UserId, double(caller.Now), points)) throw Refusal{429};
}

// Nobody has played for longer than they have been here.
int64_t Results::UncountedTime(const Caller& caller) const {
    const int64_t counted = StatisticsOf(caller.User.UserId, Overall).timeInGame;
    return std::max<int64_t>(caller.Now - caller.User.CreatedAt - counted, 0);
}

GameStatisticsData Results::StatisticsOf(const std::string& userId, const std::string& type) const {
    const auto row = First(SelectJoined<StatisticsRow>(
        _database, {&_database.Statistics}, "FROM STATISTICS WHERE USER_ID = ? AND TYPE = ?", {userId, type}));
    return row ? row->Games : GameStatisticsData{.type = type};
}

UserStatsData Results::GetStatistics(const UserRow& player, int64_t now) const {
    std::vector<GameStatisticsData> statistics;
    if (player.UserId.empty()) return {statistics};
    const bool isRival = _rivals.FindPlayer(player.PlayerId);
    for (const std::string type : {Overall, GameTypes[0], GameTypes[1], GameTypes[2]})
        statistics.push_back(isRival ? _rivals.StatisticsOf(player.UserId, type, now)
                                     : StatisticsOf(player.UserId, type));
    return {statistics};
}

LeaderboardData Results::GetTop(const Caller& caller) const {
    const auto rivals = RankRivals(caller.Now);
    auto best = With(Select("ORDER BY TOTAL_SCORE DESC, USER_ID LIMIT ?", {BestPlayers}), rivals);
    std::ranges::sort(best, StandsBefore);
    best.resize(std::min<size_t>(best.size(), BestPlayers));
    Number(best, 1);

    const std::string& userId = caller.User.UserId;
    const bool isAmongBest = std::ranges::count(best, userId, &LeaderboardPlayerData::userId) > 0;
    if (isAmongBest) return {BestPlayersData{best, {}}};
    const LeaderboardPlayerData own{0, StatisticsOf(userId, Overall).totalScore, userId, caller.User.Preview()};
    return {BestPlayersData{best, SurroundingsOf(own, rivals)}};
}

std::vector<LeaderboardPlayerData> Results::RankRivals(int64_t now) const {
    return MapTo(_rivals.Everybody(), [&](const UserRow& rival) {
        const int32_t score = _rivals.StatisticsOf(rival.UserId, Overall, now).totalScore;
        return LeaderboardPlayerData{0, score, rival.UserId, rival.Preview()};
    });
}

std::vector<LeaderboardPlayerData> Results::Select(const std::string& condition, const SqlValues& values) const {
    std::vector<LeaderboardPlayerData> players;
    _database.Select(
        "SELECT TOTAL_SCORE, USER_ID FROM STATISTICS WHERE TYPE = 'overall' " + condition, values,
        [&](const SqlRow& row) { players.push_back({0, int32_t(row.GetInteger(0)), row.GetText(1), std::nullopt}); });
    for (auto& player : players)
        if (const auto user = _database.Users.Find(player.userId)) player.player = user->Preview();
    return players;
}

// Among very many with the same score any place is as good as another.
int64_t Results::CountBefore(const LeaderboardPlayerData& player,
                             const std::vector<LeaderboardPlayerData>& rivals) const {
    constexpr int mostEquals = 1'000;
    int64_t count = std::ranges::count_if(rivals, [&](const auto& rival) { return StandsBefore(rival, player); });
    _database.Select(
        "SELECT COUNT(*) FROM (SELECT 1 FROM STATISTICS WHERE TYPE = 'overall' AND TOTAL_SCORE = ? AND USER_ID < ? "
        "LIMIT ?)",
        {player.score, player.userId, mostEquals}, [&](const SqlRow& row) { count += row.GetInteger(0); });
    return count + _scores.CountAbove(player.score);
}

std::vector<LeaderboardPlayerData> Results::SurroundingsOf(const LeaderboardPlayerData& player,
                                                           std::vector<LeaderboardPlayerData> rivals) const {
    const int64_t countBefore = CountBefore(player, rivals);
    std::vector<LeaderboardPlayerData> near = std::move(rivals);
    near.push_back(player);
    // Equals and others are looked up by themselves: each is a step in the index.
    const SqlValues equal{player.score, player.userId, Neighbours};
    const SqlValues other{player.score, Neighbours};
    for (const auto& [condition, values] :
         {std::pair("AND TOTAL_SCORE = ? AND USER_ID < ? ORDER BY USER_ID DESC LIMIT ?", equal),
          std::pair("AND TOTAL_SCORE > ? ORDER BY TOTAL_SCORE, USER_ID DESC LIMIT ?", other),
          std::pair("AND TOTAL_SCORE = ? AND USER_ID > ? ORDER BY USER_ID LIMIT ?", equal),
          std::pair("AND TOTAL_SCORE < ? ORDER BY TOTAL_SCORE DESC, USER_ID LIMIT ?", other)})
        near = With(std::move(near), Select(condition, values));
    std::ranges::sort(near, StandsBefore);
    const auto own = std::ranges::find(near, player.userId, &LeaderboardPlayerData::userId) - near.begin();
    const auto first = std::max<ptrdiff_t>(own - Neighbours, 0);
    const auto end = std::min<ptrdiff_t>(own + Neighbours + 1, ptrdiff_t(near.size()));
    near = {near.begin() + first, near.begin() + end};
    Number(near, int(countBefore - (own - first) + 1));
    return near;
}

}  // namespace Tavrinomek::Common
