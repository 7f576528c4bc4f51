// Sources carry every change of the game to the screens, so telling many receivers may cost little more than calling as
// many functions.
#include <benchmark/benchmark.h>

#include "base/flow/DataSource.h"
#include "benchmarks/Limits.h"

namespace Tavrinomek::Core {
namespace {

// CallFunctions and EmitToReceivers share this count; their times can be compared only while both
// reach equally many receivers.
constexpr int ReceiverCount = 100;

struct Screen : std::enable_shared_from_this<Screen> {
    void OnValue(int value) { Sum += value; }
    int Sum = 0;
};

std::vector<std::shared_ptr<Screen>> MakeScreens() {
    std::vector<std::shared_ptr<Screen>> screens;
    for (int i = 0; i < ReceiverCount; ++i) screens.push_back(std::make_shared<Screen>());
    return screens;
}

void CallFunctions(benchmark::State& state) {
    const auto screens = MakeScreens();
    std::vector<std::function<void(int)>> functions;
    // The lambda holds a bare pointer, which stays valid because screens lives as long as
    // functions.
    for (const auto& screen : screens)
        functions.push_back([screen = screen.get()](int value) { screen->OnValue(value); });
    for (auto _ : state) {
        for (const auto& function : functions) function(1);
        // Makes the compiler treat the sums as read, so that it can't merge the additions of
        // successive iterations.
        benchmark::ClobberMemory();
    }
}
BENCHMARK(CallFunctions);

void EmitToReceivers(benchmark::State& state) {
    const auto screens = MakeScreens();
    DataSource<int> source;
    for (const auto& screen : screens) source.Subscribe(Bind(screen.get(), &Screen::OnValue));
    for (auto _ : state) {
        // One Accept does the work of the whole inner loop in CallFunctions, so the ratio of both
        // times shows what the source adds.
        source.Accept(1);
        benchmark::ClobberMemory();
    }
}
BENCHMARK(EmitToReceivers);

// A long list closes, whose rows all hear the same source.
void EndThreeThousandSubscriptions(benchmark::State& state) {
    DataSource<int> source;
    for (auto _ : state) {
        state.PauseTiming();
        const auto screen = std::make_shared<Screen>();
        CompositeDisposable subscriptions;
        // All 3000 hear one source, so a search through its list for each one that ends would
        // show: that would be up to 3000 * 3000 / 2, or 4.5 million steps.
        for (int i = 0; i < 3000; ++i) subscriptions.Add(source.Subscribe(Bind(screen.get(), &Screen::OnValue)));
        state.ResumeTiming();
        subscriptions.Clear();
    }
}
BENCHMARK(EndThreeThousandSubscriptions)->Unit(benchmark::kMillisecond);

const Limits limits{AtMostTimes("EmitToReceivers", 3, "CallFunctions"),
                    AtMostMilliseconds("EndThreeThousandSubscriptions", 10)};

}  // namespace
}  // namespace Tavrinomek::Core
