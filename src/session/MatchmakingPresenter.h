// Drives the search for an opponent: connects, looks for a room, passes the time with tips, and hands over to the table
// as soon as the game has begun. Whoever stays alone for too long plays against a bot.
#pragma once

#include "base/Cancellation.h"
#include "base/Task.h"
#include "presentation/models/DominoesGameViewModel.h"
#include "presentation/models/PlayerViewModels.h"
#include "presentation/presenters/Presenter.h"

namespace Tavrinomek::Common {

class GameAdvicesModel;
class GameHandlerModel;
class IFirebaseRepository;
class MatchmakingModel;
struct DominoesRoom;
struct GameEvent;

class IMatchmakingView : public IView {
public:
    virtual void SetGameDetails(const DominoesGameViewModel& game) = 0;
    virtual void SetMainPlayerProfile(const DominoesPlayerViewModel& player) = 0;
    virtual void SetOpponentPlayerProfile(const DominoesPlayerViewModel& player) = 0;
    virtual void SetOpponentPlayerLoaderVisible(bool isVisible) = 0;
    virtual void SetGameAdvice(const std::string& title, const std::string& advice) = 0;
    virtual void SetNotice(const std::string& notice) = 0;  // empty: there is nothing to tell
    virtual void StartGame(const DominoesGameViewModel& game) = 0;
    virtual void CallGameOff() = 0;  // that has started, before the table is open
    virtual void GoHome() = 0;
    virtual void OpenPlayerPreviceDialog(bool me) = 0;
};

class MatchmakingPresenter final : public Presenter<IMatchmakingView> {
public:
    struct Models {
        std::shared_ptr<MatchmakingModel> Matchmaking;
        std::shared_ptr<GameHandlerModel> GameHandler;
        std::shared_ptr<GameAdvicesModel> GameAdvices;
        std::shared_ptr<IFirebaseRepository> Links;
    };
    MatchmakingPresenter();
    explicit MatchmakingPresenter(Models models) : _models(std::move(models)) {}

    // The life of the screen: AttachView, Initialize, SearchGame once it has entered, DetachView, End.
    void Initialize(const DominoesGameViewModel& dominoesGame);
    void SearchGame();
    void CancelSearch();  // plays against a bot at once
    void OnViewFocusChanged(bool hasFocus);
    void End();

    void OnBtnHomeClick();
    void OnMainPlayerClick() { Tell(&IMatchmakingView::OpenPlayerPreviceDialog, true); }
    void OnOpponentPlayerClick() { Tell(&IMatchmakingView::OpenPlayerPreviceDialog, false); }
    void OnBtnNextAdviceClick();
    void OnBtnPrevAdviceClick();

private:
    void OnAttachView() override;
    void OnDetachView() override { StopWaiting(); }

    void ShowNotice();
    void FollowInvitation();
    bool IsInvited() const;
    bool HasBonus() const;
    void OnRoomChanged(const DominoesRoom& room);
    void OnGameStarted(const GameEvent& event);
    Task<> WaitOtherPlayers(CancellationToken token);
    void StopWaiting() { _wait.Cancel(); }

    const Models _models;
    DominoesGameViewModel _dominoesGame = DominoesGameViewModel::None();
    CancellationSource _wait;  // for somebody to come into the empty room
};

}  // namespace Tavrinomek::Common
