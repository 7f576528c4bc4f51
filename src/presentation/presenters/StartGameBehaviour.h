// What follows when the player has asked for a game, the same on every screen that offers one: the table, the wheel or
// the search, or the reason why there is no game.
#pragma once

#include "game/records/DominoesGame.h"
#include "presentation/models/DialogViewModels.h"
#include "presentation/models/DominoesGameViewModel.h"
#include "presentation/presenters/Presenter.h"

namespace Tavrinomek::Common {

class IStartGameView {
public:
    virtual ~IStartGameView() = default;

    virtual void OpenNotEnoughBalanceDialog(const ShopDialogViewModel& shopDialog) = 0;
    virtual void OpenOfflineGameConfirmationDialog(const MessageBoxDialogViewModel& messageBox) = 0;
    virtual void OpenGameScoreMultiplier(const DominoesGameViewModel& dominoesGame) = 0;
    virtual void OpenGameMatchmaking(const DominoesGameViewModel& dominoesGame) = 0;
    virtual void OpenGame(const DominoesGameViewModel& dominoesGame) = 0;

    // Opens the one of these that fits.
    void HandleStartGameResult(const StartGameResult& startGameResult);

private:
    void OpenRequestedGame(const StartGameResult& result);
};

// The code of the question whether to play offline.
inline constexpr int AskPlayOfflineRequestCode = 1;

}  // namespace Tavrinomek::Common
