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

private:
    void OnAttachView() override;
    void OnOpponentPresenceChanged(OpponentPresence presence);

    const PresenterGameModel _model;
    bool _isOpponentMissed = false;
};

}  // namespace Tavrinomek::Common
