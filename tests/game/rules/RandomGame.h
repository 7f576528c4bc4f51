// A game of two that is played by random legal moves, one operation at a time.
#pragma once

#include "base/Random.h"
#include "game/records/DominoesPlayer.h"
#include "game/rules/DominoesGameModel.h"

namespace Tavrinomek::Common {

// The tile and its target are picked with the shared Random::Instance(), so seeding it before a
// call makes the same picks again. Start, or Model.SetGameState with a saved game, comes first;
// then PlayOn may be called until it returns false.
struct RandomGame {
    DominoesGameModel Model;

    void Start(GameId variant, int winningScore) {
        const std::vector<std::string> players = {"f3b1c2d4-0a5e-4c1b-9d8e-7a6b5c4d3e2f", DominoesPlayer::BotId};
        Model.CreateGame(variant, 0, winningScore);
        const auto deal = Model.BuildInitialGameData(players);
        Model.StartGame(players, deal.Boneyard, deal.PlayersDices);
    }

    // False once the game is over.
    bool PlayOn() {
        if (Model.IsGameOver()) return false;
        if (Model.IsRoundStarted()) {
            Move();
        } else {
            // Between rounds a call just deals the next one, and the first move is left to a later
            // call.
            const auto deal = Model.BuildInitialRoundData();
            Model.StartRound(deal.Boneyard, deal.PlayersDices);
        }
        return true;
    }

private:
    void Move() {
        // The pointers gathered below lead into this copy, so it has to live until CompleteMove
        // has its tile.
        const GameState now = Model.TakeDataSnapshot();
        const auto& player = now.ActivePlayerId;
        std::vector<const PlayerDice*> dices;
        for (const auto& dice : now.FindHand(player)->Dices)
            if (dice.CanBePlaced) dices.push_back(&dice);
        if (dices.empty()) return Model.PickBoneyardDice(player, Model.GetRandomBoneyardDice());

        const auto& dice = *AnyOf(dices);
        // A tile that lists no connections is laid with no target.
        const auto target = dice.Connections.empty() ? Dice::None() : AnyOf(dice.Connections).Target;
        Model.CompleteMove(player, dice, target);
    }

    template <class List>
    static const typename List::value_type& AnyOf(const List& items) {
        // The list must not be empty, since even index 0 would then be out of bounds.
        return items[Random::Instance().Range(0, int(items.size()))];
    }
};

}  // namespace Tavrinomek::Common
