// Every setting of the game, as the player or a default has it.
//
//     settings.Music.Subscribe(Bind(this, &MusicSwitch::OnChanged));
//     settings.Music.Set({OptionState::Disabled});
#pragma once

#include "game/records/Options.h"
#include "storage/stores/SettingsProperty.h"

namespace Tavrinomek::Common {

struct SettingsRepository {
    using Option = SettingsProperty<OptionState>;

    static SettingsRepository& Instance();

    SettingsProperty<std::string> ActiveApplicationStyle{"tk-d-d-e-active-application-style", "DefaultGreen"};
    SettingsProperty<std::string> ActiveDominoesStyle{"tk-d-d-e-active-dominoes-style", "ClassicWhite"};

    Option Music{"tk-d-d-s-music", OptionState::Enabled};
    Option Sounds{"tk-d-d-s-sounds", OptionState::Enabled};
    Option EcoMode{"tk-d-d-s-eco", OptionState::Disabled};
    Option Vibration{"tk-d-d-s-vibro", OptionState::Enabled};

    // What the table shows.
    Option ShowMatchingTiles{"tk-d-d-s-matching-tiles", OptionState::Enabled};
    Option ShowScoringHints{"tk-d-d-s-scoring-hints", OptionState::Enabled};
    Option HighlightSpinner{"tk-d-d-s-spinner", OptionState::Disabled};
    Option ShowActionHints{"tk-d-d-s-action-hints", OptionState::Enabled};
    Option ShowPins{"tk-d-d-s-pins", OptionState::Enabled};
    Option ShowBoneyardCount{"tk-d-d-s-boneyard-count", OptionState::Enabled};
    Option ShowRoundNumber{"tk-d-d-s-round-number", OptionState::Enabled};
    Option ShowGameName{"tk-d-d-s-game-name", OptionState::Enabled};

    SettingsProperty<Common::OnlineGameMode> OnlineGameMode{"tk-d-d-s-game-mode",
                                                            Common::OnlineGameMode::OnlineOffline};

    // For developers.
    Option FastGameMode{"tk-d-d-e-active-fast-game-mode", OptionState::Disabled};
    Option GameLogging{"tk-d-d-e-active-game-logging", OptionState::Disabled};
};

}  // namespace Tavrinomek::Common
