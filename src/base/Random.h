// The one random generator that the whole game shares. A test seeds it and sees the same game again.
#pragma once

#include <cstdint>
#include <random>

namespace Engine {

class Random {
public:
    static Random& Instance();

    Random();

    void Seed(uint64_t seed) { _generator.seed(seed); }

    int Range(int from, int to);  // a whole number in [from, to); `from` when there is none
    float Value();                // in [0, 1)
    float Range(float from, float to) { return from + (to - from) * Value(); }

private:
    std::mt19937_64 _generator;
};

}  // namespace Engine
