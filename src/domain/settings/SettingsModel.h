// The settings as screens show and change them. All models show the same ones, and a change reaches every subscriber at
// once.
//
//     _settings->IsEnabled(SettingsOption::Music).Subscribe(Bind(view, &ISettingsView::SetMusicEnabled));
//     _settings->Toggle(SettingsOption::Music);
#pragma once

#include "base/flow/Property.h"
#include "game/records/Options.h"
#include "game/records/SettingsValue.h"
#include "storage/stores/SettingsRepository.h"

namespace Tavrinomek::Common {

class ISettingsModel {
public:
    virtual ~ISettingsModel() = default;

    virtual IMutableProperty<SettingsValue<OptionState>>& Option(SettingsOption option) const = 0;
    virtual Flow<bool> IsEnabled(SettingsOption option) const = 0;
    virtual void Toggle(SettingsOption option) = 0;

    virtual IMutableProperty<SettingsValue<Common::OnlineGameMode>>& OnlineGameMode() const = 0;
    virtual void SetOnlineGameMode(Common::OnlineGameMode mode) = 0;

    // The looks that the player has put on, by their names.
    virtual IMutableProperty<SettingsValue<std::string>>& ActiveApplicationStyle() const = 0;
    virtual IMutableProperty<SettingsValue<std::string>>& ActiveDominoesStyle() const = 0;
};

class SettingsModel final : public ISettingsModel {
public:
    explicit SettingsModel(SettingsRepository& settings = SettingsRepository::Instance()) : _settings(settings) {}

    IMutableProperty<SettingsValue<OptionState>>& Option(SettingsOption option) const override;
    Flow<bool> IsEnabled(SettingsOption option) const override;
    void Toggle(SettingsOption option) override;

    IMutableProperty<SettingsValue<Common::OnlineGameMode>>& OnlineGameMode() const override;
    void SetOnlineGameMode(Common::OnlineGameMode mode) override;

    IMutableProperty<SettingsValue<std::string>>& ActiveApplicationStyle() const override;
    IMutableProperty<SettingsValue<std::string>>& ActiveDominoesStyle() const override;

private:
    SettingsRepository& _settings;
};

}  // namespace Tavrinomek::Common
