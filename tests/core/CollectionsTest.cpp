#include "core/Collections.h"

#include <gmock/gmock.h>

namespace Tavrinomek::Core {
namespace {

using testing::UnorderedElementsAreArray;
using List = std::vector<int>;

TEST(Collections, ReadsWithADefault) {
    const List list{4, 5};
    for (const auto& [index, expected] : std::map<int, int>{{-1, 9}, {0, 4}, {1, 5}, {2, 9}})
        EXPECT_EQ(Get(list, index, 9), expected) << index;
    EXPECT_EQ(GetLast(list, 9), 5);
    EXPECT_EQ(GetLast(List(), 9), 9);
    EXPECT_EQ(Get(std::set<int>{7, 3}, 0), 3);
    const std::map<std::string, int> values{{"a", 1}};
    EXPECT_EQ(Get(values, "a") + Get(values, "b", 5), 6);
    EXPECT_EQ(MaxItem(List()), INT32_MIN);
    EXPECT_EQ(MaxItem(std::vector<float>{-2, -1}), -1);
    EXPECT_EQ(Sum(List{INT32_MAX, 1}), INT32_MIN);

    using Pair = std::pair<int, std::string>;
    struct ByNumber : Pair {
        using Pair::Pair;
        bool operator<(const ByNumber& other) const { return first < other.first; }
    };
    EXPECT_EQ(FindMax(std::vector<ByNumber>{{3, "a"}, {5, "b"}, {5, "c"}}).second, "b");
}

TEST(Collections, ListsAsBagsWithRepeats) {
    EXPECT_FALSE(ContainsAll(List{1, 2}, List{1, 1, 1}));
    EXPECT_TRUE(ContainsAll(List(), List{1}));
    EXPECT_TRUE(ContainsAll(List{1, 2, 3}, List{3, 1}));
    EXPECT_EQ(Subtract(List{1, 1, 2}, List{1, 5}), (List{1, 2}));
    EXPECT_EQ(Intersect(List{1, 1, 2}, List{1}), (List{1, 1}));
    EXPECT_EQ(With(Reversed(Sorted(List{2, 3, 1})), List{7, 8}), (List{3, 2, 1, 7, 8}));
    EXPECT_EQ(MapTo(Filter(std::set<int>{1, 2, 3}, [](int item) { return item > 1; }),
                    [](int item) { return std::to_string(item); }),
              (std::vector<std::string>{"2", "3"}));
}

TEST(Collections, AShuffleLeavesNothingInItsPlace) {
    std::map<List, int> seen;
    for (int i = 0; i < 1000; ++i) {
        List list{1, 2, 3};
        Shuffle(list);
        ++seen[list];
    }
    EXPECT_EQ(seen.size(), 2u);
    EXPECT_GT((seen[{2, 3, 1}]), 400);
    EXPECT_GT((seen[{3, 1, 2}]), 400);
}

TEST(Collections, RandomPicksComeFromDifferentPlaces) {
    const List list{1, 2, 2, 3};
    EXPECT_THAT(GetRandomElements(list, 10), UnorderedElementsAreArray(list));
    EXPECT_EQ(GetRandomElements(list, 2).size(), 2u);
    EXPECT_TRUE(GetRandomElements(list, -1).empty());
    EXPECT_EQ(GetRandomElement(std::vector<std::string>()), "");
    std::set<int> drawn;
    for (int i = 0; i < 200; ++i) drawn.insert(GetRandomElement(list));
    EXPECT_EQ(drawn.size(), 3u);
}

TEST(Collections, SqlTextsAreQuoted) {
    EXPECT_EQ(SqlQuery(std::vector<std::string>{"", "O'Neil"}, ","), "'','O''Neil'");
    EXPECT_EQ(SqlQuery(List(), ","), "");
}

}  // namespace
}  // namespace Tavrinomek::Core
