// The way of a tile between the player's finger and the game. What is picked, dragged and dropped here becomes a move;
// the game answers with an event, GameEventController lays it on the table of LocalGameModel in its time, and from
// there it is drawn again here.
#pragma once

#include <optional>

#include "session/IGameView.h"

namespace Tavrinomek::Common {

class LocalGameModel;
class RemoteGameModel;

class TableTilesPresenter final : public Presenter<IGameView> {
public:
    TableTilesPresenter(std::shared_ptr<LocalGameModel> table, std::shared_ptr<RemoteGameModel> game);

    // The hand and the board.
    void OnPlayerHandDiceSelectionChanged(const std::optional<PlayerDiceViewModel>& dice, bool confirmed);
    void OnPlayerHandDraggingDice(const PlayerDiceViewModel& dice, Vector3 position, bool thresholdPassed);
    void OnBoardConnectionDiceChanged(const std::optional<BoardDiceViewModel>& dice);  // the one below the drag
    void OnPlayerDropDice(const PlayerDiceViewModel& dice);                            // or tapped to play it
    void OnBoardDiceClick(const BoardDiceViewModel& dice);

    // The boneyard.
    void OnPlayerBoneyardDiceSelectionChanged(const std::optional<BoneyardDiceViewModel>& dice, bool confirmed);
    void OnPlayerPickDice(const BoneyardDiceViewModel& dice);

    void LetGo();  // of whatever is picked

private:
    void OnAttachView() override;
    void MakeMove();

    const std::shared_ptr<LocalGameModel> _table;
    const std::shared_ptr<RemoteGameModel> _game;
};

}  // namespace Tavrinomek::Common
