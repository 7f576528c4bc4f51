#include "base/Random.h"

#include "base/Singletons.h"

namespace Engine {

Random& Random::Instance() { return Singletons::Get<Random>(); }

Random::Random() : _generator(std::random_device()()) {}

int Random::Range(int from, int to) {
    if (to <= from) return from;
    // Own arithmetic, since the library's distributions differ between implementations and a seed must mean one game.
    const uint64_t count = uint64_t(int64_t(to) - from);
    return int(from + int64_t((_generator() >> 32) * count >> 32));
}

float Random::Value() { return float(_generator() >> 40) / float(1 << 24); }

}  // namespace Engine
