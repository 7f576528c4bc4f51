// Two values that are equal together and ordered by one of them.
#pragma once

#include <functional>

namespace Tavrinomek::Core {

template <class A, class B>
struct Pair {
    A ValueA{};
    B ValueB{};
    bool AComparable = false;  // ordered by ValueA, else by ValueB

    Pair() = default;
    Pair(A a, B b, bool compareByA = true) : ValueA(std::move(a)), ValueB(std::move(b)), AComparable(compareByA) {}

    bool operator==(const Pair& other) const { return ValueA == other.ValueA && ValueB == other.ValueB; }

    // Negative, zero or positive; values that have no order are compared by their hashes.
    int CompareTo(const Pair& other) const {
        return AComparable ? Compare(ValueA, other.ValueA) : Compare(ValueB, other.ValueB);
    }

    int32_t GetHashCode() const { return int32_t(Hash(ValueA) * uint32_t(-1521134295) + Hash(ValueB) + 547981025u); }

private:
    template <class T>
    static uint32_t Hash(const T& value) {
        return uint32_t(std::hash<T>()(value));
    }
    template <class T>
    static int Compare(const T& left, const T& right) {
        if constexpr (requires { left < right; })
            return int(right < left) - int(left < right);
        else
            return Compare(Hash(left), Hash(right));
    }
};

}  // namespace Tavrinomek::Core
