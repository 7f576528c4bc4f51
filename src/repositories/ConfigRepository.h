// What the game is configured with: prices, scores and defaults that the cloud may change, and what is fixed for a
// build.
#pragma once

#include <optional>

#include "base/Task.h"
#include "game/rules/GameId.h"
#include "storage/stores/SettingsOption.h"

namespace Tavrinomek::Common {

class IConfigRepository {
public:
    virtual ~IConfigRepository() = default;

    // Fetches the values from the cloud. Until then those of the last time hold.
    virtual Task<> Initialize() = 0;
    virtual std::string GetCohortName() const = 0;
    virtual std::string GetConfigVersion() const = 0;
    virtual std::string GetDefaultCloudHost() const = 0;

    // The game.
    virtual int GetGameWinScore(DominoesGameId game) const = 0;
    virtual std::vector<int> GetLobbyWinScores() const = 0;  // to choose from
    virtual int GetMaxDoublesCount() const = 0;              // in a hand that is dealt
    virtual int GetRouletteSpinPrice() const = 0;
    virtual std::vector<float> GetGameScoreMuiltiplierCoefficients() const = 0;
    virtual int GetGameStartsToScoreMultiplier() const = 0;

    // How many seconds to look for an opponent, by the way to play.
    virtual int GetOfflineGameSearchTimer() const = 0;
    virtual int GetOnlineGameSearchTimer() const = 0;
    virtual int GetOnlineOfflineGameSearchTimer() const = 0;

    // Settings that the player hasn't touched.
    virtual std::string GetDefaultApplicationStlye() const = 0;
    virtual std::string GetDefaultDominoesStyle() const = 0;
    virtual std::optional<bool> GetDefaultSetting(SettingsOption option) const = 0;  // none: the built-in one holds

    // When to ask for a rating: after so many wins in so many games.
    virtual int GetWinsThresholdToAppReview() const = 0;
    virtual int GetWinsPeriodToAppReview() const = 0;

    // For those who have a question.
    virtual std::string GetTermsOfUseUrl() const = 0;
    virtual std::string GetPrivacyPolicyUrl() const = 0;
    virtual std::string GetContactUsEmail() const = 0;
    virtual std::string GetCoreAppVersion() const = 0;
    virtual std::string GetApplicationInfo() const = 0;
    virtual std::string GetSystemInfo() const = 0;
    virtual std::string GetRemoteUserInfo() const = 0;  // by which support finds the player

    // By which the outside services know this game.
    virtual std::string GetAppodealAppId() const = 0;
    virtual std::string GetAppmetricaApiKey() const = 0;
    virtual std::string GetAppsflyerDevKey() const = 0;
    virtual std::string GetAppStoreAppId() const = 0;
    virtual float GetPredictedEcpmMultiplier() const = 0;
};

class ConfigRepository final : public IConfigRepository {
public:
    Task<> Initialize() override;
    std::string GetCohortName() const override;
    std::string GetConfigVersion() const override;
    std::string GetDefaultCloudHost() const override;

    int GetGameWinScore(DominoesGameId game) const override;
    std::vector<int> GetLobbyWinScores() const override;
    int GetMaxDoublesCount() const override;
    int GetRouletteSpinPrice() const override;
    std::vector<float> GetGameScoreMuiltiplierCoefficients() const override;
    int GetGameStartsToScoreMultiplier() const override;

    int GetOfflineGameSearchTimer() const override;
    int GetOnlineGameSearchTimer() const override;
    int GetOnlineOfflineGameSearchTimer() const override;

    std::string GetDefaultApplicationStlye() const override;
    std::string GetDefaultDominoesStyle() const override;
    std::optional<bool> GetDefaultSetting(SettingsOption option) const override;

    int GetWinsThresholdToAppReview() const override;
    int GetWinsPeriodToAppReview() const override;

    std::string GetTermsOfUseUrl() const override;
    std::string GetPrivacyPolicyUrl() const override;
    std::string GetContactUsEmail() const override;
    std::string GetCoreAppVersion() const override;
    std::string GetApplicationInfo() const override;
    std::string GetSystemInfo() const override;
    std::string GetRemoteUserInfo() const override;

    std::string GetAppodealAppId() const override;
    std::string GetAppmetricaApiKey() const override;
    std::string GetAppsflyerDevKey() const override;
    std::string GetAppStoreAppId() const override;
    float GetPredictedEcpmMultiplier() const override;
};

}  // namespace Tavrinomek::Common
