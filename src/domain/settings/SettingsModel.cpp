#include "domain/settings/SettingsModel.h"

#include "storage/stores/SettingsRepository.h"

namespace Tavrinomek::Common {

namespace {

SettingsRepository& Settings() { return SettingsRepository::Instance(); }

}  // namespace

IMutableProperty<SettingsValue<OptionState>>& SettingsModel::Option(SettingsOption option) const {
    switch (option) {
        case SettingsOption::Sounds: return Settings().Sounds;
        case SettingsOption::Music: return Settings().Music;
        case SettingsOption::EcoMode: return Settings().EcoMode;
        case SettingsOption::Vibration: return Settings().Vibration;
        case SettingsOption::ShowMatchingTiles: return Settings().ShowMatchingTiles;
        case SettingsOption::ShowScoringHints: return Settings().ShowScoringHints;
        case SettingsOption::HighlightSpinner: return Settings().HighlightSpinner;
        case SettingsOption::ShowActionHints: return Settings().ShowActionHints;
        case SettingsOption::ShowPins: return Settings().ShowPins;
        case SettingsOption::ShowBoneyardCount: return Settings().ShowBoneyardCount;
        case SettingsOption::ShowRoundNumber: return Settings().ShowRoundNumber;
        case SettingsOption::ShowGameName: return Settings().ShowGameName;
        case SettingsOption::FastGameMode: return Settings().FastGameMode;
        case SettingsOption::GameLogging: return Settings().GameLogging;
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
    return Settings().OnlineGameMode;
}

void SettingsModel::SetOnlineGameMode(Common::OnlineGameMode mode) { Settings().OnlineGameMode.Set({mode}); }

IMutableProperty<SettingsValue<std::string>>& SettingsModel::ActiveApplicationStyle() const {
    return Settings().ActiveApplicationStyle;
}

IMutableProperty<SettingsValue<std::string>>& SettingsModel::ActiveDominoesStyle() const {
    return Settings().ActiveDominoesStyle;
}

}  // namespace Tavrinomek::Common
