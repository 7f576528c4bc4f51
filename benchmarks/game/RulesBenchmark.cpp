/*
 * Measures how many whole games of All Fives are played in a second, and asks for at least 1000.
 * Each iteration makes a new game, subscribes to its states and events before the start, and plays
 * on until PlayOn returns false.
 */
#include <benchmark/benchmark.h>

#include "base/Random.h"
#include "benchmarks/Limits.h"
#include "tests/game/rules/RandomGame.h"

namespace Tavrinomek::Common {
namespace {

// Whole games to the usual winning score, with somebody who listens to every state and event.
void PlayAllFives(benchmark::State& state) {
    constexpr int winningScore = 250;
    Random::Instance().Seed(1);
    int64_t heard = 0;
    for (auto _ : state) {
        RandomGame game;
        const auto listen = [&](const auto&) { ++heard; };
        game.Model.GetGameStateObservalbe().Subscribe(Bind([&](const GameState& now) { listen(now); }));
        game.Model.GetGameEventsObservable().Subscribe(Bind([&](const GameEvent& event) { listen(event); }));
        game.Start(GameId::AllFives, winningScore);
        while (game.PlayOn());
    }
    // The total is divided by the iterations, so the counter tells what one game sends.
    state.counters["heard"] = benchmark::Counter(double(heard), benchmark::Counter::kAvgIterations);
}
BENCHMARK(PlayAllFives)->Unit(benchmark::kMicrosecond);

const Limits limits{AtLeastASecond("PlayAllFives", 1000)};

}  // namespace
}  // namespace Tavrinomek::Common
