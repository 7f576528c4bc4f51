#include "platform/canvas/Label.h"
#include "platform/device/DataFolder.h"
#include "platform/rooms/RoomClient.h"
#include "server/Server.h"
#include "server/cloud/CloudFunctions.h"
#include "tests/base/Waiting.h"
#include "tests/screens/ScreenPlayer.h"

namespace Tavrinomek::Common {
namespace {

TEST(Road, ANewPlayerHasANameAndChips) {
    ServerSettings settings{.Address = {.Port = 0}};
    AddCloudFunctions(settings.Functions, {.Folder = DataFolder::Path() / "cloud"});
    const auto server = Server::Start(std::move(settings));
    RoomClient::Instance().SetServer(server->Address());
    Scenes::Instance().Load("Launcher");
    ScreenPlayer player;
    const auto seesText = [&](const std::string& start) {
        return player.Find<Label>([&](const Label& label) { return label.Text().starts_with(start); }) != nullptr;
    };
    const bool isThere = RunUntil([&] {
        player.Wait(0.03);
        return seesText("Player") && seesText("1,000");
    });
    EXPECT_TRUE(isThere);
}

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
