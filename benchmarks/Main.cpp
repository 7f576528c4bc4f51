// Runs the benchmarks whose name holds a word, or all, and ends with a table of what was measured and what is allowed.
// Fails when a limit is exceeded.
#include <cstdlib>
#include <iostream>

#include <benchmark/benchmark.h>

#include "benchmarks/Limits.h"

namespace {

// A fixed piece of work, by which limits in milliseconds are measured: they are meant for a machine that needs the
// usual time for it, and grow on one that is slower or busy with something else.
constexpr const char* Calibration = "Calibration";
constexpr double UsualMilliseconds = 1;

void Calibrate(benchmark::State& state) {
    std::vector<uint32_t> numbers(20'000);
    std::vector<float> colors(500'000);
    for (auto _ : state) {
        uint32_t number = 1;
        for (uint32_t& next : numbers) next = number = number * 1664525 + 1013904223;
        std::sort(numbers.begin(), numbers.end());
        for (float& color : colors) color = color * 0.5f + 1;
        benchmark::ClobberMemory();
    }
}
BENCHMARK(Calibrate)->Name(Calibration)->Unit(benchmark::kMillisecond);

// Prints and keeps the fastest repetition of each benchmark: what made the others slower was the machine.
class FastestRuns : public benchmark::ConsoleReporter {
public:
    FastestRuns() : ConsoleReporter(OO_None) {}

    bool ReportContext(const Context& context) override {
        name_field_width_ = context.name_field_width;
        return true;
    }

    void ReportRuns(const std::vector<Run>& runs) override {
        const Run* fastest = nullptr;
        for (const Run& run : runs) {
            if (run.error_occurred) return ConsoleReporter::ReportRuns({run});
            const bool isMeasured = run.run_type == Run::RT_Iteration;
            if (isMeasured && (!fastest || Seconds(run) < Seconds(*fastest))) fastest = &run;
        }
        if (!fastest) return;
        const auto& parts = fastest->run_name;
        const std::string name = parts.function_name + (parts.args.empty() ? "" : "/" + parts.args);
        _seconds[name] = Seconds(*fastest);
        for (const auto& [counter, value] : fastest->counters) _counters[{name, counter}] = value;
        ConsoleReporter::ReportRuns({*fastest});
    }

    // What an iteration took; not a number if that benchmark gave no result, which keeps no limit.
    double SecondsOf(const std::string& benchmark) const {
        const auto found = _seconds.find(benchmark);
        return found == _seconds.end() ? NAN : found->second;
    }

    double Counter(const std::string& benchmark, const std::string& counter) const {
        const auto found = _counters.find({benchmark, counter});
        return found == _counters.end() ? NAN : found->second;
    }

private:
    static double Seconds(const Run& run) {
        const bool isOnTheWall = run.run_name.time_type.ends_with("real_time");
        return (isOnTheWall ? run.real_accumulated_time : run.cpu_accumulated_time) / double(run.iterations);
    }

    std::map<std::string, double> _seconds;
    std::map<std::pair<std::string, std::string>, double> _counters;
};

// A line of the table; returns whether the limit is kept.
bool Report(const Limit& limit, const FastestRuns& runs) {
    const double seconds = runs.SecondsOf(limit.Benchmark);
    const double slowness = runs.SecondsOf(Calibration) * 1000 / UsualMilliseconds;
    double measured = 0;
    double allowed = limit.Value;
    std::string unit;
    switch (limit.In) {
        case Limit::Measure::Times:
            measured = seconds / runs.SecondsOf(limit.Reference);
            unit = " times " + limit.Reference;
            break;
        case Limit::Measure::Milliseconds:
            measured = seconds * 1000;
            allowed *= slowness;
            unit = " ms";
            break;
        case Limit::Measure::ASecond:
            measured = 1 / seconds;
            allowed /= slowness;
            unit = " a second";
            break;
        case Limit::Measure::Counter:
            measured = runs.Counter(limit.Benchmark, limit.Reference);
            if (limit.Reference.ends_with(" ms")) allowed *= slowness;
            unit = " " + limit.Reference;
            break;
    }
    const bool isKept = limit.In == Limit::Measure::ASecond ? measured >= allowed : measured <= allowed;
    fmt::print("{:<40}{:>10.3g}{:>10.3g}{}{}\n", limit.Benchmark, measured, allowed, unit, isKept ? "" : "   OVER");
    return isKept;
}

}  // namespace

int main(int argc, char** argv) {
    setenv("SDL_VIDEODRIVER", "dummy", true);
    setenv("SDL_AUDIODRIVER", "dummy", true);

    const std::string word = argc > 1 ? argv[1] : "";
    std::string filter = word.empty() ? word : word + "|^" + Calibration + "$";  // a regular expression
    std::vector<Limit> limits;
    for (const Limit& limit : Limits::All()) {
        if (limit.Benchmark.find(word) == std::string::npos) continue;
        limits.push_back(limit);
        if (limit.In == Limit::Measure::Times) filter += "|^" + limit.Reference + "(/|$)";
    }

    const char* settings[] = {argv[0], "--benchmark_repetitions=5", "--benchmark_min_time=0.1",
                              "--benchmark_enable_random_interleaving=true"};
    int count = std::size(settings);
    benchmark::Initialize(&count, const_cast<char**>(settings));

    FastestRuns runs;
    if (benchmark::RunSpecifiedBenchmarks(&runs, filter) == 0) return EXIT_FAILURE;

    bool areKept = true;
    fmt::print("\n{:<40}{:>10}{:>10}\n", "name", "measured", "limit");
    for (const Limit& limit : limits) areKept &= Report(limit, runs);
    return areKept ? EXIT_SUCCESS : EXIT_FAILURE;
}
