#include "presentation/presenters/HomeFragmentPresenter.h"

#include "core/Log.h"
#include "domain/analytics/EventFunctions.h"
#include "domain/menu/DominoesGamesModel.h"
#include "domain/menu/StartGameModel.h"
#include "presentation/presenters/CachedThenNew.h"
#include "repositories/TournamentsRepository.h"
#include "storage/stores/PlayerPrefsRepository.h"

namespace Tavrinomek::Common {

HomeFragmentPresenter::HomeFragmentPresenter()
    : HomeFragmentPresenter({std::make_shared<DominoesGamesModel>(), std::make_shared<StartGameModel>(),
                             std::make_shared<TournamentsRepository>()}) {}

void HomeFragmentPresenter::OnAttachView() {
    Show(_tournamentState, &IHomeFragmentView::SetTurneyInfo);
    Show(_models.StartGame->OnStartGameResult(), &IStartGameView::HandleStartGameResult);
}

void HomeFragmentPresenter::TrackHomeFragmentOpen() { HomeFragmentOpenHandlerFunction().Execute(); }

Task<> HomeFragmentPresenter::LoadData() {
    const auto lastPlayed = PlayerPrefsRepository().LastPlayedTournamentClass.Get();
    _tournamentClass = lastPlayed == TournamentClass::Undefined ? TournamentClass::League : lastPlayed;
    Tell(&IHomeFragmentView::SetDominoesGames,
         DominoesGameViewModelMapper::Map(_models.DominoesGames->GetDominoesGames()));
    co_await CachedThenNew(this, [this](LoadingMode loadingMode) { return LoadTournamentData(loadingMode); });
}

Task<> HomeFragmentPresenter::LoadTournamentData(LoadingMode loadingMode) {
    SetLoading(_tournamentState.Get().IsNone());
    std::optional<PlayerTournamentInfo> tournament;
    try {
        tournament = co_await _models.Tournaments->GetPlayerTournamentInfo(loadingMode, _tournamentClass);
    } catch (const std::exception& failure) {
        Log::Warning(failure);
    }
    if (tournament)
        _tournamentState.Set(PlayerTournamentViewModelMapper::Map(*tournament));
    else if (loadingMode == LoadingMode::Remote)
        SetLoading(false);
}

void HomeFragmentPresenter::SetLoading(bool isLoading) {
    _tournamentState.Edit([&](PlayerTournamentViewModel& card) { card.IsLoading = isLoading; });
}

void HomeFragmentPresenter::OnDominoesGameClick(const DominoesGameViewModel& dominoesGame) {
    _requestedDominoesGame = dominoesGame;
    Tell(&IHomeFragmentView::OpenStartGameDialog, dominoesGame.Id);
}

void HomeFragmentPresenter::OnTournamentCardClick() {
    const PlayerPrefsRepository prefs;
    const std::string tab = OnlineTournamentsPageEndpointMapper::Map(prefs.LastPlayedTournamentClass.Get());
    if (!tab.empty()) prefs.OpenedOnlineTournamentsPage.Set(tab);
    Tell(&IHomeFragmentView::OpenTurney);
}

void HomeFragmentPresenter::OnStartGameDialogResult(const StartGameDialogResult& startGameDialogResult) {
    if (startGameDialogResult.ResultVariant == DialogResultVariant::None) return;
    _models.StartGame->StartGame(_requestedDominoesGame.Id, GameMode::Solo,
                                 startGameDialogResult.ResultVariant == DialogResultVariant::Positive);
}

void HomeFragmentPresenter::OnMessageBoxDialogResult(const MessageBoxDialogResult& dialogResult) {
    if (dialogResult.RequestCode == AskPlayOfflineRequestCode && dialogResult.IsPositive())
        Tell(&IHomeFragmentView::OpenGameMatchmaking, _requestedDominoesGame);
}

}  // namespace Tavrinomek::Common
