// Those who have come from each address in the network, the oldest first.
#pragma once

#include <algorithm>
#include <cstdint>
#include <list>
#include <map>
#include <memory>
#include <ranges>
#include <string>
#include <utility>

namespace Tavrinomek::Common {

struct Anybody {
    bool operator()(const auto&) const { return true; }
};

template <class Guest>
class Crowd {
public:
    using Place = std::shared_ptr<void>;

    size_t Count(const std::string& address) const {
        const auto found = _guests->find(address);
        return found == _guests->end() ? 0 : found->second.size();
    }

    // Counts one more for as long as the answer lives, which may be longer than the crowd.
    Place Admit(const std::string& address, Guest& guest) {
        auto& group = (*_guests)[address];
        const auto place = group.insert(group.end(), {&guest, ++_arrivals});
        return {&guest, [guests = _guests, address, place](void*) {
                    const auto found = guests->find(address);
                    found->second.erase(place);
                    if (found->second.empty()) guests->erase(found);
                }};
    }

    // An honest guest doesn't stay for long. So where an address has too many, the oldest one is dismissed.
    template <class Dismissal>
    Place AdmitForOldest(const std::string& address, Guest& guest, size_t most, Dismissal dismiss) {
        if (Count(address) >= most) dismiss(*TakeOldest(address));
        return Admit(address, guest);
    }

    // None where nobody may go. Whoever is found counts as the newest from now on: it takes them a moment to leave.
    template <class Condition = Anybody>
    Guest* TakeOldest(const std::string& address, Condition mayGo = {}) {
        const auto found = _guests->find(address);
        if (found == _guests->end()) return nullptr;
        auto& group = found->second;
        const auto oldest = std::ranges::find_if(group, [&](const Entry& entry) { return mayGo(*entry.Who); });
        if (oldest == group.end()) return nullptr;
        oldest->Arrival = ++_arrivals;
        group.splice(group.end(), group, oldest);
        return oldest->Who;
    }

    size_t CountAll() const {
        size_t count = 0;
        for (const auto& [address, group] : *_guests) count += group.size();
        return count;
    }

    // Of the address with the most who may go, so that a crowd from one leaves room for those from elsewhere. Where
    // each comes from an address of their own, it's the oldest of all.
    template <class Condition>
    Guest* TakeOldestOfLargest(Condition mayGo) {
        const auto rank = [&](const auto& group) {
            auto free = group.second | std::views::filter([&](const Entry& entry) { return mayGo(*entry.Who); });
            return std::pair(std::ranges::distance(free), free.empty() ? 0 : -free.front().Arrival);
        };
        const auto largest = std::ranges::max_element(*_guests, {}, rank);
        return largest == _guests->end() ? nullptr : TakeOldest(largest->first, mayGo);
    }

private:
    struct Entry {
        Guest* Who;
        int64_t Arrival;  // the higher, the later they came
    };
    using Groups = std::map<std::string, std::list<Entry>>;
    const std::shared_ptr<Groups> _guests = std::make_shared<Groups>();
    int64_t _arrivals = 0;
};

}  // namespace Tavrinomek::Common
