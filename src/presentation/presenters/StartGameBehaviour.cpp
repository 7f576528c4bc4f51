#include "presentation/presenters/StartGameBehaviour.h"

#include "core/text/Localization.h"
#include "core/text/StringIds.h"

namespace Tavrinomek::Common {

void IStartGameView::OpenRequestedGame(const StartGameResult& result) {
    auto game = DominoesGameViewModelMapper::Map(result.Game.value(), result.GameMode);
    game.LoadSavedGame = result.LoadSavedGame;
    if (result.GameMode == GameMode::Solo)
        OpenGame(game);
    else if (result.IsWinningScoreMultiplierAvailable)
        OpenGameScoreMultiplier(game);
    else
        OpenGameMatchmaking(game);
}

void IStartGameView::HandleStartGameResult(const StartGameResult& startGameResult) {
    if (startGameResult.IsSuccess) return OpenRequestedGame(startGameResult);
    if (startGameResult.Error == StartGameError::NotEnoughBalance) OpenNotEnoughBalanceDialog({});
    if (startGameResult.Error == StartGameError::NoInternetConnection)
        OpenOfflineGameConfirmationDialog(MessageBoxDialogViewModel::CreateChoice(
            ToText(StringId::App_Error_StartGame_Title), ToText(StringId::App_Error_StartGame_Message),
            ToText(StringId::App_Button_PlayOffline), ToText(StringId::App_Button_Cancel), AskPlayOfflineRequestCode));
}

}  // namespace Tavrinomek::Common
