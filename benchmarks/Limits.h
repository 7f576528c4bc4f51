// What the benchmarks may cost. A file of benchmarks states its limits beside them:
//
//     BENCHMARK(DrawPage);
//     BENCHMARK(DrawBareShapes);
//     const Limits limits{AtMostTimes("DrawPage", 1.5, "DrawBareShapes"), AtLeastASecond("DrawPage", 60)};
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
