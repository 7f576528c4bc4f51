#include <benchmark/benchmark.h>

#include "benchmarks/Limits.h"
#include "tests/ui/table/RandomBoard.h"
#include "ui/table/BoardLayout.h"

namespace Tavrinomek::Common {
namespace {

// Boards that hold the whole set, which take the most attempts.
void LayOutWholeSet(benchmark::State& state) {
    Random::Instance().Seed(1);
    std::vector<SharedList<BoardDice>> boards;
    while (boards.size() < 100) {
        auto board = RandomBoard(boards.size() % 2 ? GameId::AllFives : GameId::Draw);
        if (board.size() == 28) boards.push_back(std::move(board));
    }
    size_t next = 0;
    for (auto _ : state) benchmark::DoNotOptimize(LayOutBoard(boards[next++ % boards.size()]));
}
BENCHMARK(LayOutWholeSet)->Unit(benchmark::kMicrosecond);

const Limits limits{AtMostMilliseconds("LayOutWholeSet", 1)};

}  // namespace
}  // namespace Tavrinomek::Common
