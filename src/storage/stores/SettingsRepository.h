// Every setting of the game, as the player or a default has it.
//
//     settings.Music.Subscribe(Bind(this, &MusicSwitch::OnChanged));
//     settings.Music.Set({OptionState::Disabled});
#pragma once

#include "game/records/Options.h"
#include "storage/stores/SettingsOption.h"
#include "storage/stores/SettingsProperty.h"

namespace Tavrinomek::Common {

struct SettingsRepository {
    using Option = SettingsProperty<OptionState>;

    static SettingsRepository& Instance();

    SettingsProperty<std::string> ActiveApplicationStyle{"tk-d-d-e-active-application-style", "DefaultGreen"};
    SettingsProperty<std::string> ActiveDominoesStyle{"tk-d-d-e-active-dominoes-style", "ClassicWhite"};

    // Music, ShowPins and all others.
#define SETTINGS_OPTION(Name, Key, State, ...) Option Name{Key, OptionState::State};
#include "storage/stores/SettingsOptions.inc"
#undef SETTINGS_OPTION
    Option& Of(SettingsOption option);

    SettingsProperty<Common::OnlineGameMode> OnlineGameMode{"tk-d-d-s-game-mode",
                                                            Common::OnlineGameMode::OnlineOffline};
};

}  // namespace Tavrinomek::Common
