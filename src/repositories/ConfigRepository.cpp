#include "repositories/ConfigRepository.h"

#include "app/device/DeviceInfo.h"
#include "cloud/ClientData.h"
#include "cloud/EternalConfig.h"
#include "platform/device/Device.h"
#include "storage/stores/RuntimeConfig.h"

namespace Tavrinomek::Common {

namespace {

RuntimeConfigValues Values() { return {}; }
const EternalConfig& Build() { return EternalConfig::Instance(); }

}  // namespace

Task<> ConfigRepository::Initialize() {
    const auto config = RuntimeConfig::Instance();
    if (!config) throw std::logic_error("RemoteConfigNotCreated");
    return config->Initialize();
}

std::string ConfigRepository::GetCohortName() const { return Values().CohortName.Get(); }
std::string ConfigRepository::GetConfigVersion() const { return Values().ConfigVersion.Get(); }
std::string ConfigRepository::GetDefaultCloudHost() const { return Values().CloudHost.Get(); }

int ConfigRepository::GetGameWinScore(DominoesGameId game) const { return RuntimeConfigValues::WinScoreOf(game).Get(); }

std::vector<int> ConfigRepository::GetLobbyWinScores() const {
    const auto values = Values();
    return {values.LobbyMinWinScore.Get(), values.WinScoreBlock.Get(), values.WinScoreDraw.Get(),
            values.WinScoreAllFives.Get()};
}

int ConfigRepository::GetMaxDoublesCount() const { return Values().MaxDoublesCount.Get(); }
int ConfigRepository::GetRouletteSpinPrice() const { return Values().RouletteRollPriceValue.Get(); }

std::vector<float> ConfigRepository::GetGameScoreMuiltiplierCoefficients() const {
    return Values().RouletteCoefficientsValue();
}

int ConfigRepository::GetGameStartsToScoreMultiplier() const { return Values().GameStartsToScoreMultiplier.Get(); }

int ConfigRepository::GetOfflineGameSearchTimer() const { return 5; }
int ConfigRepository::GetOnlineGameSearchTimer() const { return 120; }
int ConfigRepository::GetOnlineOfflineGameSearchTimer() const { return 15; }

std::string ConfigRepository::GetDefaultApplicationStlye() const { return Values().ApplicationStyle.Get(); }
std::string ConfigRepository::GetDefaultDominoesStyle() const { return Values().DicesStyle.Get(); }

std::optional<bool> ConfigRepository::GetDefaultSetting(SettingsOption option) const {
    constexpr Preference<bool> RuntimeConfigValues::* defaults[] = {
#define SETTINGS_OPTION(Name, Key, State, Default) Default,
#include "storage/stores/SettingsOptions.inc"
#undef SETTINGS_OPTION
    };
    const auto value = defaults[size_t(option)];
    return value ? std::optional((Values().*value).Get()) : std::nullopt;
}

int ConfigRepository::GetWinsThresholdToAppReview() const { return Values().WinsThresholdToAppReview.Get(); }
int ConfigRepository::GetWinsPeriodToAppReview() const { return Values().WinsPeriodToAppReview.Get(); }

std::string ConfigRepository::GetTermsOfUseUrl() const { return Build().TermsOfUse; }
std::string ConfigRepository::GetPrivacyPolicyUrl() const { return Build().PrivacyPolicy; }
std::string ConfigRepository::GetContactUsEmail() const { return Build().ContactUsEmail; }
std::string ConfigRepository::GetCoreAppVersion() const { return EternalConfig::CoreAppVersion; }

std::string ConfigRepository::GetApplicationInfo() const {
    return fmt::format("App Info:\n[version] {}\n[product name] {}\n[systemLanguage] {}",
                       OmbrelEnviroment::Info().PkgInfoVerName, "Dominoes", Device::Instance().Language());
}

std::string ConfigRepository::GetSystemInfo() const {
    const auto& device = Device::Instance();
    return fmt::format("Device Info:\n[device model] {}\n[operating system] {}", device.Model, device.OperatingSystem);
}

std::string ConfigRepository::GetRemoteUserInfo() const {
    return ClientData::UserId() + "#" + ClientData::PlayerId() + "#" + ClientData::PlayFabId();
}

std::string ConfigRepository::GetAppodealAppId() const { return Build().AppodealAppId; }
std::string ConfigRepository::GetAppmetricaApiKey() const { return Build().AppmetricaApiKey; }
std::string ConfigRepository::GetAppsflyerDevKey() const { return Build().AppsflyerDevKey; }
std::string ConfigRepository::GetAppStoreAppId() const { return Build().AppStoreAppId; }
float ConfigRepository::GetPredictedEcpmMultiplier() const { return Values().PredictedEcpmMultiplier.Get(); }

}  // namespace Tavrinomek::Common
