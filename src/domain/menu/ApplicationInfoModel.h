// The texts that explain the game, and the way to ask its makers.
#pragma once

#include <memory>
#include <string>

#include "game/rules/GameId.h"

namespace Tavrinomek::Common {

class IApplicationInfoRepository;
class IConfigRepository;

class ApplicationInfoModel {
public:
    ApplicationInfoModel();
    ApplicationInfoModel(std::shared_ptr<IConfigRepository> config, std::shared_ptr<IApplicationInfoRepository> info);

    // With the scores that win a game right now.
    std::string GetDominoesRules() const;
    std::string GetAllFivesDominoesRules() const;
    std::string GetDrawDominoesRules() const;
    std::string GetBlockDominoesRules() const;

    // What each page is for.
    std::string GetLobbyInfo() const;
    std::string GetShopInfo() const;
    std::string GetLeaderboardInfo() const;
    std::string GetLeagueInfo() const;
    std::string GetProfileInfo() const;
    std::string GetAchievementsInfo() const;
    std::string GetInventoryInfo() const;
    std::string GetLeagueTurneyInfo() const;

    // Opens a mail that already says which game, which device and which player it is about.
    std::string GetContactUsUrl() const;

private:
    const std::shared_ptr<IConfigRepository> _config;
    const std::shared_ptr<IApplicationInfoRepository> _info;
};

}  // namespace Tavrinomek::Common
