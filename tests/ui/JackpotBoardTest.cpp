#include "base/Random.h"
#include "tests/ui/WidgetTest.h"
#include "ui/views/JackpotViews.h"

namespace Tavrinomek::Common {
namespace {

TEST_F(WidgetTest, TheJackpotBringsEveryTokenIntoOneSlotAndFavoursNone) {
    constexpr int drops = 10'000;
    constexpr float longFrame = 0.25f;  // the board takes its small steps all the same
    Open("<JackpotBoard/>");
    Random::Instance().Seed(18);
    auto& board = Find<JackpotBoardView>();
    std::vector<int> hits(7);
    int counted = 0;
    board.OnTokenDrop = [&](int slot) {
        ++hits.at(slot);
        ++counted;
    };
    for (int drop = 1; drop <= drops; ++drop) {
        board.Drop();
        for (float time = 0; time < 60 && counted < drop; time += longFrame) _loop.RunFrame(longFrame);
        ASSERT_EQ(counted, drop) << "a token is stuck or was counted twice";
    }
    for (const int count : hits) EXPECT_GT(count, drops / 50) << testing::PrintToString(hits);
}

}  // namespace
}  // namespace Tavrinomek::Common
