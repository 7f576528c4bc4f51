#include "screens/OnlineTournamentsScenes.h"

#include "core/text/Localization.h"
#include "platform/scene/Fields.h"
#include "screens/MessageBoxDialogs.h"
#include "screens/Tabs.h"
#include "ui/views/ContestCards.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(OnlineTournamentsFragmentScene)
ENGINE_COMPONENT(OnlineTournamentsPageFragmentScene)

void OnlineTournamentsFragmentScene::OnCreateScene() {
    DominoesFragmentScene::OnCreateScene();
    Presenter().AttachView(this);
    Presenter().LoadData();
}

void OnlineTournamentsFragmentScene::BindView() {
    _btnBack->OnClickListener = [this] { Presenter().OnBackClick(); };
    _btnInfo->OnClickListener = [this] { Presenter().OnInfoClick(); };
    _leagueCardView->OnClickListener = [this] { Presenter().OnLeagueCardClick(); };
    _allFivesTab->OnClickListener = [this] { Presenter().OnTabClick(OnlineTournamentsPage::AllFives); };
    _drawTab->OnClickListener = [this] { Presenter().OnTabClick(OnlineTournamentsPage::Draw); };
    _blockTab->OnClickListener = [this] { Presenter().OnTabClick(OnlineTournamentsPage::Block); };
}

void OnlineTournamentsFragmentScene::OnChildHierarchyChanged(const SceneNodes& children) {
    if (const auto page = FindOpenTab(OnlineTournamentsPageEndpoints, children))
        Presenter().OnOpenTournamentsPage(*page);
}

void OnlineTournamentsFragmentScene::NavigateTo(OnlineTournamentsPage page) {
    OpenTab(*this, OnlineTournamentsPageEndpoints, page);
}

void OnlineTournamentsFragmentScene::SetActiveTournamentsPage(OnlineTournamentsPage page) {
    _allFivesTab->SetSelected(page == OnlineTournamentsPage::AllFives);
    _drawTab->SetSelected(page == OnlineTournamentsPage::Draw);
    _blockTab->SetSelected(page == OnlineTournamentsPage::Block);
}

void OnlineTournamentsFragmentScene::SetLeague(const std::optional<PlayerLeagueViewModel>& league) {
    _leagueCardView->SetModel(league);
}

void OnlineTournamentsFragmentScene::OpenLeague() { Navigator().OpenMainMenu(MainMenuPage::League, false); }
void OnlineTournamentsFragmentScene::OpenHelp(const std::string& info) { Navigator().OpenInfoDialg(info); }
void OnlineTournamentsFragmentScene::GoBack() { Navigator().GoBackOrDefault(); }

void OnlineTournamentsPageFragmentScene::OnCreateScene() {
    RankingScene::OnCreateScene();
    Presenter().AttachView(this);
    Presenter().OnViewReady(TabOf(*this, OnlineTournamentsPageEndpoints)).Forget();
}

void OnlineTournamentsPageFragmentScene::BindView() {
    RankingScene::BindView();
    _btnStartGame->OnClickListener = [this] { Presenter().OnStartGameClick(); };
}

void OnlineTournamentsPageFragmentScene::OnDialogResult(SceneController& dialog) {
    if (const auto* messageBox = dynamic_cast<MessageBoxDialogScene*>(&dialog))
        Presenter().OnMessageBoxDialogResult(messageBox->Result());
}

void OnlineTournamentsPageFragmentScene::SetDominoesGame(const std::optional<DominoesGameViewModel>& dominoesGame) {
    _btnStartGame->SetVisible(dominoesGame.has_value());
    if (!dominoesGame) return;
    _gamePriceText->SetText(ToReadableNumber(dominoesGame->Cost));
    _priceBackground->SetActive(dominoesGame->Cost > 0);
}

// What the first place wins is a reason to play. Of several prizes the last counts most.
void OnlineTournamentsPageFragmentScene::SetPlayers(const std::vector<TournamentPlayerViewModel>& players) {
    RankingScene::SetPlayers(players);
    const bool hasPrize = !players.empty() && !players.front().Prizes.empty();
    _firstPrizeContent->SetActive(hasPrize);
    if (hasPrize) _firstPrize->SetModel(players.front().Prizes.back());
}

}  // namespace Tavrinomek::Common
