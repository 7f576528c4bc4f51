// The texts that explain the game: its rules, and what each page is for. In the player's language.
#pragma once

#include <string>

namespace Tavrinomek::Common {

class IApplicationInfoRepository {
public:
    virtual ~IApplicationInfoRepository() = default;

    virtual std::string GetDominoesRules(int allFiveWinScore, int drawWinScore, int blockWinScore) const = 0;
    virtual std::string GetAllFivesDominoesRules(int winScore) const = 0;
    virtual std::string GetDrawDominoesRules(int winScore) const = 0;
    virtual std::string GetBlockDominoesRules(int winScore) const = 0;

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
    std::string GetDominoesRules(int allFiveWinScore, int drawWinScore, int blockWinScore) const override;
    std::string GetAllFivesDominoesRules(int winScore) const override;
    std::string GetDrawDominoesRules(int winScore) const override;
    std::string GetBlockDominoesRules(int winScore) const override;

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
