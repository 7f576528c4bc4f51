// The commands by which a game goes on, as they travel to every player's device in JSON. The names of the fields are
// those of the JSON.
#pragma once

#include <string>
#include <variant>
#include <vector>

#include "game/rules/GameId.h"
#include "game/rules/PlayerHand.h"

namespace Tavrinomek::Common {

enum class GameCommandId : uint8_t {
    None = 0,
    CreateGame = 1,
    StartGame = 2,
    StartRound = 3,
    CompleteMove = 4,
    PickBoneyardDice = 5
};
BOOST_DESCRIBE_ENUM(GameCommandId, None, CreateGame, StartGame, StartRound, CompleteMove, PickBoneyardDice)

namespace Entities {

struct SerializableDice {
    int32_t sideA = -1;
    int32_t sideB = -1;
};
BOOST_DESCRIBE_STRUCT(SerializableDice, (), (sideA, sideB))

struct SerializablePlayerDice : SerializableDice {
    std::string ownerId;
};
BOOST_DESCRIBE_STRUCT(SerializablePlayerDice, (SerializableDice), (ownerId))

}  // namespace Entities

struct SerializablePlayerDices {
    std::string ownerId;
    std::vector<Entities::SerializablePlayerDice> dices;
};
BOOST_DESCRIBE_STRUCT(SerializablePlayerDices, (), (ownerId, dices))

struct SerializableStartRoundData {
    std::vector<Entities::SerializableDice> boneyardDices;
    std::vector<SerializablePlayerDices> playersDices;
};
BOOST_DESCRIBE_STRUCT(SerializableStartRoundData, (), (boneyardDices, playersDices))

struct SerializableStartGameData {
    std::vector<std::string> playersIds;  // in the order of turns
    std::vector<Entities::SerializableDice> boneyardDices;
    std::vector<SerializablePlayerDices> playersDices;
};
BOOST_DESCRIBE_STRUCT(SerializableStartGameData, (), (playersIds, boneyardDices, playersDices))

struct GameCommand {
    GameCommandId command = GameCommandId::None;
    std::string instigatorId;  // who moves; for the others who sends it
};
BOOST_DESCRIBE_STRUCT(GameCommand, (), (command, instigatorId))

struct CreateGameCommand : GameCommand {
    SerializableGameVariant game = SerializableGameVariant::None;
    int32_t maxRounds = 0;
    int32_t maxScore = 0;
};
BOOST_DESCRIBE_STRUCT(CreateGameCommand, (GameCommand), (game, maxRounds, maxScore))

struct StartGameCommand : GameCommand {
    SerializableStartGameData data;
};
BOOST_DESCRIBE_STRUCT(StartGameCommand, (GameCommand), (data))

struct StartRoundCommand : GameCommand {
    SerializableStartRoundData data;
};
BOOST_DESCRIBE_STRUCT(StartRoundCommand, (GameCommand), (data))

// What a player does in their turn. Only they may send it, and the rules judge it.
struct MoveCommand : GameCommand {};
BOOST_DESCRIBE_STRUCT(MoveCommand, (GameCommand), ())

struct CompleteMoveCommand : MoveCommand {
    Entities::SerializableDice actionDice;
    Entities::SerializableDice connectToDice;  // the none tile when the tile opens the round
};
BOOST_DESCRIBE_STRUCT(CompleteMoveCommand, (MoveCommand), (actionDice, connectToDice))

struct PickBoneyardDiceCommand : MoveCommand {
    Entities::SerializableDice boneyardDice;
};
BOOST_DESCRIBE_STRUCT(PickBoneyardDiceCommand, (MoveCommand), (boneyardDice))

using AnyGameCommand =
    std::variant<CreateGameCommand, StartGameCommand, StartRoundCommand, CompleteMoveCommand, PickBoneyardDiceCommand>;

// Throws a JsonError for a text that is no game command.
AnyGameCommand DeserializeGameCommand(std::string_view json);

// From what travels to what the rules know, and back. Unknown variants become None.
struct GameCommandMapper {
    static GameId Apply(SerializableGameVariant variant);
    static Dice Apply(const Entities::SerializableDice& dice);
    static PlayerHand Apply(const SerializablePlayerDices& hand);

    static SerializableGameVariant Apply(GameId game);
    static Entities::SerializableDice Apply(const Dice& dice);
    static SerializablePlayerDices Apply(const PlayerHand& hand);

    template <class T>
    static auto Apply(const std::vector<T>& items) {
        std::vector<decltype(Apply(items.front()))> mapped;
        for (const auto& item : items) mapped.push_back(Apply(item));
        return mapped;
    }
};

}  // namespace Tavrinomek::Common
