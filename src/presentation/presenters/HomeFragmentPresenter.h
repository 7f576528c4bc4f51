// The first page of the menu: the variants of the game, and how the player stands in the tournament played last.
#pragma once

#include "base/Task.h"
#include "game/records/Options.h"
#include "presentation/models/TournamentViewModels.h"
#include "presentation/presenters/StartGameBehaviour.h"

namespace Tavrinomek::Common {

class DominoesGamesModel;
class IStartGameModel;
class ITournamentsRepository;

class IHomeFragmentView : public IStartGameView, public IView {
public:
    virtual void SetDominoesGames(const std::vector<DominoesGameViewModel>& dominoesGames) = 0;
    virtual void SetTurneyInfo(const PlayerTournamentViewModel& tournamentInfo) = 0;
    virtual void OpenTurney() = 0;
    virtual void OpenStartGameDialog(DominoesGameId dominoesGameId) = 0;
};

class HomeFragmentPresenter final : public Presenter<IHomeFragmentView> {
public:
    struct Models {
        std::shared_ptr<DominoesGamesModel> DominoesGames;
        std::shared_ptr<IStartGameModel> StartGame;
        std::shared_ptr<ITournamentsRepository> Tournaments;
    };
    HomeFragmentPresenter();
    explicit HomeFragmentPresenter(Models models) : _models(std::move(models)) {}

    void TrackHomeFragmentOpen();
    Task<> LoadData();

    void OnDominoesGameClick(const DominoesGameViewModel& dominoesGame);
    void OnTournamentCardClick();
    void OnStartGameDialogResult(const StartGameDialogResult& startGameDialogResult);
    void OnMessageBoxDialogResult(const MessageBoxDialogResult& dialogResult);

private:
    void OnAttachView() override;
    Task<> LoadTournamentData(LoadingMode loadingMode);
    void SetLoading(bool isLoading);

    const Models _models;
    BehaviorProperty<PlayerTournamentViewModel> _tournamentState{PlayerTournamentViewModel::None()};
    TournamentClass _tournamentClass = TournamentClass::League;
    DominoesGameViewModel _requestedDominoesGame;
};

}  // namespace Tavrinomek::Common
