/*
 * Drives the online tournaments screen and each of its tabs. The outer presenter asks the view to
 * open a page, and only when that page is reported back does it store the choice and mark it
 * active. The inner presenter is told its page in OnViewReady, derives a game and a tournament
 * class from it, and then loads the ranking. Its start button goes through the start model, whose
 * result reaches the view by the subscription made on attach.
 */
#include "presentation/presenters/OnlineTournamentsPresenters.h"

#include "domain/menu/DominoesGamesModel.h"
#include "domain/menu/StartGameModel.h"
#include "presentation/PageEndpoints.h"
#include "presentation/presenters/PlayerLeagueCard.h"
#include "repositories/ApplicationInfoRepository.h"
#include "storage/stores/PlayerPrefsRepository.h"

namespace Tavrinomek::Common {

OnlineTournamentsFragmentPresenter::OnlineTournamentsFragmentPresenter()
    : OnlineTournamentsFragmentPresenter(std::make_shared<PlayerLeagueCard>(),
                                         std::make_shared<ApplicationInfoRepository>()) {}

void OnlineTournamentsFragmentPresenter::OnAttachView() {
    Show(_leagueCard->League(), &IOnlineTournamentsFragmentView::SetLeague);
    Show(_activePage, &IOnlineTournamentsFragmentView::SetActiveTournamentsPage);
}

void OnlineTournamentsFragmentPresenter::LoadData() {
    // This only asks for navigation; _activePage stays as it was until OnOpenTournamentsPage is
    // called.
    OnTabClick(FindValue(OnlineTournamentsPageEndpoints, PlayerPrefsRepository().OpenedOnlineTournamentsPage.Get()));
    _leagueCard->Load().Forget();
}

void OnlineTournamentsFragmentPresenter::OnOpenTournamentsPage(OnlineTournamentsPage page) {
    // Stored as a word from the same table by which LoadData looks it up, so both must keep using
    // OnlineTournamentsPageEndpoints.
    PlayerPrefsRepository().OpenedOnlineTournamentsPage.Set(FindWord(OnlineTournamentsPageEndpoints, page));
    _activePage.Accept(page);
}

void OnlineTournamentsFragmentPresenter::OnInfoClick() {
    Tell(&IOnlineTournamentsFragmentView::OpenHelp, _info->GetLeagueTurneyInfo());
}

OnlineTournamentsPageFragmentPresenter::OnlineTournamentsPageFragmentPresenter()
    : OnlineTournamentsPageFragmentPresenter({std::make_shared<DominoesGamesModel>(),
                                              std::make_shared<StartGameModel>(),
                                              std::make_shared<TournamentsRepository>()}) {}

void OnlineTournamentsPageFragmentPresenter::OnAttachView() {
    // This override replaces the one of the base, whose own bindings would be missing without this
    // call.
    TournamentRankingPresenter::OnAttachView();
    Show(_models.StartGame->OnStartGameResult(), &IStartGameView::HandleStartGameResult);
}

Task<> OnlineTournamentsPageFragmentPresenter::OnViewReady(OnlineTournamentsPage page) {
    // Both fields have to be set before the calls below: FindDominoesGame looks up the id, and
    // Load passes on the class.
    _dominoesGameId = ToGameId(page);
    _tournamentClass = ToTournamentClass(page);
    Tell(&IOnlineTournamentsPageFragmentView::SetDominoesGame, FindDominoesGame());
    return LoadData();
}

std::optional<DominoesGameViewModel> OnlineTournamentsPageFragmentPresenter::FindDominoesGame() const {
    const auto game = _models.DominoesGames->GetDominoesGame(_dominoesGameId);
    return game ? std::optional(DominoesGameViewModelMapper::Map(*game)) : std::nullopt;
}

void OnlineTournamentsPageFragmentPresenter::OnStartGameClick() {
    _models.StartGame->StartGame(_dominoesGameId, GameMode::Online, false);
}

void OnlineTournamentsPageFragmentPresenter::OnMessageBoxDialogResult(const MessageBoxDialogResult& dialogResult) {
    // Other boxes may answer here too, so the code is compared first; a refusal does nothing.
    if (dialogResult.RequestCode != AskPlayOfflineRequestCode || !dialogResult.IsPositive()) return;
    // Looked up again at the time of the answer; if the game isn't offered, nothing opens.
    if (const auto game = FindDominoesGame()) Tell(&IStartGameView::OpenGameMatchmaking, *game);
}

}  // namespace Tavrinomek::Common
