#include "presentation/mappers/RoundResultMappers.h"

#include "core/Collections.h"
#include "core/text/Localization.h"
#include "core/text/StringIds.h"

namespace Tavrinomek::Common {

namespace {

constexpr auto DialogDuration = TimeSpan::Of(0, 0, 0, 10);

RoundResultViewModel MapRound(const GameState& game, const RoundResult& result, const DominoesPlayer& mainPlayer,
                              DominoesPlayer opponentPlayer) {
    for (const auto& score : result.PlayerTotalScore)  // somebody else may have the opponent's seat by now
        if (score.OwnerId != mainPlayer.Id) opponentPlayer.Id = score.OwnerId;
    const auto verdict = result.WinnerId == mainPlayer.Id ? StringId::YouWin : StringId::YouLose;
    return {.MainPlayer = PlayerRoundResultViewModelMapper::Map(result, mainPlayer),
            .OpponentPlayer = PlayerRoundResultViewModelMapper::Map(result, opponentPlayer),
            .Title = fmt::format("{} {} - {}", ToText(StringId::Round), result.Round, ToText(verdict)),
            .WinCondition = ToTextWith(StringId::nFirstPlayerWins, ToReadableNumber(game.MaxScore)),
            .WaitTimerDuration = DialogDuration};
}

}  // namespace

PlayerRoundResultViewModel PlayerRoundResultViewModelMapper::Map(const RoundResult& roundResult,
                                                                 const DominoesPlayer& player) {
    return {.Player = DominoesPlayerViewModelMapper::Map(player),
            .TotalScore = roundResult.GetPlayerScore(player.Id),
            .RoundScore = roundResult.GetPlayerFullRoundScore(player.Id),
            .HandScore = FindScore(roundResult.PlayerDicesScore, player.Id)};
}

std::vector<RoundResultViewModel> RoundResultViewModelMapper::Map(const GameState& game,
                                                                  const DominoesPlayer& mainPlayer,
                                                                  const DominoesPlayer& opponentPlayer) {
    return MapTo(game.RoundResults.Items(),
                 [&](const RoundResult& result) { return MapRound(game, result, mainPlayer, opponentPlayer); });
}

RoundResultViewModel RoundResultViewModelMapper::MapLast(const GameState& game, const DominoesPlayer& mainPlayer,
                                                         const DominoesPlayer& opponentPlayer) {
    return MapRound(game, game.RoundResults.Items().at(game.RoundResults.size() - 1), mainPlayer, opponentPlayer);
}

}  // namespace Tavrinomek::Common
