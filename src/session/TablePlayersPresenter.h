// Who sits at the table of a running game, and whether the opponent is there: their panels, and what is said when
// somebody goes or comes back.
#pragma once

#include "session/IGameView.h"
#include "session/PresenterGameModel.h"

namespace Tavrinomek::Common {

class TablePlayersPresenter final : public Presenter<IGameView> {
public:
    explicit TablePlayersPresenter(PresenterGameModel model) : _model(std::move(model)) {}

    void OnMainPlayerClick() { Tell(&IGameView::OpenPlayerCardDialog, true); }
    void OnOpponentPlayerClick() { Tell(&IGameView::OpenPlayerCardDialog, false); }

    // What it would cost to leave, as it is at any moment.
    QuitGameInfo HowToLeave() const { return _quitGameInfo; }

private:
    void OnAttachView() override;
    void OnOpponentPresenceChanged(OpponentPresence presence);
    void FollowFriend();
    void UpdateQuitGameInfo();

    const PresenterGameModel _model;
    const std::shared_ptr<BehaviorProperty<QuitGameInfoViewModel>> _quitGameInfo =
        std::make_shared<BehaviorProperty<QuitGameInfoViewModel>>(QuitGameInfoViewModel());
    bool _isOpponentMissed = false;
    FriendPlace _friendPlace{};  // as it is shown
};

}  // namespace Tavrinomek::Common
