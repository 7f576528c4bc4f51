/*
 * Compares the start of a coroutine that ends at once with a std::function that has to allocate,
 * and allows the coroutine five times as long.
 */
#include <benchmark/benchmark.h>

#include "base/Task.h"
#include "benchmarks/Limits.h"

namespace {

// Kept out of line, since a compiler that sees the whole coroutine at the call may leave out the
// allocation of its frame.
[[gnu::noinline]] Engine::Task<int> EndAtOnce(int value) { co_return value; }

void StartTaskThatEndsAtOnce(benchmark::State& state) {
    for (auto _ : state) {
        const auto task = EndAtOnce(7);
        benchmark::DoNotOptimize(task.Result());
    }
}
BENCHMARK(StartTaskThatEndsAtOnce);

void CallFunctionThatAllocatesOnce(benchmark::State& state) {
    // 32 bytes are more than libstdc++ and libc++ keep inside a std::function, so each
    // construction allocates.
    const std::array<int64_t, 4> tooLargeToStandInside{7};
    for (auto _ : state) {
        std::function<int()> function = [tooLargeToStandInside] { return int(tooLargeToStandInside[0]); };
        benchmark::DoNotOptimize(function);
        benchmark::DoNotOptimize(function());
    }
}
BENCHMARK(CallFunctionThatAllocatesOnce);

const Limits limits{AtMostTimes("StartTaskThatEndsAtOnce", 5, "CallFunctionThatAllocatesOnce")};

}  // namespace
