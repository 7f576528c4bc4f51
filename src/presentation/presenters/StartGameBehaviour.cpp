#include "presentation/presenters/StartGameBehaviour.h"

#include "core/text/Localization.h"
#include "core/text/StringIds.h"

namespace Tavrinomek::Common {

namespace {

void OpenRequestedGame(IStartGameView& view, const StartGameResult& result) {
    auto game = DominoesGameViewModelMapper::Map(result.Game.value(), result.GameMode);
    game.LoadSavedGame = result.LoadSavedGame;
    if (result.GameMode == GameMode::Solo)
        view.OpenGame(game);
    else if (result.IsWinningScoreMultiplierAvailable)
        view.OpenGameScoreMultiplier(game);
    else
        view.OpenGameMatchmaking(game);
}

}  // namespace

void HandleStartGameResult(IStartGameView& view, const StartGameResult& startGameResult) {
    if (startGameResult.IsSuccess) return OpenRequestedGame(view, startGameResult);
    if (startGameResult.Error == StartGameError::NotEnoughBalance) view.OpenNotEnoughBalanceDialog({});
    if (startGameResult.Error == StartGameError::NoInternetConnection)
        view.OpenOfflineGameConfirmationDialog(MessageBoxDialogViewModel::CreateChoice(
            ToText(StringId::App_Error_StartGame_Title), ToText(StringId::App_Error_StartGame_Message),
            ToText(StringId::App_Button_PlayOffline), ToText(StringId::App_Button_Cancel), AskPlayOfflineRequestCode));
}

}  // namespace Tavrinomek::Common
