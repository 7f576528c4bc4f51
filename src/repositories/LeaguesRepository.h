// The league that the player is in, and how the players of their group stand.
#pragma once

#include "base/Task.h"
#include "game/records/League.h"
#include "game/records/Options.h"
#include "repositories/CachedRepository.h"

namespace Tavrinomek::Common {

struct LeagueResultData;
struct LeagueScoreData;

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

class LeaguesRepository : public ILeaguesRepository,
                          public CachedRepository,
                          public std::enable_shared_from_this<LeaguesRepository> {
public:
    using CachedRepository::CachedRepository;

    Task<std::optional<LeagueInfo>> GetPlayerLeagueInfo(LoadingMode loadingMode) override;
    Task<std::vector<LeaguePlayer>> GetPlayerLeagueResults(std::string leagueId, std::string groupId, int season,
                                                           LoadingMode loadingMode) override;
    std::vector<BaseLeagueInfo> GetLeagues() override;
    void DeleteLeagueResults() override;

private:
    void SaveLeague(const LeagueScoreData& score) const;
    void SaveLeaguesPlayers(const LeagueResultData& league) const;
};

}  // namespace Tavrinomek::Common
