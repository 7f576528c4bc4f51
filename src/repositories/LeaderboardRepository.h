// The best players of all, and those around the player himself.
#pragma once

#include "base/Task.h"
#include "game/records/Options.h"
#include "game/records/Tournament.h"

namespace Tavrinomek::Common {

class ILeaderboardRepository {
public:
    virtual ~ILeaderboardRepository() = default;

    // In the order of their places.
    virtual Task<std::vector<TournamentPlayer>> GetLeaderboardPlayers(LoadingMode loadingMode) = 0;
};

}  // namespace Tavrinomek::Common
