// How much players have played and won, and the report of each finished game.
#pragma once

#include "base/Task.h"
#include "game/records/GameStatistics.h"
#include "game/records/Options.h"
#include "game/rules/GameResult.h"
#include "repositories/CachedRepository.h"
#include "repositories/GameResultsOutbox.h"

namespace Tavrinomek::Common {

class IGameStatisticsRepository {
public:
    virtual ~IGameStatisticsRepository() = default;

    // Without an id: of this player.
    virtual Task<std::vector<GameStatistics>> GetGameStatistics(LoadingMode loadingMode, std::string playerId) = 0;

    // Whether the server has taken the result; where it can't be reached, it gets the result later. Never fails.
    // The delivery tells whether the other player has been able to see the end.
    virtual Task<bool> PostGameResult(GameResult gameResult, Task<bool> delivery) = 0;

    // What it costs to leave the game that is being played. Counts also when the game is closed all of a sudden.
    virtual void SetLossByLeaving(std::optional<GameResult> loss) = 0;
};

class GameStatisticsRepository : public IGameStatisticsRepository,
                                 public CachedRepository,
                                 public std::enable_shared_from_this<GameStatisticsRepository> {
public:
    using CachedRepository::CachedRepository;

    Task<std::vector<GameStatistics>> GetGameStatistics(LoadingMode loadingMode, std::string playerId) override;
    Task<bool> PostGameResult(GameResult gameResult, Task<bool> delivery) override;
    void SetLossByLeaving(std::optional<GameResult> loss) override;

private:
    Task<> RenewMiniGames();

    const std::shared_ptr<GameResultsOutbox> _outbox = GameResultsOutbox::Instance().shared_from_this();
};

}  // namespace Tavrinomek::Common
