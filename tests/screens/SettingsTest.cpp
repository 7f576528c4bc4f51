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

TEST(SettingsDialog, EverySwitchTurnsItsOwnSetting) {
    RoomClient::Instance().SetServer({"127.0.0.1", 1});  // not one that happens to run here
    ScreenPlayer player;
    Scenes::Instance().Load("Launcher");
    ASSERT_TRUE(player.WaitUntil([&] { return player.Sees("Draw Dominoes"); }, 60));
    IDominoesNavigator::Instance().OpenSettingsDialog(
        SceneManager::GetSceneController(Scenes::Instance().Find("MainMenu")), {});
    ASSERT_TRUE(player.WaitUntil([&] { return player.Sees("Settings"); }));

    size_t switches = 0;
    std::set<size_t> turned;
    player.Find<SettingsCheckBoxItemView>([&](SettingsCheckBoxItemView& row) {
        ++switches;
        const auto before = States();
        const bool wasOn = row.IsSelected();
        row.OnClickListener(row);
        const auto after = States();
        for (size_t i = 0; i < after.size(); ++i)
            if (after[i] != before[i]) turned.insert(i);
        EXPECT_NE(row.IsSelected(), wasOn) << row.Object().Name();
        return false;
    });
    EXPECT_EQ(turned.size(), switches);
    EXPECT_GE(switches, 12u);
}

}  // namespace
}  // namespace Tavrinomek::Common
