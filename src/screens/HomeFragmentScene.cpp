#include "screens/HomeFragmentScene.h"

#include "platform/scene/Fields.h"
#include "screens/MessageBoxDialogs.h"
#include "screens/StartGameDialogScene.h"
#include "ui/lists/ItemsView.h"
#include "ui/table/StartGameButton.h"
#include "ui/views/ContestCards.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(HomeFragmentScene)

void HomeFragmentScene::OnCreateScene() {
    DominoesFragmentScene::OnCreateScene();
    Presenter().AttachView(this);
    Presenter().LoadData().Forget();
    Presenter().TrackHomeFragmentOpen();
}

void HomeFragmentScene::BindView() {
    _dominoesGamesAdapter->OnClickListener = [this](const DominoesGameViewModel& game) {
        Presenter().OnDominoesGameClick(game);
    };
    _gamesRecycler->SetAdapter(_dominoesGamesAdapter);
    _tournamentCard->OnClickListener = [this] { Presenter().OnTournamentCardClick(); };
}

void HomeFragmentScene::OnDialogResult(SceneController& dialog) {
    if (const auto* messageBox = dynamic_cast<MessageBoxDialogScene*>(&dialog))
        Presenter().OnMessageBoxDialogResult(messageBox->Result());
    if (const auto* startGame = dynamic_cast<StartGameDialogScene*>(&dialog))
        Presenter().OnStartGameDialogResult(startGame->Result());
}

void HomeFragmentScene::SetDominoesGames(const std::vector<DominoesGameViewModel>& dominoesGames) {
    _dominoesGamesAdapter->SetData(dominoesGames);
}
void HomeFragmentScene::SetTurneyInfo(const PlayerTournamentViewModel& tournamentInfo) {
    _tournamentCard->SetModel(tournamentInfo);
}
void HomeFragmentScene::OpenTurney() { Navigator().OpenMainMenu(MainMenuPage::Tourney, false); }
void HomeFragmentScene::OpenStartGameDialog(DominoesGameId dominoesGameId) {
    Navigator().OpenStartGameDialog(*this, dominoesGameId);
}

}  // namespace Tavrinomek::Common
