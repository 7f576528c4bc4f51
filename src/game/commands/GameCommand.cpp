#include "game/commands/GameCommand.h"

#include "base/Json.h"
#include "game/DominoesVariants.h"

namespace Tavrinomek::Common {

namespace {

constexpr size_t LongestCommand = 64 * 1024;  // a deal takes some 3 KiB

// The none tile would let every device draw another one.
PickBoneyardDiceCommand CheckDraw(const PickBoneyardDiceCommand& command) {
    if (GameCommandMapper::Apply(command.boneyardDice).IsNone()) throw JsonError("a draw of no tile");
    return command;
}

}  // namespace

AnyGameCommand DeserializeGameCommand(std::string_view json) {
    // A few packed bytes can become a text that takes seconds to read.
    if (json.size() > LongestCommand) throw JsonError("a game command of " + std::to_string(json.size()) + " bytes");
    const auto parsed = ParseJson(json);
    const auto id = FromJson<GameCommand>(parsed).command;
    switch (id) {
        case GameCommandId::CreateGame: return FromJson<CreateGameCommand>(parsed);
        case GameCommandId::StartGame: return FromJson<StartGameCommand>(parsed);
        case GameCommandId::StartRound: return FromJson<StartRoundCommand>(parsed);
        case GameCommandId::CompleteMove: return FromJson<CompleteMoveCommand>(parsed);
        case GameCommandId::PickBoneyardDice: return CheckDraw(FromJson<PickBoneyardDiceCommand>(parsed));
        case GameCommandId::None: break;
    }
    throw JsonError("unknown game command " + std::to_string(int(id)));
}

GameId GameCommandMapper::Apply(SerializableGameVariant variant) {
    return FindVariant(&DominoesVariant::SentNumber, variant).Game;
}

SerializableGameVariant GameCommandMapper::Apply(GameId game) { return VariantOf(game).SentNumber; }

Dice GameCommandMapper::Apply(const Entities::SerializableDice& dice) { return {dice.sideA, dice.sideB}; }
Entities::SerializableDice GameCommandMapper::Apply(const Dice& dice) { return {dice.SideA, dice.SideB}; }

PlayerHand GameCommandMapper::Apply(const SerializablePlayerDices& hand) {
    return PlayerHand(hand.ownerId,
                      Apply(std::vector<Entities::SerializableDice>(hand.dices.begin(), hand.dices.end())));
}

SerializablePlayerDices GameCommandMapper::Apply(const PlayerHand& hand) {
    SerializablePlayerDices mapped{hand.OwnerId, {}};
    for (const auto& dice : hand.Dices) mapped.dices.push_back({Apply(Dice(dice)), dice.OwnerId});
    return mapped;
}

}  // namespace Tavrinomek::Common
