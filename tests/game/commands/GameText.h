// A game as a text, to see whether two devices play the same one.
#pragma once

#include <fmt/format.h>
#include <fmt/ranges.h>

#include "base/EnumName.h"
#include "game/rules/GameState.h"

namespace Tavrinomek::Common {

// All but the times, which every device takes from its own clock.
inline std::string ToText(const GameState& game) {
    const auto dices = [](const auto& list) {
        std::string text;
        for (const auto& dice : list) text += dice.IsNone() ? "--" : fmt::format("{}{}", dice.SideA, dice.SideB) + ' ';
        return text;
    };
    const auto scores = [](const auto& list) {
        std::string text;
        for (const auto& score : list) text += fmt::format("{} ", score.Score);
        return text;
    };
    std::string text = fmt::format("{} to {}, {} {}, round {}, {} opened, {} moves", EnumName(game.Game), game.MaxScore,
                                   EnumName(game.GameRunningState), EnumName(game.RoundRunningState), game.Round,
                                   game.FirstMovePlayerId, game.ActivePlayerId);
    text += "\nboneyard " + dices(game.Boneyard) + "\nboard ";
    for (const auto& dice : game.BoardDices)
        text += fmt::format("{}{}({})", dice.SideA, dice.SideB, dices(dice.ConnectedDices));
    for (const auto& hand : game.PlayersHands) text += "\n" + hand.OwnerId + ": " + dices(hand.Dices);
    text += "\nscores " + scores(game.PlayersTotalScore) + "and " + scores(game.PlayersRoundScore);
    for (const auto& result : game.RoundResults)
        text += fmt::format("\nround {} won by {} with {}", result.Round, result.WinnerId, result.WinnerScore);
    return text;
}

}  // namespace Tavrinomek::Common
