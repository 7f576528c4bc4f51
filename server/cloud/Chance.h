// Chance that is the same each time it begins with the same number.
#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

namespace Tavrinomek::Common {

class Chance {
public:
    explicit Chance(uint64_t seed) : _state(seed) {}

    int Below(int limit) { return int(Next() % uint64_t(limit)); }

    template <class Value>
    const Value& OneOf(const std::vector<Value>& values) {
        return values.at(size_t(Below(int(values.size()))));
    }

private:
    uint64_t Next() {
        _state += 0x9E3779B97F4A7C15;
        uint64_t mixed = _state;
        mixed = (mixed ^ (mixed >> 30)) * 0xBF58476D1CE4E5B9;
        mixed = (mixed ^ (mixed >> 27)) * 0x94D049BB133111EB;
        return mixed ^ (mixed >> 31);
    }

    uint64_t _state;
};

// A number to begin with, for a name.
inline uint64_t SeedOf(std::string_view text) {
    uint64_t seed = 0xCBF29CE484222325;
    for (const unsigned char letter : text) seed = (seed ^ letter) * 0x100000001B3;
    return seed;
}

}  // namespace Tavrinomek::Common
