#include "game/saves/SerializableGameStateMapper.h"

#include <boost/pfr/tuple_size.hpp>

#include "base/Clock.h"
#include "core/Collections.h"
#include "game/DominoesVariants.h"

namespace Tavrinomek::Common {

namespace {

using namespace Serializables;

// The numbers in the files are not those of the game.
template <class Enum>
struct StoredNumber {
    Enum Value;
    int Number;
};
constexpr StoredNumber<PlayerActionId> PlayerActionIds[] = {
    {PlayerActionId::PickDice, 1}, {PlayerActionId::DropDice, 2}, {PlayerActionId::Pass, 3}};
constexpr StoredNumber<EndRoundReasonVariant> Reasons[] = {
    {EndRoundReasonVariant::Block, 1}, {EndRoundReasonVariant::Domino, 2}, {EndRoundReasonVariant::WinScoreReached, 3}};
constexpr StoredNumber<TriggerState> TriggerStates[] = {
    {TriggerState::None, 0}, {TriggerState::Active, 1}, {TriggerState::Idle, 2}};

template <class Enum, size_t Count>
int ToNumber(const StoredNumber<Enum> (&table)[Count], Enum value) {
    for (const auto& entry : table)
        if (entry.Value == value) return entry.Number;
    throw std::invalid_argument(fmt::format("not implemented: {} can't be saved", int(value)));
}

template <class Enum, size_t Count>
Enum FromNumber(const StoredNumber<Enum> (&table)[Count], int number) {
    for (const auto& entry : table)
        if (entry.Number == number) return entry.Value;
    throw std::invalid_argument(fmt::format("not implemented: a save holds the unknown number {}", number));
}

const DominoesVariant& Known(const DominoesVariant& variant) {
    if (variant.Game == GameId::None) throw std::invalid_argument("not implemented: a save of no known variant");
    return variant;
}

// Every record of the game with its counterpart in the file.
struct Records {
    static SerializableDice ToSave(const Dice& dice) { return {dice.SideA, dice.SideB}; }
    static Dice FromSave(const SerializableDice& dice) { return {dice._sideA, dice._sideB}; }

    template <class List>
    static auto ToSaves(const List& items) {
        return MapTo(items, [](const auto& item) { return ToSave(item); });
    }
    template <class List>
    static auto FromSaves(const List& items) {
        return MapTo(items, [](const auto& item) { return FromSave(item); });
    }

    template <class T>
    static UpToFour<T> AtMostFour(const std::vector<T>& items) {
        if (items.size() > UpToFour<T>::static_capacity) throw std::length_error("a tile touches too many others");
        return {items.begin(), items.end()};
    }

    static SerializableDiceConnection ToSave(const DiceConnection& connection) {
        return {ToSave(connection.Target), connection.Score};
    }
    static DiceConnection FromSave(const SerializableDiceConnection& connection) {
        return {FromSave(connection._target), connection._score};
    }

    static SerializablePlayerDice ToSave(const PlayerDice& dice) {
        return {{dice.SideA, dice.SideB}, dice.OwnerId, ToSaves(dice.Connections), dice.CanBePlaced};
    }
    static PlayerDice FromSave(const SerializablePlayerDice& dice) {
        return {{dice._sideA, dice._sideB}, dice._ownerId, AtMostFour(FromSaves(dice._connections)), dice._canBePlaced};
    }

    static SerializableBoardDice ToSave(const BoardDice& dice) {
        return {{dice.SideA, dice.SideB}, ToSaves(dice.ConnectedDices), dice.IsSpinner};
    }
    static BoardDice FromSave(const SerializableBoardDice& dice) {
        return {{dice._sideA, dice._sideB}, AtMostFour(FromSaves(dice._connectedDices)), dice._isSpinner};
    }

    static SerializablePlayerHand ToSave(const PlayerHand& hand) {
        return {hand.OwnerId, ToSaves(hand.Dices), hand.IsFirstMove, hand.IsActiveHand};
    }
    static PlayerHand FromSave(const SerializablePlayerHand& hand) {
        PlayerHand mapped(hand._ownerId);
        mapped.Dices = FromSaves(hand._dices);
        mapped.IsFirstMove = hand._firstMove;
        mapped.IsActiveHand = hand._activeHand;
        return mapped;
    }

    static SerializablePlayerScore ToSave(const PlayerScore& score) { return {score.OwnerId, score.Score}; }
    static PlayerScore FromSave(const SerializablePlayerScore& score) { return {score._ownerId, score._score}; }

    static SerializablePlayerAction ToSave(const PlayerAction& action) {
        const auto& result = action.Result;
        SerializablePlayerAction saved{
            ._instigatorId = action.InstigatorId,
            ._actionVariantId = ToNumber(PlayerActionIds, action.ActionVariant),
            ._result = {result.MoveScore, result.SpinnerPlaced, result.ActivePlayerChanged},
        };
        if (action.ActionDice) saved._actionDice = ToSave(*action.ActionDice);
        if (action.TargetDice) saved._targetDice = ToSave(*action.TargetDice);
        return saved;
    }
    static PlayerAction FromSave(const SerializablePlayerAction& action) {
        const auto& result = action._result;
        PlayerAction mapped{
            .InstigatorId = action._instigatorId,
            .ActionVariant = FromNumber(PlayerActionIds, action._actionVariantId),
            .Result = {result._moveScore, result._spinnerPlaced, result._activePlayerChanged},
        };
        if (action._actionDice) mapped.ActionDice = FromSave(*action._actionDice);
        if (action._targetDice) mapped.TargetDice = FromSave(*action._targetDice);
        return mapped;
    }

