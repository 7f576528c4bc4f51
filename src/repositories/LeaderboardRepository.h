// The best players of all, and those around this player.
#pragma once

#include "base/Task.h"
#include "game/records/Options.h"
#include "game/records/Tournament.h"
#include "repositories/CachedRepository.h"

namespace Tavrinomek::Common {

class ILeaderboardRepository {
public:
    virtual ~ILeaderboardRepository() = default;

    // In the order of their places.
    virtual Task<std::vector<TournamentPlayer>> GetLeaderboardPlayers(LoadingMode loadingMode) = 0;
};

class LeaderboardRepository : public ILeaderboardRepository,
                              public CachedRepository,
                              public std::enable_shared_from_this<LeaderboardRepository> {
public:
    using CachedRepository::CachedRepository;

    Task<std::vector<TournamentPlayer>> GetLeaderboardPlayers(LoadingMode loadingMode) override;
};

}  // namespace Tavrinomek::Common
