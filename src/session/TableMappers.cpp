#include "session/TableMappers.h"

#include "core/Collections.h"
#include "core/text/Localization.h"
#include "game/DominoesVariants.h"

namespace Tavrinomek::Common {

namespace {

DiceSelectionState GetSelectionState(bool isSelected, bool isConfirmed) {
    if (!isSelected) return DiceSelectionState::None;
    return isConfirmed ? DiceSelectionState::Confirmed : DiceSelectionState::Selected;
}

BoardDiceSelectionState GetBoardSelectionState(const LocalGameModel& table, const Dice& dice) {
    if (!table.PlayerActiveHandDice().CanBePlaced) return BoardDiceSelectionState::None;
    const Dice& chosen = table.PlayerBoardConnectionDice();
    if (chosen.IsNone()) return BoardDiceSelectionState::Question;
    if (!(chosen == dice)) return BoardDiceSelectionState::Rejected;
    return table.IsPlayerActiveDiceConfirmed() ? BoardDiceSelectionState::Selected : BoardDiceSelectionState::Question;
}

// A tile of the player's hand that they could lay against this one now.
Dice FindPlayable(const LocalGameModel& table, const Dice& target) {
    const auto hand = table.PlayersHand().find(table.MainPlayerId());
    if (hand == table.PlayersHand().end()) return Dice::None();
    for (const auto& dice : hand->second.Dices)
        if (dice.CanBePlaced && std::ranges::count(dice.Connections, target, &DiceConnection::Target) > 0) return dice;
    return Dice::None();
}

}  // namespace

std::vector<BoardDiceViewModel> BoardDiceViewModelMapper::Map(const LocalGameModel& table) {
    const bool hasPins = table.IsShowing(SettingsOption::ShowPins) || table.IsShowing(SettingsOption::ShowScoringHints);
    const auto& places = table.PlayerActiveDiceConnections();
    const Dice& picked = table.PlayerActiveHandDice();
    const bool isLaid = std::ranges::count(table.BoardDices(), picked) > 0;
    return MapTo(table.BoardDices(), [&](const BoardDice& dice) {
        const auto place = places.find(dice);
        const bool isPlace = place != places.end() && !isLaid;
        return BoardDiceViewModel{
            .Dice = dice,
            .IsScoringHintVisible = table.IsShowing(SettingsOption::ShowScoringHints),
            .IsPinVisible = hasPins,
            .IsSpinnerVisible = table.IsShowing(SettingsOption::HighlightSpinner),
            .HasEmptySlot = dice.HasEmptySlot(),
            .Score = isPlace ? place->second : 0,
            .IsConnectable = isPlace,
            .NextDice = isPlace ? picked : FindPlayable(table, dice),
            .PlayerHasConfirmedDice = table.IsPlayerActiveDiceConfirmed(),
            .SelectionState = isPlace ? GetBoardSelectionState(table, dice) : BoardDiceSelectionState::None};
    });
}

BoneyardViewModel BoneyardViewModelMapper::Map(const LocalGameModel& table) {
    BoneyardViewModel boneyard{.IsAvailable = table.IsBoneyardAvailable()};
    for (const auto& dice : table.BoneyardDices()) {
        const bool isPicked = !dice.IsNone() && dice == table.PlayerActiveBoneyardDice();
        boneyard.BoneyardDices.push_back(
            {.Id = int(boneyard.BoneyardDices.size()),
             .Dice = dice,
             .SelectionState = GetSelectionState(isPicked, table.IsPlayerBoneyardConfirmed()),
             .IsLocked = !table.IsBoneyardAvailable()});
    }
    return boneyard;
}

PlayerHandViewModel PlayerHandViewModelMapper::Map(const LocalGameModel& table, const std::string& playerId) {
    const PlayerHand& hand = table.PlayersHand().at(playerId);
    const bool isMine = playerId == table.MainPlayerId();
    const bool isRoundOver =
        std::ranges::none_of(table.PlayersHand(), [](const auto& entry) { return entry.second.IsActiveHand; });
    // Without the hint the player may try any tile, except for the one that must open the game.
    const bool mayTryAny = !table.IsShowing(SettingsOption::ShowMatchingTiles) && !hand.IsFirstMove;
    return {hand.OwnerId, MapTo(hand.Dices, [&](const PlayerDice& dice) {
                const bool isPlayable = hand.IsActiveHand && (dice.CanBePlaced || mayTryAny);
                const bool isPicked = dice.CanBePlaced && dice == table.PlayerActiveHandDice();
                return PlayerDiceViewModel{
                    .Dice = dice,
                    .CanBePlacedOnBoard = dice.CanBePlaced,
                    .IsVisible = isMine,
                    .IsLocked = isMine && !isPlayable && !isRoundOver,
                    .IsInteractable = isMine && isPlayable,
                    .SelectionState = GetSelectionState(isPicked, table.IsPlayerActiveDiceConfirmed())};
            })};
}

PlayerHandViewModel PlayerHandViewModelMapper::MapResult(const LocalGameModel& table, const std::string& playerId) {
    const PlayerHand& hand = table.PlayersResultHand().at(playerId);
    return {hand.OwnerId, MapTo(hand.Dices, [](const PlayerDice& dice) {
                return PlayerDiceViewModel{.Dice = dice, .CanBePlacedOnBoard = true, .IsVisible = true};
            })};
}

std::string DominoesGameNameMapper::Map(GameId game) { return ToText(VariantOf(game).TableName); }

}  // namespace Tavrinomek::Common
