// The league that the player is in, and how the players of his group stand.
#pragma once

#include "base/Task.h"
#include "game/records/League.h"
#include "game/records/Options.h"

namespace Tavrinomek::Common {

class ILeaguesRepository {
public:
    virtual ~ILeaguesRepository() = default;

    // None while this device knows no league of the player.
    virtual Task<std::optional<LeagueInfo>> GetPlayerLeagueInfo(LoadingMode loadingMode) = 0;

    // Asks for that group; the answer is always about the league that the player is in now.
    virtual Task<std::vector<LeaguePlayer>> GetPlayerLeagueResults(std::string leagueId, std::string groupId,
                                                                   int season, LoadingMode loadingMode) = 0;

    // All fifteen, the lowest first.
    virtual std::vector<BaseLeagueInfo> GetLeagues() = 0;

    // For a player whom the server has in no league.
    virtual void DeleteLeagueResults() = 0;
};

}  // namespace Tavrinomek::Common
