/*
 * Connects the settings to the systems that carry them out. Each setting gets a subscription that
 * passes its values on to the system for themes, sound, eco mode or vibration, and all
 * subscriptions are held together so that they can be ended at once. The repository only forwards
 * to the shared environment, which must have been created before.
 */
#include "storage/stores/EnvironmentRepository.h"

#include "app/audio/AudioSystem.h"
#include "app/device/EcoSystem.h"
#include "app/device/VibrationSystem.h"
#include "app/themes/EnvironmentSystem.h"
#include "base/Singletons.h"

namespace Tavrinomek::Common {

void DominoesEnvironment::Create() {
    if (!Instance()) Singletons::Set(std::make_shared<DominoesEnvironment>());
}

void DominoesEnvironment::Destroy() {
    // Ends the subscriptions but leaves the object registered, so a later Create finds it and
    // makes no new one.
    if (const auto environment = Instance()) environment->_subscriptions.Dispose();
}

std::shared_ptr<DominoesEnvironment> DominoesEnvironment::Instance() { return Singletons::Find<DominoesEnvironment>(); }

void DominoesEnvironment::Initialize(SettingsRepository& settings) {
    const auto applyStyle = [this](const SettingsProperty<std::string>& style, StyleGroupId group) {
        _subscriptions.Add(style.Subscribe(Bind(this, [group](const SettingsValue<std::string>& value) {
            // The last argument tells whether the style differs from the default setting.
            EnvironmentSystem::Instance().ApplyStyle(group, value.Value, !value.IsDefaultValue);
        })));
    };
    // The setter is a plain function pointer, so the lambdas passed below can't capture anything.
    // Every state other than Disabled counts as on.
    const auto switchWith = [this](const SettingsRepository::Option& option, void (*set)(bool isOn)) {
        _subscriptions.Add(option.Subscribe(
            Bind(this, [set](const SettingsValue<OptionState>& value) { set(value.Value != OptionState::Disabled); })));
    };
    applyStyle(settings.ActiveApplicationStyle, StyleGroupId::Application);
    applyStyle(settings.ActiveDominoesStyle, StyleGroupId::DiceView);
    switchWith(settings.Sounds, [](bool isOn) { AudioSystem::Instance().SetStreamsEnabled(isOn); });
    switchWith(settings.Music, [](bool isOn) { AudioSystem::Instance().SetMusicEnabled(isOn); });
    switchWith(settings.EcoMode, [](bool isOn) { EcoSystem::Instance().SetEcoEnabled(isOn); });
    switchWith(settings.Vibration, [](bool isOn) { VibrationSystem::Instance().SetVibroEnabled(isOn); });
}

void EnvironmentRepository::Initialize() {
    const auto environment = DominoesEnvironment::Instance();
    if (!environment) throw std::logic_error("DominoesEnvironment not created");
    environment->Initialize();
}

std::vector<std::string> EnvironmentRepository::GetApplicationStyles() const {
    return Style::Ids(StyleGroupId::Application);
}

std::vector<std::string> EnvironmentRepository::GetDominoesStyles() const { return Style::Ids(StyleGroupId::DiceView); }

}  // namespace Tavrinomek::Common
