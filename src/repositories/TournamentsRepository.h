// The tournaments that every game counts for, and how the player stands in them.
#pragma once

#include "base/Task.h"
#include "game/records/Options.h"
#include "game/records/Tournament.h"
#include "game/rules/GameId.h"
#include "repositories/CachedRepository.h"

namespace Tavrinomek::Common {

struct GroupedLeaderboardData;

class ITournamentsRepository {
public:
    virtual ~ITournamentsRepository() = default;

    // Before a game, so that it counts. Never fails: false when the server couldn't be asked.
    virtual Task<bool> RegisterPlayerInTournaments(GameId game, GameMode gameMode) = 0;

    // None when there is no tournament of that class.
    virtual Task<std::optional<PlayerTournamentInfo>> GetPlayerTournamentInfo(LoadingMode loadingMode,
                                                                              TournamentClass tournamentClass) = 0;

    // In the order of their places.
    virtual Task<std::vector<TournamentPlayer>> GetTournamentPlayers(LoadingMode loadingMode,
                                                                     std::string tournamentId) = 0;
};

class TournamentsRepository : public ITournamentsRepository,
                              public CachedRepository,
                              public std::enable_shared_from_this<TournamentsRepository> {
public:
    using CachedRepository::CachedRepository;

    Task<bool> RegisterPlayerInTournaments(GameId game, GameMode gameMode) override;
    Task<std::optional<PlayerTournamentInfo>> GetPlayerTournamentInfo(LoadingMode loadingMode,
                                                                      TournamentClass tournamentClass) override;
    Task<std::vector<TournamentPlayer>> GetTournamentPlayers(LoadingMode loadingMode,
                                                             std::string tournamentId) override;

private:
    void SaveTournaments(const std::vector<GroupedLeaderboardData>& tournaments) const;
};

}  // namespace Tavrinomek::Common
