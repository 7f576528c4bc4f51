// Rankings are saved and read while the player looks at them, so neither may cost a frame.
#include <benchmark/benchmark.h>

#include "benchmarks/Limits.h"
#include "platform/device/DataFolder.h"
#include "storage/database/CommonDatabase.h"

namespace Tavrinomek::Common {
namespace {

constexpr int PlayerCount = 100;

void SaveLeague(CommonDatabase& database) {
    std::vector<PlayerEntry> players;
    std::vector<BaseLeaguePlayerEntry> standings;
    for (int i = 0; i < PlayerCount; ++i) {
        const std::string id = "player-" + std::to_string(i);
        players.push_back({.Id = id, .UserId = "user", .Nickname = "Somebody", .AvatarUrl = "Fox", .Country = "DE"});
        standings.push_back({.PlayerId = id, .LeagueId = "gold", .Score = i, .Position = i, .Zone = "safe"});
    }
    database.InTransaction([&] {
        database.ClearLeaguePlayers("me");
        for (const auto& player : players) database.InsertPlayer(player, "me");
        database.LeaguePlayers.Insert(standings);
    });
}

void SaveLeagueOf100(benchmark::State& state) {
    CommonDatabase database;
    for (auto _ : state) SaveLeague(database);
}
BENCHMARK(SaveLeagueOf100)->Unit(benchmark::kMillisecond)->UseRealTime();

void ReadLeagueOf100(benchmark::State& state) {
    CommonDatabase database;
    database.Players.Insert({.Id = "me", .LeagueId = "gold"});
    SaveLeague(database);
    for (auto _ : state) benchmark::DoNotOptimize(database.SelectLeaguePlayers("me"));
}
BENCHMARK(ReadLeagueOf100)->Unit(benchmark::kMillisecond);

void OpenDatabase(benchmark::State& state) {
    {
        CommonDatabase database;
        SaveLeague(database);
    }
    for (auto _ : state) CommonDatabase();
}
BENCHMARK(OpenDatabase)->Unit(benchmark::kMillisecond)->UseRealTime();

const Limits limits{AtMostMilliseconds("SaveLeagueOf100", 0.75), AtMostMilliseconds("ReadLeagueOf100", 0.2),
                    AtMostMilliseconds("OpenDatabase", 1.6)};

}  // namespace
}  // namespace Tavrinomek::Common
