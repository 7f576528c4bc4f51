// What the games have in common in which players first see their prize and then get it: the game is asked for until it
// is there, and a claim that failed can be made again.
#pragma once

#include "base/Task.h"
#include "presentation/models/DialogViewModels.h"
#include "presentation/models/MiniGameViewModel.h"
#include "presentation/presenters/Presenter.h"

namespace Tavrinomek::Common {

class IPrizeGameView : public IView {
public:
    virtual void SetAvatar(const std::string& avatar) = 0;
    virtual void SetLostServerConnectionWarningVisible(bool isVisible) = 0;
    virtual void OpenMessageBox(const MessageBoxDialogViewModel& messageBox) = 0;
    virtual void Close() = 0;
};

inline constexpr int RetryServerRequestRequestCode = 1;
MessageBoxDialogViewModel RetryServerRequestBox();

// The result of a service, or false when it has failed; that is logged.
Task<bool> SucceedsWithoutFailure(Task<bool> work);

template <class View>
class PrizeGamePresenter : public Presenter<View> {
public:
    Task<> OnViewReady() {
        constexpr double longestPause = 5;
        for (double pause = 0.35; this->AttachedView(); pause = std::min(pause * 1.5, longestPause)) {
            const bool isThere = co_await SucceedsWithoutFailure(InitializeGame());
            this->Tell(&IPrizeGameView::SetLostServerConnectionWarningVisible, !isThere);
            if (isThere) co_return OnGameReady();
            co_await Delay(pause);
        }
    }
    void OnBtnCloseClick() { this->Tell(&IPrizeGameView::Close); }
    void OnMessageBoxDialogResult(const MessageBoxDialogResult& result) {
        if (result.RequestCode == RetryServerRequestRequestCode && result.IsPositive())
            SendPlayRequest().Forget();
        else
            this->Tell(&IPrizeGameView::Close);
    }

protected:
    virtual Task<bool> InitializeGame() = 0;
    virtual void OnGameReady() = 0;
    virtual Task<bool> ClaimPrize() = 0;
    virtual void OnPrizePaid() = 0;

    Task<> SendPlayRequest() {
        if (co_await SucceedsWithoutFailure(ClaimPrize()))
            OnPrizePaid();
        else
            this->Tell(&IPrizeGameView::OpenMessageBox, RetryServerRequestBox());
    }

    MiniGameState _state = MiniGameState::None;  // completed: the prize has been paid
};

}  // namespace Tavrinomek::Common
