// What the makers of the game have fixed or may change from afar, as far as screens show it.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "base/DateTime.h"

namespace Tavrinomek::Common {

class IConfigRepository;

class ConfigModel {
public:
    ConfigModel();
    explicit ConfigModel(std::shared_ptr<IConfigRepository> config) : _config(std::move(config)) {}

    // How long a turn may take in an online game: the player's own, and the opponent's as this device sees it.
    static constexpr TimeSpan GetGameCompleteTurnTimer() { return TimeSpan::Of(0, 0, 0, 40); }
    static constexpr TimeSpan GetGameWaitTurnTimer() { return TimeSpan::Of(0, 0, 0, 45); }

    std::vector<int> GetLobbyWinScores() const;  // to choose from: the least one, then Block, Draw and All Fives
    std::string GetTermsOfUseUrl() const;
    std::string GetPrivacyPolicyUrl() const;

private:
    const std::shared_ptr<IConfigRepository> _config;
};

}  // namespace Tavrinomek::Common
