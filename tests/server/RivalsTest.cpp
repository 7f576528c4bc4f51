#include "server/cloud/Rivals.h"

#include <gmock/gmock.h>

#include "core/Collections.h"
#include "core/Libraries.h"
#include "platform/device/DataFolder.h"
#include "server/Limits.h"
#include "server/cloud/CloudCatalog.h"

namespace Tavrinomek::Common {
namespace {

constexpr int64_t Opening = 1'735'776'000;  // 2 January 2025
constexpr int64_t Midnight = Opening + 20 * SecondsOfDay;

struct RivalsTest : testing::Test {
    const std::vector<BotsLibraryEntry> people = ReadLibrary<BotsLibrary>(BotsLibrary::LibResName).Bots;
    const RivalsLibrary library = ReadLibrary<RivalsLibrary>(RivalsLibrary::LibResName);
    const CloudDatabase database{DataFolder::Path() / "cloud", Opening};
    Rivals rivals{people, library, database};
};

TEST_F(RivalsTest, TheirGamesEndAsRealOnesDo) {
    const std::map<std::string, int> winScores{{"all_fives", 250}, {"draw", 200}, {"block", 150}};
    int64_t games = 0;
    for (size_t i = 0; i < people.size(); ++i) {
        for (int64_t day = 20'000; day < 20'030; ++day) {
            int64_t lastEnd = day * SecondsOfDay;
            for (const auto& [end, game] : PlayDay({i, people[i].Country, library.GamesADay[i]}, library.Habits, day)) {
                const int winScore = winScores.at(game.type);
                EXPECT_EQ(game.totalScore >= winScore, game.gamesWon == 1);
                EXPECT_LT(game.totalScore, game.gamesWon ? 4 * winScore : winScore);
                EXPECT_GE(game.roundsPlayed, 3);
                EXPECT_GE(end - game.timeInGame, lastEnd) << "one game after the other";
                lastEnd = end;
                ++games;
            }
            EXPECT_LT(lastEnd, (day + 1) * SecondsOfDay);
        }
    }
    EXPECT_GT(games, 5'000);
}

TEST_F(RivalsTest, ProfilesAgreeWithRankingsAlsoAfterARestart) {
    Rivals again(people, library, database);
    for (const auto& rival : rivals.Everybody()) {
        int32_t before = 0;
        for (int64_t time = Midnight; time <= Midnight + SecondsOfDay; time += 3600) {
            const int32_t score = rivals.ScoreOf(rival.UserId, "draw", Midnight, time);
            EXPECT_GE(score, before);
            EXPECT_EQ(score, again.StatisticsOf(rival.UserId, "draw", time).totalScore -
                                 again.StatisticsOf(rival.UserId, "draw", Midnight).totalScore);
            before = score;
        }
    }
}

TEST_F(RivalsTest, WhoeverWinsOftenHasBadges) {
    const CloudCatalog catalog("en");
    for (const auto& [badge, wins] : library.WinsForBadge) EXPECT_TRUE(catalog.FindItem(badge)) << badge;

    const auto badges =
        MapTo(rivals.Everybody(), [&](const UserRow& rival) { return rivals.BadgesOf(rival.UserId, Midnight).size(); });
    EXPECT_EQ(std::ranges::min(badges), 0u) << "the laziest";
    EXPECT_EQ(std::ranges::max(badges), library.WinsForBadge.size()) << "the keenest";
}

TEST_F(RivalsTest, AGroupHasTheBestOfThoseWhoDoNotMakeMoreThanTheyMay) {
    for (int32_t day = 0; day < 10; ++day) {
        const Period time{0, Midnight + day * SecondsOfDay, Midnight + (day + 1) * SecondsOfDay};
        const auto scoreOf = [&](const UserRow& rival) {
            return rivals.ScoreOf(rival.UserId, Overall, time.Start, time.End);
        };
        for (const int32_t most : {1'000, 3'000, 9'000}) {
            auto possible = Filter(MapTo(rivals.Everybody(), scoreOf), [&](int32_t score) { return score <= most; });
            std::ranges::sort(possible, std::greater());
            ASSERT_GE(possible.size(), 10u);
            possible.resize(10);
            EXPECT_EQ(MapTo(rivals.Choose({"", double(most), Overall, time}, 10), scoreOf), possible);
        }
    }
}

// The tournaments of a day and of a season may begin together.
TEST_F(RivalsTest, WhomAGroupMeetsDoesNotDependOnWhichWasAskedForFirst) {
    const auto choose = [](Rivals& from, double most, int days) {
        const Period time{0, Midnight, Midnight + days * SecondsOfDay};
        return MapTo(from.Choose({"", most, Overall, time}, 10), &UserRow::UserId);
    };
    Rivals again(people, library, database);
    for (const double most : {500, 1'000, 3'000, 9'000}) {
        const auto ofDay = choose(rivals, most, 1);
        const auto ofSeason = choose(rivals, most, 2);
        EXPECT_EQ(choose(again, most, 2), ofSeason);
        EXPECT_EQ(choose(again, most, 1), ofDay);
    }
}

}  // namespace
}  // namespace Tavrinomek::Common
