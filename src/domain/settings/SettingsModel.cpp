/*
 * Passes the settings of SettingsRepository on to the screens. The model keeps no values itself
 * and hands out references to the repository's own properties, so models over one repository agree
 * at every moment.
 */
#include "domain/settings/SettingsModel.h"

namespace Tavrinomek::Common {

IMutableProperty<SettingsValue<OptionState>>& SettingsModel::Option(SettingsOption option) const {
    return _settings.Of(option);
}

// A value that was never decided is on for players and off for developers.
Flow<bool> SettingsModel::IsEnabled(SettingsOption option) const {
    const bool isForDevelopers = option == SettingsOption::FastGameMode || option == SettingsOption::GameLogging;
    // The flag is captured by value, because the flow calls this after IsEnabled has returned.
    return Option(option).Map([isForDevelopers](const SettingsValue<OptionState>& setting) {
        return isForDevelopers ? setting.Value == OptionState::Enabled : setting.Value != OptionState::Disabled;
    });
}

void SettingsModel::Toggle(SettingsOption option) {
    auto& setting = Option(option);
    const bool wasDisabled = setting.Get().Value == OptionState::Disabled;
    // Only the value is given; the second field, which InitializeConfigFunction sets to true for
    // its defaults, is left out.
    setting.Set({wasDisabled ? OptionState::Enabled : OptionState::Disabled});
}

IMutableProperty<SettingsValue<OnlineGameMode>>& SettingsModel::OnlineGameMode() const {
    return _settings.OnlineGameMode;
}

// Inside the class the bare name means the method OnlineGameMode, so the type needs its namespace.
void SettingsModel::SetOnlineGameMode(Common::OnlineGameMode mode) { _settings.OnlineGameMode.Set({mode}); }

IMutableProperty<SettingsValue<std::string>>& SettingsModel::ActiveApplicationStyle() const {
    return _settings.ActiveApplicationStyle;
}

IMutableProperty<SettingsValue<std::string>>& SettingsModel::ActiveDominoesStyle() const {
    return _settings.ActiveDominoesStyle;
}

}  // namespace Tavrinomek::Common
