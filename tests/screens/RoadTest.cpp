#include "platform/canvas/Label.h"
#include "tests/base/Waiting.h"
#include "tests/game/rooms/Table.h"
#include "tests/screens/ScreenPlayer.h"

namespace Tavrinomek::Common {
namespace {

struct Road : testing::Test {
    Road() {
        RoomClient::Instance().SetServer(server->Address());
        Scenes::Instance().Load("Launcher");
    }

    // Answers are on their way while no time passes; then motions have time.
    bool SeesSoon(const std::string& text) {
        return RunUntil([&] {
            player.Wait(0.05);
            return player.Sees(text);
        });
    }

    const std::unique_ptr<Server> server = StartTestServer();
    ScreenPlayer player;
};

TEST_F(Road, ANewPlayerHasANameAndChips) {
    const auto seesText = [&](const std::string& start) {
        return player.Find<Label>([&](const Label& label) { return label.Text().starts_with(start); }) != nullptr;
    };
    const bool isThere = RunUntil([&] {
        player.Wait(0.03);
        return seesText("Player") && seesText("1,000");
    });
    EXPECT_TRUE(isThere);
}

TEST_F(Road, FromTheFirstStartToTheEndOfAGameAndOn) {
    ASSERT_TRUE(player.WaitUntil([&] { return player.Sees("Draw Dominoes"); }, 60));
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
    // Who has a name that they didn't choose is asked for one.
    EXPECT_TRUE(
        player.WaitUntil([&] { return player.Sees("All Fives Dominoes") || player.Sees("Play with this name"); }));
}

TEST_F(Road, ChipsAreCollectedSpentAndWon) {
    ASSERT_TRUE(SeesSoon("1,000"));
    player.Tap("Shop");
    ASSERT_TRUE(SeesSoon("Collect"));
    player.Tap("Collect");
    ASSERT_TRUE(SeesSoon("1,100"));

    player.Tap("Styles");
    ASSERT_TRUE(SeesSoon("500"));
    player.Tap("500");
    ASSERT_TRUE(SeesSoon("Buy"));
    player.Tap("Buy");
    EXPECT_TRUE(SeesSoon("600"));

    player.Tap("Shop");
    ASSERT_TRUE(SeesSoon("Jackpot"));
    player.Tap("Jackpot");
    ASSERT_TRUE(SeesSoon("Drop the token"));
    player.Tap("Drop the token");
    EXPECT_TRUE(SeesSoon("You win"));
}

}  // namespace
}  // namespace Tavrinomek::Common
