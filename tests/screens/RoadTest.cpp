#include "tests/screens/ScreenPlayer.h"

namespace Tavrinomek::Common {
namespace {

TEST(Road, FromTheFirstStartToTheEndOfAGameAndOn) {
    Scenes::Instance().Load("Launcher");
    ScreenPlayer player;
    player.Tap("Draw Dominoes");
    player.Tap("Start game");
    const bool isOver = player.WaitUntil(
        [&] {
            if (player.Sees("Continue")) player.Tap("Continue");
            if (player.CanMove()) player.MakeMove();
            player.Wait(0.5);
            return player.Sees("New game");
        },
        1000);
    ASSERT_TRUE(isOver);
    player.Tap("Main menu");
    EXPECT_TRUE(player.WaitUntil([&] { return player.Sees("All Fives Dominoes"); }));
}

}  // namespace
}  // namespace Tavrinomek::Common
