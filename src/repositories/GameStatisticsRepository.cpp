#include "repositories/GameStatisticsRepository.h"

#include "cloud/DominoesCloudServices.h"
#include "core/Collections.h"
#include "game/DominoesVariants.h"
#include "storage/database/CommonDatabase.h"
#include "storage/mappers/CloudWords.h"
#include "storage/mappers/EntityMappers.h"
#include "storage/mappers/EntryMappers.h"

namespace Tavrinomek::Common {

Task<std::vector<GameStatistics>> GameStatisticsRepository::GetGameStatistics(LoadingMode loadingMode,
                                                                              std::string playerId) {
    const bool isOwn = PlayerOrOwnId(playerId) == PlayerOrOwnId("");
    if (loadingMode == LoadingMode::Remote && isOwn) co_await _outbox->SendKept();
    const auto save = [&](const UserStatsData& data) {
        for (const auto& statistics : *data.stats)
            _cache.Statistics.Insert(StatisticsEntryMapper::Map(statistics, PlayerOrOwnId(playerId)));
    };
    co_return co_await ReadCached(
        loadingMode, CloudTopic::Statistics, PlayerOrOwnId(playerId),
        [&] { return _cloud.Users->GetStats({.playerId = playerId}); }, save,
        [&] { return MapTo(_cache.Statistics.SelectOf(PlayerOrOwnId(playerId)), GameStatisticsMapper::Map); });
}

Task<bool> GameStatisticsRepository::PostGameResult(GameResult gameResult) {
    SendGameResultForm form;
    form.gameType = ToCloudWord(VariantOf(gameResult.PlayedGame).Statistics).value_or("");
    form.rounds = gameResult.TotalRouns;
    form.roundsWins = gameResult.RoundsWon;
    form.gameDuration = int32_t(gameResult.GameDuration.TotalSeconds());
    form.isWin = gameResult.IsWin;
    form.gameScore = gameResult.FinalGameScore;
    form.opponentId = gameResult.OpponentFirebasePlayerId;
    form.tournamentsClassParticipation = TournamentsOf(gameResult.PlayedGame, gameResult.GameMode);
    return _outbox->Send(std::move(form));
}

}  // namespace Tavrinomek::Common
