#include <gtest/gtest.h>

#include "app/scenes/SceneManager.h"
#include "platform/rooms/RoomClient.h"
#include "presentation/IDominoesNavigator.h"
#include "presentation/models/DialogViewModels.h"
#include "storage/stores/SettingsRepository.h"
#include "tests/screens/ScreenPlayer.h"
#include "ui/buttons/Buttons.h"

namespace Tavrinomek::Common {
namespace {

std::vector<OptionState> States() {
    std::vector<OptionState> states;
    for (const auto& option : SettingsOptions)
        states.push_back(SettingsRepository::Instance().Of(option.Value).Get().Value);
    return states;
}

TEST(SettingsDialog, EverySettingHasASwitchOfItsOwn) {
    RoomClient::Instance().SetServer({"127.0.0.1", 1});  // not one that happens to run here
    ScreenPlayer player;
    Scenes::Instance().Load("Launcher");
    ASSERT_TRUE(player.WaitUntil([&] { return player.Sees("Draw Dominoes"); }, 60));
    IDominoesNavigator::Instance().OpenSettingsDialog(
        SceneManager::GetSceneController(Scenes::Instance().Find("MainMenu")), {});
    ASSERT_TRUE(player.WaitUntil([&] { return player.Sees("Settings"); }));

    std::vector<std::string_view> turned;
    player.Find<SettingsCheckBoxItemView>([&](SettingsCheckBoxItemView& row) {
        const auto before = States();
        const bool wasOn = row.IsSelected();
        row.OnClickListener(row);
        const auto after = States();
        for (size_t i = 0; i < after.size(); ++i)
            if (after[i] != before[i]) turned.push_back(SettingsOptions[i].Text);
        EXPECT_NE(row.IsSelected(), wasOn) << row.Object().Name();
        return false;
    });
    for (const char* inTheDevelopersPanel : {"FastGameMode", "GameLogging"}) turned.push_back(inTheDevelopersPanel);
    for (const auto& option : SettingsOptions)
        EXPECT_EQ(std::ranges::count(turned, option.Text), 1) << "switches for " << option.Text;
}

}  // namespace
}  // namespace Tavrinomek::Common
