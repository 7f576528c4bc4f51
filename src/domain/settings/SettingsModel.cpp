#include "domain/settings/SettingsModel.h"

namespace Tavrinomek::Common {

IMutableProperty<SettingsValue<OptionState>>& SettingsModel::Option(SettingsOption option) const {
    switch (option) {
        case SettingsOption::Sounds: return _settings.Sounds;
        case SettingsOption::Music: return _settings.Music;
        case SettingsOption::EcoMode: return _settings.EcoMode;
        case SettingsOption::Vibration: return _settings.Vibration;
        case SettingsOption::ShowMatchingTiles: return _settings.ShowMatchingTiles;
        case SettingsOption::ShowScoringHints: return _settings.ShowScoringHints;
        case SettingsOption::HighlightSpinner: return _settings.HighlightSpinner;
        case SettingsOption::ShowActionHints: return _settings.ShowActionHints;
        case SettingsOption::ShowPins: return _settings.ShowPins;
        case SettingsOption::ShowBoneyardCount: return _settings.ShowBoneyardCount;
        case SettingsOption::ShowRoundNumber: return _settings.ShowRoundNumber;
        case SettingsOption::ShowGameName: return _settings.ShowGameName;
        case SettingsOption::FastGameMode: return _settings.FastGameMode;
        case SettingsOption::GameLogging: return _settings.GameLogging;
    }
    throw std::out_of_range("there is no such setting");
}

// A value that was never decided is on for players and off for developers.
Flow<bool> SettingsModel::IsEnabled(SettingsOption option) const {
    const bool isForDevelopers = option == SettingsOption::FastGameMode || option == SettingsOption::GameLogging;
    return Option(option).Map([isForDevelopers](const SettingsValue<OptionState>& setting) {
        return isForDevelopers ? setting.Value == OptionState::Enabled : setting.Value != OptionState::Disabled;
    });
}

void SettingsModel::Toggle(SettingsOption option) {
    auto& setting = Option(option);
    const bool wasDisabled = setting.Get().Value == OptionState::Disabled;
    setting.Set({wasDisabled ? OptionState::Enabled : OptionState::Disabled});
}

IMutableProperty<SettingsValue<OnlineGameMode>>& SettingsModel::OnlineGameMode() const {
    return _settings.OnlineGameMode;
}

void SettingsModel::SetOnlineGameMode(Common::OnlineGameMode mode) { _settings.OnlineGameMode.Set({mode}); }

IMutableProperty<SettingsValue<std::string>>& SettingsModel::ActiveApplicationStyle() const {
    return _settings.ActiveApplicationStyle;
}

IMutableProperty<SettingsValue<std::string>>& SettingsModel::ActiveDominoesStyle() const {
    return _settings.ActiveDominoesStyle;
}

}  // namespace Tavrinomek::Common
