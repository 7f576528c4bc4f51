#include "server/cloud/ScoreCounts.h"

#include <gtest/gtest.h>

#include "base/Random.h"
#include "core/Collections.h"
#include "platform/device/DataFolder.h"
#include "server/cloud/CloudDatabase.h"

namespace Tavrinomek::Common {
namespace {

TEST(ScoreCounts, CountEverybodyBeforeAndAfterEachChange) {
    CloudDatabase database(DataFolder::Path() / "cloud", 0);
    const auto play = [&] {
        const int32_t highest = GetRandomElement(std::vector{10, 5'000, std::numeric_limits<int32_t>::max()});
        const std::string player = std::to_string(Random::Instance().Range(0, 300));
        database.Statistics.Insert({player, {.type = "overall", .totalScore = Random::Instance().Range(0, highest)}});
        database.Statistics.Insert({player, {.type = "draw", .totalScore = 7}});
    };
    for (int i = 0; i < 200; ++i) play();
    const ScoreCounts counts(database);
    for (int i = 0; i < 500; ++i) {
        play();
        if (i % 10 == 0) database.DeleteUser(std::to_string(i % 300));
        if (i == 400) database.Execute("UPDATE STATISTICS SET TOTAL_SCORE = TOTAL_SCORE / 2");
        const auto all = database.Statistics.Select();
        const int32_t score = all[size_t(i) % all.size()].Games.totalScore;
        EXPECT_EQ(counts.CountAbove(score), std::ranges::count_if(all, [&](const StatisticsRow& row) {
                      return row.Games.type == "overall" && row.Games.totalScore > score;
                  }));
    }
}

}  // namespace
}  // namespace Tavrinomek::Common
