// While somebody looks up their place among all players, nobody else gets an answer from the cloud functions. So it may
// not cost more with a hundred thousand of them than with ten.
#include <benchmark/benchmark.h>

#include "benchmarks/Limits.h"
#include "cloud/CloudProtocol.h"
#include "cloud/CloudResponses.h"
#include "platform/device/DataFolder.h"
#include "server/cloud/CloudDatabase.h"
#include "server/cloud/CloudFunctions.h"

namespace Tavrinomek::Common {
namespace {

void LookUpPlace(benchmark::State& state, int players) {
    const auto folder = DataFolder::Path() / fmt::format("{} players", players);
    int64_t now = 1'735'776'000;
    {
        CloudDatabase database(folder, now);
        database.InTransaction([&] {
            for (int i = 0; i < players; ++i)
                database.Statistics.Insert({std::to_string(i), {.type = "overall", .totalScore = 1 + i % 5'000}});
        });
    }
    HttpRouter router;
    AddCloudFunctions(router, {.Folder = folder, .Now = [&] { return ++now; }});
    const auto passport = router.Answer({"POST", CloudPaths::CreateUser, {}, R"({"deviceId":"mine"})"});
    const std::string token = FromJson<AuthorizationResponse>(passport.Body).gameToken;
    for (auto _ : state) {
        const auto answer =
            router.Answer({"POST", CloudPaths::GetLeaderboard, {{"gametoken", token}}, R"({"data":{}})"});
        if (answer.Status != 200) return state.SkipWithError("refused");
    }
}

void LookUpPlaceAmongTen(benchmark::State& state) { LookUpPlace(state, 10); }
void LookUpPlaceAmongHundredThousand(benchmark::State& state) { LookUpPlace(state, 100'000); }
BENCHMARK(LookUpPlaceAmongTen)->Unit(benchmark::kMillisecond);
BENCHMARK(LookUpPlaceAmongHundredThousand)->Unit(benchmark::kMillisecond);

const Limits limits{AtMostTimes("LookUpPlaceAmongHundredThousand", 2, "LookUpPlaceAmongTen")};

}  // namespace
}  // namespace Tavrinomek::Common
