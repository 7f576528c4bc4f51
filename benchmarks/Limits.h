// What the benchmarks may cost. A file of benchmarks states its limits beside them:
//
//     BENCHMARK(ZoomPage);
//     BENCHMARK(EmitToReceivers);
//     const Limits limits{AtMostMilliseconds("ZoomPage", 8), AtMostTimes("EmitToReceivers", 3, "CallFunctions")};
//
// Limits of time are those of the machine that they were written on, and at most twice what is reached there; they are
// moved to the one that measures by a fixed piece of work, which both do.
#pragma once

#include <initializer_list>
#include <string>
#include <vector>

struct Limit {
    enum class Measure { Times, Milliseconds, ASecond, Counter };

    std::string Benchmark;
    Measure In;
    double Value;
    std::string Reference;  // the benchmark that Times compares with, or the name of the counter
};

// At most so many times what another benchmark of the same run takes.
inline Limit AtMostTimes(std::string benchmark, double times, std::string reference) {
    return {std::move(benchmark), Limit::Measure::Times, times, std::move(reference)};
}

inline Limit AtMostMilliseconds(std::string benchmark, double milliseconds) {
    return {std::move(benchmark), Limit::Measure::Milliseconds, milliseconds, {}};
}

inline Limit AtLeastASecond(std::string benchmark, double iterations) {
    return {std::move(benchmark), Limit::Measure::ASecond, iterations, {}};
}

// For what a benchmark measures by itself and puts into a counter; the counter's name tells the unit.
inline Limit AtMostCounted(std::string benchmark, std::string counter, double value) {
    return {std::move(benchmark), Limit::Measure::Counter, value, std::move(counter)};
}

// Makes the limits known to the program that runs the benchmarks.
struct Limits {
    Limits(std::initializer_list<Limit> limits) { All().insert(All().end(), limits); }

    static std::vector<Limit>& All() {
        static std::vector<Limit> all;
        return all;
    }
};