    static SerializableRoundResult ToSave(const RoundResult& result) {
        return {
            ._round = result.Round,
            ._roundEndTime = result.RoundEndTime,
            ._reasonId = ToNumber(Reasons, result.Reason),
            ._winnerId = result.WinnerId,
            ._winnerScore = result.WinnerScore,
            ._firstMovePlayerId = result.FirstMovePlayerId,
            ._playersRoundScore = ToSaves(result.PlayersRoundScore),
            ._playerTotalScore = ToSaves(result.PlayerTotalScore),
            ._playerDicesScore = ToSaves(result.PlayerDicesScore),
        };
    }
    static RoundResult FromSave(const SerializableRoundResult& result) {
        return {
            .Round = result._round,
            .RoundEndTime = result._roundEndTime,
            .Reason = FromNumber(Reasons, result._reasonId),
            .WinnerId = result._winnerId,
            .WinnerScore = result._winnerScore,
            .FirstMovePlayerId = result._firstMovePlayerId,
            .PlayersRoundScore = FromSaves(result._playersRoundScore),
            .PlayerTotalScore = FromSaves(result._playerTotalScore),
            .PlayerDicesScore = FromSaves(result._playerDicesScore),
        };
    }
};

// The game loses what it doesn't save, so each record has as many fields as its counterpart in the file.
template <class Record>
constexpr size_t Fields = boost::pfr::tuple_size_v<Record>;
static_assert(Fields<GameState> + 1 == Fields<SerializableGameState>);  // it has the time of saving, too
static_assert(Fields<RoundResult> == Fields<SerializableRoundResult>);
static_assert(Fields<PlayerAction> == Fields<SerializablePlayerAction>);
static_assert(Fields<PlayerActionResult> == Fields<SerializablePlayerActionResult>);
static_assert(Fields<PlayerScore> == Fields<SerializablePlayerScore>);
static_assert(Fields<DiceConnection> == Fields<SerializableDiceConnection>);

}  // namespace

SerializableGameState SerializableGameStateMapper::Map(const GameState& game) {
    return {
        ._playersIds = game.PlayersIds,
        ._boneyard = Records::ToSaves(game.Boneyard),
        ._playersHands = Records::ToSaves(game.PlayersHands),
        ._playersTotalScore = Records::ToSaves(game.PlayersTotalScore),
        ._playersRoundScore = Records::ToSaves(game.PlayersRoundScore),
        ._boardDices = Records::ToSaves(game.BoardDices),
        ._roundActions = Records::ToSaves(game.RoundActions),
        ._roundResults = Records::ToSaves(game.RoundResults),
        ._firstMovePlayerId = game.FirstMovePlayerId,
        ._activePlayerId = game.ActivePlayerId,
        ._roundStateId = ToNumber(TriggerStates, game.RoundRunningState),
        ._gameStateId = ToNumber(TriggerStates, game.GameRunningState),
        ._gameId = Known(VariantOf(game.Game)).SavedNumber,
        ._maxScore = game.MaxScore,
        ._maxRound = game.MaxRound,
        ._round = game.Round,
        ._gameStartTime = game.GameStartTime,
        ._serializationTime = float(Clock::Instance().SinceStart()),
        ._gameStartTimeUnix = game.GameStartTimeUnix,
    };
}

GameState SerializableGameStateMapper::Map(const SerializableGameState& save) {
    return {
        .PlayersIds = save._playersIds,
        .Boneyard = Records::FromSaves(save._boneyard),
        .PlayersHands = Records::FromSaves(save._playersHands),
        .PlayersTotalScore = Records::FromSaves(save._playersTotalScore),
        .PlayersRoundScore = Records::FromSaves(save._playersRoundScore),
        .BoardDices = Records::FromSaves(save._boardDices),
        .RoundActions = Records::FromSaves(save._roundActions),
        .RoundResults = Records::FromSaves(save._roundResults),
        .FirstMovePlayerId = save._firstMovePlayerId,
        .ActivePlayerId = save._activePlayerId,
        .RoundRunningState = FromNumber(TriggerStates, save._roundStateId),
        .GameRunningState = FromNumber(TriggerStates, save._gameStateId),
        .Game = Known(FindVariant(&DominoesVariant::SavedNumber, save._gameId)).Game,
        .MaxScore = save._maxScore,
        .MaxRound = save._maxRound,
        .Round = save._round,
        .GameStartTime = save._gameStartTime,
        .GameStartTimeUnix = save._gameStartTimeUnix,
    };
}

}  // namespace Tavrinomek::Common
