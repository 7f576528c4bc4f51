/*
 * Judges a round from the state alone and then writes the outcome back into it. IsRoundOver tells
 * when to stop, BuildEndRoundResult names the reason, the winner and the bonus, and EndRound
 * stores these and moves the points to the totals. BuildEndRoundResult doesn't check that the
 * round is over: without an empty hand or a winning score it takes the round for blocked.
 */
#include "game/rules/RoundEnd.h"

#include "core/Numbers.h"
#include "game/DominoesVariants.h"
#include "game/rules/Board.h"

namespace Tavrinomek::Common {

namespace {

const PlayerHand* FindEmptyHand(const GameState& game) {
    const auto isEmpty = [](const PlayerHand& hand) { return hand.Dices.empty(); };
    const auto found = std::find_if(game.PlayersHands.begin(), game.PlayersHands.end(), isEmpty);
    return found == game.PlayersHands.end() ? nullptr : &*found;
}

const std::string* FindPlayerWithWinScore(const GameState& game) {
    // Counts banked points and those of this round, so a move can end the round in the middle of
    // play. The earlier seat is asked first.
    for (const auto& id : game.PlayersIds)
        if (game.GetPlayerScore(id) >= game.MaxScore) return &id;
    return nullptr;
}

bool IsBoardBlocked(const GameState& game) {
    const auto canLay = [&](const std::string& id) { return game.IsPlayerHasValidDice(id); };
    // Tiles in a boneyard that the variant never draws from don't keep the round open. On an empty
    // board any tile fits, so a round just dealt isn't blocked.
    return !game.IsBoneyardAvailable() && std::none_of(game.PlayersIds.begin(), game.PlayersIds.end(), canLay);
}

// Fewer pips win a blocked round; with equal pips the lighter lightest tile does, then the earlier seat.
const PlayerHand& FindLightestHand(const GameState& game) {
    const auto isLighter = [](const PlayerHand& one, const PlayerHand& other) {
        if (one.SideSum() != other.SideSum()) return one.SideSum() < other.SideSum();
        // FindMin has a value here, since BuildEndRoundResult compares hands only after it found
        // none empty. With 12 pips each, 3-4 and 5-0 beat a lone 6-6, because 5 is less than 12.
        return one.FindMin()->SideSum() < other.FindMin()->SideSum();
    };
    return *std::min_element(game.PlayersHands.begin(), game.PlayersHands.end(), isLighter);
}

int CalcWinnerScore(const GameState& game, const std::string& winnerId) {
    const auto isOpponents = [&](const PlayerHand& hand) { return hand.OwnerId != winnerId; };
    const auto opponents = std::find_if(game.PlayersHands.begin(), game.PlayersHands.end(), isOpponents);
    const int pips = opponents == game.PlayersHands.end() ? 0 : opponents->SideSum();
    // The winner gets the opponent's pips, without a deduction for their own. Where fives count,
    // the pips are first rounded to a multiple of ScoreStep.
    return VariantOf(game.Game).CountsFives ? Round(pips, ScoreStep) : pips;
}

}  // namespace

bool IsRoundOver(const GameState& game) {
    return game.RoundRunningState == TriggerState::Idle || FindEmptyHand(game) || FindPlayerWithWinScore(game) ||
           IsBoardBlocked(game);
}

EndRoundResult BuildEndRoundResult(const GameState& game) {
    EndRoundResult result;
    // The empty hand is asked for first, so a last tile that also brings the winning score is
    // recorded as Domino.
    if (const auto* emptyHand = FindEmptyHand(game)) {
        result = {EndRoundReasonVariant::Domino, emptyHand->OwnerId};
    } else if (const auto* winner = FindPlayerWithWinScore(game)) {
        result = {EndRoundReasonVariant::WinScoreReached, *winner};
    } else {
        result = {EndRoundReasonVariant::Block, FindLightestHand(game).OwnerId};
    }
    result.WinnerScore = CalcWinnerScore(game, result.WinnerId);
    return result;
}

void EndRound(GameState& game, float time) {
    // The verdict reads the hands and the round's points, so it has to be taken before the points
    // are cleared.
    const auto verdict = BuildEndRoundResult(game);
    RoundResult result{.Round = game.Round,
                       .RoundEndTime = time,
                       .Reason = verdict.Reason,
                       .WinnerId = verdict.WinnerId,
                       .WinnerScore = verdict.WinnerScore,
                       .FirstMovePlayerId = game.FirstMovePlayerId,
                       .PlayersRoundScore = game.PlayersRoundScore,
                       .PlayerTotalScore = game.PlayersTotalScore};
    for (const auto& hand : game.PlayersHands) result.PlayerDicesScore.push_back({hand.OwnerId, hand.SideSum()});

    // The result holds copies of both score lists from before the round was banked, so editing the
    // totals can't disturb the sum. With 80 banked, 10 from moves and a bonus of 15, the winner's
    // new total is 105 and the opponent gets no bonus.
    for (auto& total : game.PlayersTotalScore.Edit()) total.Score = result.GetPlayerScore(total.OwnerId);
    for (auto& score : game.PlayersRoundScore.Edit()) score.Score = 0;

    // Asked after banking, so the bonus counts: with a limit of 100, the 105 points above end the
    // game although 90 would not.
    const bool isGameOver = game.GetPlayerTotalScore(verdict.WinnerId) >= game.MaxScore;
    game.RoundResults.Edit().push_back(std::move(result));
    game.ActivePlayerId.clear();
    game.RoundRunningState = TriggerState::Idle;
    if (isGameOver) game.GameRunningState = TriggerState::Idle;
    InvalidatePlayersDices(game);  // it is nobody's turn
}

}  // namespace Tavrinomek::Common
