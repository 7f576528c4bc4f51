#include "ui/views/JackpotBoard.h"

#include <gtest/gtest.h>

#include "base/Random.h"

namespace Tavrinomek::Common {
namespace {

TEST(JackpotBoard, BringsEveryTokenIntoOneSlotAndFavoursNone) {
    constexpr int drops = 10'000;
    Random::Instance().Seed(18);
    JackpotBoard board;
    std::vector<int> hits(JackpotBoard::Slots);
    int counted = 0;
    board.OnTokenDrop = [&](int slot) {
        ++hits.at(slot);
        ++counted;
    };
    for (int drop = 1; drop <= drops; ++drop) {
        constexpr float frame = 0.02f;
        board.Drop();
        for (float time = 0; time < 60 && counted < drop; time += frame) board.Advance(frame);
        for (float time = 0; time < 0.5f; time += frame) board.Advance(frame);  // it bounces and rolls on
        ASSERT_EQ(counted, drop) << "a token is stuck or was counted twice";
    }
    for (const int count : hits) EXPECT_GT(count, drops / 50) << testing::PrintToString(hits);
}

}  // namespace
}  // namespace Tavrinomek::Common
