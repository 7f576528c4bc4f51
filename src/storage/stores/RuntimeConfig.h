// What the makers of the game can change from afar: prices, scores and the defaults of settings. Fetched once at every
// start and kept, so that a start without a network finds what the last one with a network got.
#pragma once

#include "cloud/IRemoteConfigProvider.h"
#include "storage/stores/Preference.h"

namespace Tavrinomek::Common {

// The newest version of the game, by platform.
struct AppVersionDetails {
    int32_t VersionCode = 0;
    std::string VersionName;
    std::string Required;  // "1": older ones can't go on

    bool IsValid() const { return !VersionName.empty() && !Required.empty(); }
    bool IsRequired() const { return Required == "1"; }
};
BOOST_DESCRIBE_STRUCT(AppVersionDetails, (), (VersionCode, VersionName, Required))

struct AppVersionInfo {
    AppVersionDetails AndroidVersion;
    AppVersionDetails iOSVersion;

    const AppVersionDetails& CurrentPlatform() const { return AndroidVersion; }
    bool IsValid() const { return AndroidVersion.IsValid() && iOSVersion.IsValid(); }
};
BOOST_DESCRIBE_STRUCT(AppVersionInfo, (), (AndroidVersion, iOSVersion))

// Every value with what holds until the cloud says something else.
struct RuntimeConfigValues {
    Preference<std::string> CloudHost{"grca-c-cloud-host"};
    Preference<std::string> CohortName{"dca-c-cohort-name", "default"};  // the first one stays for good
    Preference<std::string> ConfigVersion{"dca-c-config-version", "cv-1"};

    // The game.
    Preference<std::string> MainMenuItems{"grca-c-main-menu-items", AllMenuWords()};
    static Preference<int32_t> WinScoreOf(GameId game);
    Preference<int32_t> WinScoreAllFives = WinScoreOf(GameId::AllFives);
    Preference<int32_t> WinScoreDraw = WinScoreOf(GameId::Draw);
    Preference<int32_t> WinScoreBlock = WinScoreOf(GameId::Block);
    Preference<int32_t> MaxDoublesCount{"dca-c-max-doubles-count", 3};
    Preference<int32_t> GameStartsToScoreMultiplier{"grca-c-game-starts-to-score-multiplier", 2};
    Preference<int32_t> WinsThresholdToAppReview{"grca-c-wins-threshold-to-app-review", 1};
    Preference<int32_t> WinsPeriodToAppReview{"grca-c-wins-period-to-app-review", 5};
    Preference<int32_t> TurnTime{"dca-c-turn-time-key", 25000};
    Preference<std::string> AITurnTime{"dca-c-ai-turn-time", "1200-1800"};
    Preference<std::string> RemoteAppVersion{"dca-c-app-version-info", "{}"};  // an AppVersionInfo

    // Defaults of settings.
    Preference<std::string> ApplicationStyle{"dca-c-app-style", "DefaultGreen"};
    Preference<std::string> DicesStyle{"dca-c-dices-style", "ClassicWhite"};
    Preference<int32_t> GameMode{"dca-c-game-mode", 0};
    Preference<bool> SoundsEnabled{"dca-c-sounds", true};
    Preference<bool> MusicEnabled{"dca-c-music", true};
    Preference<bool> VibrationEnabled{"dca-c-vibro", false};
    Preference<bool> ShowingPins{"dca-c-hint-game-pins", true};
    Preference<bool> ShowingScoringHints{"dca-c-hint-game-scoring", true};
    Preference<bool> ShowingActionHints{"dca-c-hint-game-actions", true};
    Preference<bool> ShowingMathingTiles{"dca-c-hint-matching-tiles", true};
    Preference<bool> ShowingSpinnerHints{"dca-c-hint-spinner-light", false};
    Preference<bool> ShowingGameInfoHints{"dca-c-game-info", false};

    // Not changed from afar yet.
    Preference<bool> EcoModeEnabled{"dca-c-eco", false};
    Preference<bool> DarkZoneEnabled{"dca-c-dark-zone-enabled", false};
    Preference<bool> GameEndRewardedEnabled{"dca-c-game-end-rewarded-enabled", true};
    Preference<bool> ExperimentalModeModeEnabled{"dca-c-experimental-mode-enabled", false};
    Preference<bool> IsLocalNotificationsEnabled{"dca-c-is-local-notifications-enabled", true};
    Preference<bool> IsCoinsModuleEnabled{"dca-c-coins-module-enable", true};
    Preference<bool> IsGiftMultiplierEnabled{"dca-c-gift-multiplier-enabled", true};
    Preference<bool> LobbyEnabled{"grca-c-lobby-enabled", true};
    Preference<int32_t> LobbyMinWinScore{"grca-c-lobby-min-win-score", 50};
    Preference<int32_t> RouletteRollPriceValue{"grca-c-roulette-roll-price", 100};
    Preference<int32_t> GamePrice{"grca-c-game-price", 100};
    Preference<int32_t> BalanceBaseValue{"dca-c-balance-base-value", 100};
    Preference<int32_t> RewardIntervalResetTime{"dca-c-reward-interval-reset-time", 3600};
    Preference<int32_t> GameWinPrize{"dca-c-game-win-multi-value", 200};
    Preference<int32_t> GiftAdMultiplierValue{"dca-c-gift-ad-multi-value", 3};
    Preference<float> PredictedEcpmMultiplier{"grca-c-predicted-ecpm-multiplier", 0.001f};
    std::vector<int32_t> RewardCoinValues() const;
    std::vector<float> RouletteCoefficientsValue() const {
        return {1.1f, 1.2f, 1.3f, 1.4f, 1.5f, 1.8f, 2, 2.4f, 2.8f, 3};
    }

    // Takes over what was fetched. What is missing stays as it is.
    void Save(const std::map<std::string, std::string>& fetched) const;

private:
    static std::string AllMenuWords();
};

class RuntimeConfig final : public std::enable_shared_from_this<RuntimeConfig> {
public:
    explicit RuntimeConfig(std::shared_ptr<IRemoteConfigProvider> configProvider);

    static void Create(std::shared_ptr<IRemoteConfigProvider> configProvider);  // the first one stays
    static std::shared_ptr<RuntimeConfig> Instance();                           // null until it is created

    // Never fails: without an answer the values stay as they are.
    Task<> Initialize();
    bool Initialized() const { return _initialized; }

private:
    const std::shared_ptr<IRemoteConfigProvider> _configProvider;
    bool _initialized = false;
};

}  // namespace Tavrinomek::Common
