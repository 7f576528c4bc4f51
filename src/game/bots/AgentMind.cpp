#include "game/bots/AgentMind.h"

#include "core/Collections.h"
#include "game/DominoesVariants.h"
#include "game/rules/Board.h"

namespace Tavrinomek::Common {

namespace {

using Moves = std::vector<AgentMove>;

AgentMove FindBestSideSumMove(const Moves& moves) {
    return *std::ranges::max_element(moves, {}, [](const AgentMove& move) { return move.ActionDice.SideSum(); });
}

AgentMove FindBestScoreMove(const Moves& moves) { return *std::ranges::max_element(moves, {}, &AgentMove::Score); }

AgentMove FindOpeningMove(const DominoesVariant& variant, const std::vector<PlayerDice>& dices) {
    const auto countsFives = [](const PlayerDice& dice) { return dice.SideSum() % ScoreStep == 0; };
    const auto isDouble = [](const PlayerDice& dice) { return dice.IsDouble(); };
    std::vector<PlayerDice> best;
    if (variant.CountsFives) best = Filter(dices, countsFives);
    if (best.empty()) best = Filter(dices, isDouble);
    if (best.empty()) best = dices;
    return {*std::ranges::max_element(best, {}, &PlayerDice::SideSum), Dice::None()};
}

std::vector<int> FindOpenEnds(const GameState& game) {
    std::vector<int> ends;
    for (const auto& slots : game.GetBoardEmptySlots())
        ends.insert(ends.end(), slots.EmptySlots.begin(), slots.EmptySlots.end());
    return ends;
}

std::vector<PlayerDice> FindOpponentDices(const GameState& game, const std::string& playerId) {
    for (const auto& hand : game.PlayersHands)
        if (hand.OwnerId != playerId) return hand.Dices;
    return {};
}

// Whether somebody with these tiles could lay none of them after the move.
bool ShutsOut(const std::vector<PlayerDice>& dices, std::vector<int> openEnds, const AgentMove& move) {
    const auto covered = std::ranges::find(openEnds, move.ActionDice.GetCommonSide(move.TargetDice));
    if (covered != openEnds.end()) openEnds.erase(covered);
    openEnds.push_back(move.ActionDice.GetOppositeSide(move.TargetDice));
    return std::ranges::none_of(dices, [&](const PlayerDice& dice) {
        return std::ranges::any_of(openEnds, [&](int end) { return dice.HasSide(end); });
    });
}

// In [from, to).
int Between(int from, int to) { return Random::Instance().Range(from, to); }

int GetFixedDropDiceThinkTime(const GameState& game, bool hasJustDrawn) {
    return (game.HasRoundActions() ? 0 : 2500) + (hasJustDrawn ? 1000 : 1700);
}

int GetFixedPickDiceThinkTime(bool hasJustDrawn) { return hasJustDrawn ? 500 : 2000; }

int GetHumanPickDiceThinkTime(bool hasJustDrawn, bool isFast) {
    const int hesitation = isFast ? Between(500, 600) : Between(300, 900);
    if (hasJustDrawn) return hesitation + Between(200, 400);
    return hesitation + (isFast ? 1000 + Between(1300, 1500) : 300 + Between(1300, 2000));
}

int GetHumanDropDiceThinkTime(const GameState& game, const std::string& playerId, bool hasJustDrawn, bool isFast) {
    const bool opensRound = !game.HasRoundActions();
    int time = opensRound && game.Round < 2 ? (isFast ? 1000 : 2500) : 0;
    if (opensRound && !isFast) {
        const bool hasWonLastRound = !game.RoundResults.empty() && game.RoundResults.back().WinnerId == playerId;
        if (hasWonLastRound) time += Between(300, 2100);
        time += game.Round > 1 ? Between(5000, 7500) : 100;
    }
    const auto* hand = game.FindHand(playerId);
    const bool isObvious = hasJustDrawn || (hand && hand->Dices.size() == 1);
    if (isFast) return time + (isObvious ? Between(1458, 2666) : Between(1750, 3200));
    return time + (isObvious ? Between(1000, 1750) : Between(1500, 3500));
}

}  // namespace

std::optional<AgentMove> ChooseMove(const GameState& game, const std::string& playerId, int missChance) {
    const auto* hand = game.FindHand(playerId);
    if (!hand) return std::nullopt;
    const auto dices = Filter(hand->Dices, [](const PlayerDice& dice) { return dice.CanBePlaced; });
    if (dices.empty()) return std::nullopt;
    const auto openEnds = FindOpenEnds(game);
    if (openEnds.empty()) return FindOpeningMove(VariantOf(game.Game), dices);

    const auto opponentDices = FindOpponentDices(game, playerId);
    Moves all, doubles, scoring, blocking;
    for (const auto& dice : dices) {
        for (const auto& connection : dice.Connections) {
            const AgentMove move{dice, connection.Target, connection.Score};
            all.push_back(move);
            if (dice.IsDouble()) doubles.push_back(move);
            if (CalcMoveScore(move.Score) > 0) scoring.push_back(move);
            if (!ShutsOut(opponentDices, openEnds, move)) continue;
            blocking.push_back(move);
            break;
        }
    }
    const bool isMiss = Between(1, 101) <= missChance;
    if (isMiss) return GetRandomElement(all);
    if (!scoring.empty()) return FindBestScoreMove(scoring);
    if (!blocking.empty()) return FindBestSideSumMove(blocking);
    return FindBestSideSumMove(doubles.empty() ? all : doubles);
}

int GetThinkTime(const GameState& game, const std::string& playerId, PlayerActionId lastAction, AgentMode mode,
                 bool isFast) {
    const bool hasJustDrawn = lastAction == PlayerActionId::PickDice;
    const bool isHuman = mode == AgentMode::HumanBehaviour;
    int time;
    if (game.IsPlayerMustPickBoneyardDice(playerId))
        time = isHuman ? GetHumanPickDiceThinkTime(hasJustDrawn, isFast) : GetFixedPickDiceThinkTime(hasJustDrawn);
    else
        time = isHuman ? GetHumanDropDiceThinkTime(game, playerId, hasJustDrawn, isFast)
                       : GetFixedDropDiceThinkTime(game, hasJustDrawn);
    return isFast ? time * 3 / 4 : time;
}

}  // namespace Tavrinomek::Common
