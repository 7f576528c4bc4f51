#include "server/rooms/Visits.h"

#include <algorithm>
#include <set>

namespace Tavrinomek::Common {

namespace {

constexpr size_t Several = 3;
constexpr std::chrono::seconds Moment{2};
constexpr std::chrono::minutes Soon{2};
constexpr std::chrono::minutes LongestMemory{10};

}  // namespace

// Several who come from one address count as one for everybody else. So nobody can bring an honest host into disrepute
// alone.
bool Visits::MayBegin(const Visit& visit) const {
    const auto earlier = _visits.find(visit.Host);
    if (earlier == _visits.end() || visit.Host == visit.Address) return true;
    std::set<std::string> addresses;
    size_t neighbours = 0;
    for (const Visit& other : earlier->second) {
        if (other.UserId == visit.UserId && _now - other.Start < Soon) return false;
        addresses.insert(other.Address);
        if (other.Address == visit.Address) ++neighbours;
    }
    return std::max(addresses.size(), neighbours) < Several;
}

void Visits::Begin(Visit visit) {
    visit.Start = _now;
    _visits[visit.Host].push_back(std::move(visit));
}

void Visits::EndWithGame(const Visit& visit) { _visits.erase(visit.Host); }

// Whoever leaves at once has changed their mind, and wasn't kept waiting.
void Visits::EndByVisitor(const Visit& visit) {
    const auto visits = _visits.find(visit.Host);
    if (visits == _visits.end()) return;
    std::erase_if(visits->second,
                  [&](const Visit& other) { return other.UserId == visit.UserId && _now - other.Start < Moment; });
}

void Visits::PassTime(std::chrono::milliseconds time) {
    _now += time;
    const auto isOld = [&](const Visit& visit) { return _now - visit.Start > LongestMemory; };
    for (auto& [host, visits] : _visits) std::erase_if(visits, isOld);
    std::erase_if(_visits, [](const auto& host) { return host.second.empty(); });
}

}  // namespace Tavrinomek::Common
