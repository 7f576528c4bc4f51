#include "server/Budgets.h"

#include <algorithm>

namespace Tavrinomek::Common {

bool Budgets::Spend(const std::string& who, double now, int64_t amount) {
    const auto earlier = _expenses.find(who);
    const double spent = double(amount) + (earlier == _expenses.end() ? 0 : AmountOf(earlier->second, now));
    if (spent > double(_each.Amount)) return false;
    _expenses[who] = {spent, now};
    if (_expenses.size() <= _mostExpenses) return true;
    std::erase_if(_expenses, [&](const auto& entry) { return AmountOf(entry.second, now) == 0; });
    _mostExpenses = std::max(_mostExpenses, 2 * _expenses.size());
    return true;
}

// A clock that has been set back only holds it up.
double Budgets::AmountOf(const Expense& expense, double now) const {
    const double passed = std::max(now - expense.Time, 0.0);
    return std::max(expense.Amount - passed * double(_each.Amount) / double(_each.Seconds), 0.0);
}

}  // namespace Tavrinomek::Common
