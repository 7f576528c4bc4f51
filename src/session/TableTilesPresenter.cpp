#include "session/TableTilesPresenter.h"

#include "base/EnumName.h"
#include "core/Log.h"
#include "session/LocalGameModel.h"
#include "session/RemoteGameModel.h"
#include "session/TableMappers.h"

namespace Tavrinomek::Common {

TableTilesPresenter::TableTilesPresenter(std::shared_ptr<LocalGameModel> table, std::shared_ptr<RemoteGameModel> game)
    : _table(std::move(table)), _game(std::move(game)) {}

// From the finger to the game.

void TableTilesPresenter::OnPlayerHandDiceSelectionChanged(const std::optional<PlayerDiceViewModel>& dice,
                                                           bool confirmed) {
    _table->SetPlayerActiveHandDice(dice ? dice->Dice : PlayerDice::None());
    _table->SetPlayerActiveDiceConfirmation(confirmed);
}

void TableTilesPresenter::OnPlayerHandDraggingDice(const PlayerDiceViewModel& /*dice*/, Vector3 position,
                                                   bool thresholdPassed) {
    Tell(&IGameView::SetBoardCursorPosition, position, thresholdPassed);
}

void TableTilesPresenter::OnBoardConnectionDiceChanged(const std::optional<BoardDiceViewModel>& dice) {
    _table->SetPlayerBoardConnectionDice(dice ? dice->Dice : BoardDice::None());
}

void TableTilesPresenter::OnPlayerDropDice(const PlayerDiceViewModel& dice) {
    _table->SetPlayerActiveHandDice(dice.Dice);
    MakeMove();
}

void TableTilesPresenter::OnBoardDiceClick(const BoardDiceViewModel& dice) {
    _table->SetPlayerBoardConnectionDice(dice.Dice);
    const bool isPlace = _table->PlayerActiveDiceConnections().contains(dice.Dice);
    if (isPlace) MakeMove();
}

void TableTilesPresenter::MakeMove() {
    const PlayerDice& dice = _table->PlayerActiveHandDice();
    Dice target = _table->PlayerBoardConnectionDice();
    const bool hasOnlyPlace = dice.Connections.size() == 1;
    if (target.IsNone() && hasOnlyPlace) target = dice.Connections.front().Target;
    const auto error = _game->PlaceDiceOnBoard(dice, target);
    if (error == ErrorVariant::None)
        _table->ClearPlayerHandSelection();
    else
        Log::Info("make move error: " + EnumName(error));
}

void TableTilesPresenter::OnPlayerBoneyardDiceSelectionChanged(const std::optional<BoneyardDiceViewModel>& dice,
                                                               bool confirmed) {
    _table->SetPlayerActiveBoneyardDice(dice ? dice->Dice : Dice::None());
    _table->SetPlayerBoneyardDiceConfirmed(confirmed);
}

void TableTilesPresenter::OnPlayerPickDice(const BoneyardDiceViewModel& dice) {
    const auto error = _game->PickBoneyardDice(dice.Dice);
    if (error == ErrorVariant::None)
        _table->ClearPlayerBoneyardSelection();
    else
        Log::Info("make move error: " + EnumName(error));
}

void TableTilesPresenter::LetGo() {
    _table->ClearPlayerHandSelection();
    _table->ClearPlayerBoneyardSelection();
}

// From the table to the screen.

void TableTilesPresenter::OnAttachView() {
    // What the view is given when something has changed.
    const auto show = [this](const ISource<>& changed, auto setter, auto read) {
        Listen(changed, Bind(this, [this, setter, read] { Tell(setter, std::invoke(read, *_table)); }));
    };
    show(_table->OnBoardDicesChanged(), &IGameView::SetBoardDices, &BoardDiceViewModelMapper::Map);
    show(_table->OnBoardVisibilityChanged(), &IGameView::SetBoardVisible, &LocalGameModel::IsBoardVisible);
    show(_table->OnBoneyardChanged(), &IGameView::SetBoneyard, &BoneyardViewModelMapper::Map);
    show(_table->OnBoneyardChanged(), &IGameView::SetBoneyardDicesCount, &LocalGameModel::BoneyardDicesCount);
    show(_table->OnBoneyardVisibilityChanged(), &IGameView::SetBoneyardVisible, &LocalGameModel::IsBoneyardVisible);

    Listen(_table->OnPlayerHandChanged(), Bind(this, [this](const PlayerHandChangedEventArgs& hand) {
               Tell(hand.IsMainPlayerHand ? &IGameView::SetMainPlayerHand : &IGameView::SetOpponentPlayerHand,
                    PlayerHandViewModelMapper::Map(*_table, hand.PlayerId));
           }));
    Listen(
        _table->OnResultPlayerHandChanged(), Bind(this, [this](const PlayerHandChangedEventArgs& hand) {
            Tell(hand.IsMainPlayerHand ? &IGameView::SetMainPlayerResultHand : &IGameView::SetOpponentPlayerResultHand,
                 PlayerHandViewModelMapper::MapResult(*_table, hand.PlayerId));
        }));
}

}  // namespace Tavrinomek::Common
