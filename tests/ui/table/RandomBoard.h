// A board of random tiles: as many as fit, each laid by the rules at a random open end.
#pragma once

#include "base/Random.h"
#include "game/rules/Board.h"

namespace Tavrinomek::Common {

inline SharedList<BoardDice> RandomBoard(GameId variant) {
    std::vector<Dice> left;
    for (int a = 0; a <= Dice::MaxSide; ++a)
        for (int b = a; b <= Dice::MaxSide; ++b) left.push_back({a, b});

    GameState game;
    game.Game = variant;
    std::vector<DiceConnection> places = {{}};
    std::vector<Dice> dices = left;
    while (!places.empty()) {
        const int chosen = Random::Instance().Range(0, int(places.size()));
        PlaceDiceToBoard(game, dices[chosen], places[chosen].Target);
        std::erase(left, dices[chosen]);

        places.clear();
        dices.clear();
        for (const auto& slots : game.GetBoardEmptySlots())
            for (const auto& dice : left)
                if (slots.Takes(dice)) {
                    places.push_back({slots.Target});
                    dices.push_back(dice);
                }
    }
    return game.BoardDices;
}

}  // namespace Tavrinomek::Common
