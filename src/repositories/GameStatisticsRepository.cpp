#include "repositories/GameStatisticsRepository.h"

#include "base/UniqueId.h"
#include "cloud/DominoesCloudServices.h"
#include "core/Collections.h"
#include "game/DominoesVariants.h"
#include "repositories/MiniGamesRepository.h"
#include "storage/database/CommonDatabase.h"
#include "storage/mappers/CloudWords.h"
#include "storage/mappers/EntityMappers.h"
#include "storage/mappers/EntryMappers.h"

namespace Tavrinomek::Common {

namespace {

// The computer may lay the same tiles as the player in whose place it plays, and yet it's another course.
std::string CourseOf(const GameResult& result) {
    std::string course = result.IsFinishedAlone ? "alone\n" : "";
    for (const auto& round : result.ResultState.RoundResults)
        for (const auto& [player, score] : round.PlayersRoundScore)
            course += fmt::format("{} {} {} {}\n", round.WinnerId, player, score, round.GetPlayerScore(player));
    return UniqueIdOf(course);
}

SendGameResultForm MakeForm(const GameResult& result) {
    const bool hasLeft = result.TotalRouns == 0;
    SendGameResultForm form;
    form.gameType = ToCloudWord(VariantOf(result.PlayedGame).Statistics).value_or("");
    form.rounds = result.TotalRouns;
    form.roundsWins = result.RoundsWon;
    form.gameDuration = int32_t(result.GameDuration.TotalSeconds());
    form.isWin = result.IsWin;
    form.gameScore = result.FinalGameScore;
    form.opponentId = result.OpponentFirebasePlayerId;
    form.tournamentsClassParticipation = TournamentsOf(result.PlayedGame, result.GameMode);
    if (result.GameMode != GameMode::Solo) form.matchId = result.MatchId;
    if (!hasLeft) form.course = CourseOf(result);
    return form;
}

}  // namespace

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

Task<bool> GameStatisticsRepository::PostGameResult(GameResult gameResult, Task<bool> delivery) {
    const bool isTaken = co_await _outbox->Send(MakeForm(gameResult), std::move(delivery));
    if (isTaken) RenewMiniGames().Forget();
    co_return isTaken;
}

// Who plays waits less for them, and sees it at once at the next look. Without an answer that look asks again.
Task<> GameStatisticsRepository::RenewMiniGames() {
    const auto games = std::make_shared<MiniGamesRepository>(_cloud, _cache)->GetMiniGames(LoadingMode::Remote);
    co_await games.Settled();
}

void GameStatisticsRepository::SetLossByLeaving(std::optional<GameResult> loss) {
    _outbox->SetLossByLeaving(loss ? std::optional(MakeForm(*loss)) : std::nullopt);
}

}  // namespace Tavrinomek::Common
