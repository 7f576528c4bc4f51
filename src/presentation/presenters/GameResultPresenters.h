// After a game: who has won and what it was worth, the way on from there, and the list of its rounds.
#pragma once

#include "base/Cancellation.h"
#include "base/Task.h"
#include "presentation/IDominoesNavigator.h"
#include "presentation/models/GameResultViewModel.h"
#include "presentation/models/RoundResultViewModel.h"
#include "presentation/presenters/StartGameBehaviour.h"
#include "storage/stores/SessionDataRepository.h"

namespace Tavrinomek::Common {

class DominoesGamesModel;
class IFirebaseRepository;
class IGameRepository;
class IStartGameModel;
struct DominoesRoom;

class IGameResultView : public IStartGameView, public IView {
public:
    virtual void SetGameResult(const GameResultViewModel& result) = 0;
    virtual void SetNotice(const std::string& notice) = 0;
    virtual void PlayOnWinSfx() = 0;
    virtual void PlayOnLoseSfx() = 0;
    virtual void OpenMainMenu(MainMenuPage page, bool withStartNewGameOption) = 0;
    virtual void OpenGameResults(const GameResultViewModel& result) = 0;
    virtual void OpenLobby() = 0;
    virtual void SetMainPlayerProfile(const DominoesPlayerViewModel& player) = 0;
};

class GameResultPresenter final : public Presenter<IGameResultView> {
public:
    GameResultPresenter();
    GameResultPresenter(std::shared_ptr<IStartGameModel> startGame, std::shared_ptr<DominoesGamesModel> dominoesGames,
                        std::shared_ptr<IGameRepository> game, std::shared_ptr<IFirebaseRepository> links,
                        SessionDataRepository& session = SessionDataRepository::Instance());

    void Initialize(const GameResultViewModel& gameResult);
    void OnViewReady();
    void OnMessageBoxDialogResult(const MessageBoxDialogResult& result);

    void OnBtnContinueClick();
    void OnBtnNewGameClick();
    void OnBtnMainMenuClick() { Tell(&IGameResultView::OpenMainMenu, MainMenuPage::Home, false); }
    void OnGameResultCardClick() { Tell(&IGameResultView::OpenGameResults, _gameResult); }

private:
    void OnAttachView() override;
    void OnDetachView() override;
    void FollowFriend();
    Task<> ComeBack(DominoesRoom table, CancellationToken token);
    void OnStandingChanged(ResultStanding standing);

    const std::shared_ptr<IStartGameModel> _startGameModel;
    const std::shared_ptr<DominoesGamesModel> _dominoesGamesModel;
    const std::shared_ptr<IGameRepository> _gameRepository;
    const std::shared_ptr<IFirebaseRepository> _links;
    SessionDataRepository& _session;
    GameResultViewModel _gameResult;
    bool _hasWaited = false;  // for the last move to arrive
    CancellationSource _comeBack;
};

class IGameResultsDialogView : public IView {
public:
    virtual void SetRoundResults(const std::vector<RoundResultViewModel>& roundResults) = 0;
    virtual void Close() = 0;
};

class GameResultsDialogPresenter final : public Presenter<IGameResultsDialogView> {
public:
    void Initialize(const GameResultViewModel& gameResult);
    void OnBtnCloseClick() { Tell(&IGameResultsDialogView::Close); }
};

}  // namespace Tavrinomek::Common
