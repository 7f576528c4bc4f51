// The texts that explain the game: its rules, and what each page is for. In the player's language.
//
// What their lines begin with says how they look, see screens/InfoLines.h:
//     # Shop|Welcome          a heading with its icon, or "# |All Fives", the title of what is drawn below
//     ! AllFivesExample       a widget that shows an example
//     - Whoever lays …        a rule
//     This is where …         a paragraph
#pragma once

#include <map>
#include <string>

#include "game/rules/GameId.h"

namespace Tavrinomek::Common {

class IApplicationInfoRepository {
public:
    virtual ~IApplicationInfoRepository() = default;

    // Of all variants, with the points that win them.
    virtual std::string GetDominoesRules(const std::map<GameId, int>& winScores) const = 0;
    // Of one variant, in brief.
    virtual std::string GetRulesOf(GameId game) const = 0;
    std::string GetAllFivesDominoesRules() const { return GetRulesOf(GameId::AllFives); }
    std::string GetDrawDominoesRules() const { return GetRulesOf(GameId::Draw); }
    std::string GetBlockDominoesRules() const { return GetRulesOf(GameId::Block); }

    virtual std::string GetLobbyInfo() const = 0;
    virtual std::string GetShopInfo() const = 0;
    virtual std::string GetLeaderboardInfo() const = 0;
    virtual std::string GetLeagueInfo() const = 0;
    virtual std::string GetProfileInfo() const = 0;
    virtual std::string GetAchievementsInfo() const = 0;
    virtual std::string GetInventoryInfo() const = 0;
    virtual std::string GetLeagueTurneyInfo() const = 0;
};

class ApplicationInfoRepository final : public IApplicationInfoRepository {
public:
    std::string GetDominoesRules(const std::map<GameId, int>& winScores) const override;
    std::string GetRulesOf(GameId game) const override;

    std::string GetLobbyInfo() const override;
    std::string GetShopInfo() const override;
    std::string GetLeaderboardInfo() const override;
    std::string GetLeagueInfo() const override;
    std::string GetProfileInfo() const override;
    std::string GetAchievementsInfo() const override;
    std::string GetInventoryInfo() const override;
    std::string GetLeagueTurneyInfo() const override;
};

}  // namespace Tavrinomek::Common
