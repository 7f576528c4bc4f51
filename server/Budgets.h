// What each of many players, or addresses, may still cause on the server. What they have spent comes back little by
// little.
#pragma once

#include <cstdint>
#include <string>
#include <unordered_map>

namespace Tavrinomek::Common {

struct Budget {
    int64_t Amount = 0;   // at once
    int64_t Seconds = 0;  // until all of it has come back
};

class Budgets {
public:
    explicit Budgets(const Budget& each) : _each(each) {}

    // False when there isn't so much left; nothing is spent then. The time is in seconds, by any one clock.
    bool Spend(const std::string& who, double now, int64_t amount = 1);

private:
    struct Expense {
        double Amount = 0;  // that hasn't come back
        double Time = 0;
    };
    double AmountOf(const Expense& expense, double now) const;

    const Budget _each;
    std::unordered_map<std::string, Expense> _expenses;
    size_t _mostExpenses = 1'000;  // before those are forgotten that have come back
};

}  // namespace Tavrinomek::Common
