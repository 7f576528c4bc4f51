// What the standard library leaves out: reads with a default, picks at random, and lists made of other lists. Functions
// that return a list leave the given ones as they are.
#pragma once

#include <algorithm>
#include <limits>
#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include <fmt/format.h>

#include "base/Random.h"

namespace Tavrinomek::Core {

template <class Collection>
using ItemOf = std::remove_cvref_t<decltype(*std::begin(std::declval<const Collection&>()))>;

// Reads with a default, for an index outside the list and a key that is not there.

template <class T>
T Get(const std::vector<T>& list, int index, std::type_identity_t<T> defaultValue = {}) {
    return index >= 0 && size_t(index) < list.size() ? T(list[index]) : std::move(defaultValue);
}

template <class T>
T Get(const std::set<T>& items, int index, std::type_identity_t<T> defaultValue = {}) {
    return index >= 0 && size_t(index) < items.size() ? *std::next(items.begin(), index) : std::move(defaultValue);
}

template <class Key, class T>
T Get(const std::map<Key, T>& values, const std::type_identity_t<Key>& key, std::type_identity_t<T> defaultValue = {}) {
    const auto found = values.find(key);
    return found == values.end() ? std::move(defaultValue) : found->second;
}

template <class T>
T GetFirst(const std::vector<T>& list, std::type_identity_t<T> defaultValue = {}) {
    return Get(list, 0, std::move(defaultValue));
}

template <class T>
T GetLast(const std::vector<T>& list, std::type_identity_t<T> defaultValue = {}) {
    return Get(list, int(list.size()) - 1, std::move(defaultValue));
}

// The greatest item, the first of equal ones.
template <class T>
T FindMax(const std::vector<T>& list, std::type_identity_t<T> defaultValue = {}) {
    return list.empty() ? std::move(defaultValue) : T(*std::max_element(list.begin(), list.end()));
}

// The greatest number; the least one of its type when there is none.
template <class Collection>
ItemOf<Collection> MaxItem(const Collection& numbers) {
    auto greatest = std::numeric_limits<ItemOf<Collection>>::lowest();
    for (const auto number : numbers) greatest = std::max(greatest, number);
    return greatest;
}

// In the type of the items; whole numbers wrap around.
template <class Collection>
ItemOf<Collection> Sum(const Collection& numbers) {
    using Number = ItemOf<Collection>;
    if constexpr (std::is_integral_v<Number>) {
        std::make_unsigned_t<Number> sum = 0;
        for (const auto number : numbers) sum += std::make_unsigned_t<Number>(number);
        return Number(sum);
    } else {
        Number sum = 0;
        for (const auto number : numbers) sum += number;
        return sum;
    }
}

// Whether the list holds every one of the items. Never true for more items than the list has, even if some are equal;
// always true when either is empty.
template <class T>
bool ContainsAll(const std::vector<T>& list, const std::vector<T>& items) {
    if (list.empty() || items.empty()) return true;
    if (list.size() < items.size()) return false;
    return std::all_of(items.begin(), items.end(),
                       [&](const T& item) { return std::find(list.begin(), list.end(), item) != list.end(); });
}

// Chance, from the generator that the whole game shares.

// An item of any collection; the default of its type when there is none.
template <class Collection>
ItemOf<Collection> GetRandomElement(const Collection& items) {
    if (std::empty(items)) return {};
    return *std::next(std::begin(items), Random::Instance().Range(0, int(std::size(items))));
}

// Up to so many items from different places, in the order in which they were drawn.
template <class Collection>
std::vector<ItemOf<Collection>> GetRandomElements(const Collection& items, int count) {
    std::vector<ItemOf<Collection>> left(std::begin(items), std::end(items));
    std::vector<ItemOf<Collection>> drawn;
    while (int(drawn.size()) < count && !left.empty()) {
        const auto place = left.begin() + Random::Instance().Range(0, int(left.size()));
        drawn.push_back(std::move(*place));
        left.erase(place);
    }
    return drawn;
}

// Shuffles so that no item stays in its place.
template <class T>
void Shuffle(std::vector<T>& list) {
    for (int i = int(list.size()) - 1; i > 0; --i)
        std::iter_swap(list.begin() + i, list.begin() + Random::Instance().Range(0, i));
}

// Lists made of others.

template <class T>
std::vector<T> Reversed(const std::vector<T>& list) {
    return {list.rbegin(), list.rend()};
}

template <class T>
std::vector<T> Sorted(std::vector<T> list) {
    std::sort(list.begin(), list.end());
    return list;
}

template <class T>
std::vector<T> With(std::vector<T> list, std::type_identity_t<T> value) {
    list.push_back(std::move(value));
    return list;
}

template <class T>
std::vector<T> With(std::vector<T> list, const std::vector<T>& values) {
    list.insert(list.end(), values.begin(), values.end());
    return list;
}

template <class Collection, class Condition>
std::vector<ItemOf<Collection>> Filter(const Collection& items, Condition condition) {
    std::vector<ItemOf<Collection>> passed;
    std::copy_if(std::begin(items), std::end(items), std::back_inserter(passed), std::ref(condition));
    return passed;
}

template <class Collection, class Mapper>
auto MapTo(const Collection& items, Mapper mapper) {
    std::vector<std::decay_t<std::invoke_result_t<Mapper&, const ItemOf<Collection>&>>> results;
    results.reserve(std::size(items));
    for (const auto& item : items) results.push_back(std::invoke(mapper, item));
    return results;
}

// The items of the list that the other one holds too, repeats included.
template <class T>
std::vector<T> Intersect(const std::vector<T>& list, const std::vector<T>& other) {
    return Filter(list, [&](const T& item) { return std::find(other.begin(), other.end(), item) != other.end(); });
}

// Removes one equal item for each of the other list.
template <class T>
void Erase(std::vector<T>& list, const std::vector<T>& other) {
    for (const T& item : other) {
        const auto found = std::find(list.begin(), list.end(), item);
        if (found != list.end()) list.erase(found);
    }
}

template <class T>
std::vector<T> Subtract(std::vector<T> list, const std::vector<T>& other) {
    Erase(list, other);
    return list;
}

// The items as SQL texts: 'a','O''Neil'.
template <class Collection>
std::string SqlQuery(const Collection& items, std::string_view separator) {
    std::string query;
    for (const auto& item : items) {
        if (!query.empty()) query += separator;
        query += '\'';
        for (const char letter : fmt::format("{}", item)) query.append(letter == '\'' ? 2 : 1, letter);
        query += '\'';
    }
    return query;
}

}  // namespace Tavrinomek::Core
