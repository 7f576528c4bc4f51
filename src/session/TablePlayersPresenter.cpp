#include "session/TablePlayersPresenter.h"

#include "core/text/Localization.h"
#include "core/text/StringIds.h"
#include "session/GameHandlerModel.h"
#include "session/LocalGameModel.h"
#include "session/RemoteGameModel.h"

namespace Tavrinomek::Common {

void TablePlayersPresenter::OnAttachView() {
    const auto& me = _model.Remote->MainPlayer();
    const auto& opponent = _model.Remote->OpponentPlayer();
    const auto books = _model.GameHandler;
    Listen(me, Bind(books.get(), &GameHandlerModel::HandleMainPlayer));
    Listen(opponent, Bind(books.get(), &GameHandlerModel::HandleOpponentPlayer));
    Show(me.Map(&DominoesPlayerViewModelMapper::Map), &IGameView::SetMainPlayerProfile);
    Show(opponent.Map(&DominoesPlayerViewModelMapper::Map), &IGameView::SetOpponentPlayerProfile);
    Show(books->WinScoreMultiplier().Once(), &IGameView::SetMainPlayerScoreMultiplier);
    Listen(_model.Remote->Presence(), Bind(this, &TablePlayersPresenter::OnOpponentPresenceChanged));
}

void TablePlayersPresenter::OnOpponentPresenceChanged(OpponentPresence presence) {
    const bool isBack =
        std::exchange(_isOpponentMissed, presence == OpponentPresence::Away) && presence == OpponentPresence::AtTable;
    const bool isFriend = _model.Local->GameMode() == GameMode::Lobby;
    const auto say = [this](StringId text) { return ToTextAbout(text, _model.Remote->OpponentPlayer().Get().Name); };
    std::string notice;
    switch (presence) {
        case OpponentPresence::AtTable:
            if (isBack) notice = say(StringId::Game_Notice_OpponentBack);
            break;
        case OpponentPresence::Away: notice = say(StringId::Game_Notice_OpponentAway); break;
        case OpponentPresence::Unheard: notice = say(StringId::Game_Notice_OfflineWaits); break;
        case OpponentPresence::Replaced: notice = say(StringId::Game_Notice_OpponentReplaced); break;
        case OpponentPresence::Cut:
            if (!isFriend) notice = say(StringId::Game_Notice_Offline);  // friends find each other again in the lobby
            break;
        case OpponentPresence::HasGivenUp: notice = say(StringId::Game_Notice_TimeRanOut); break;
    }
    const bool isOver = _model.Remote->GameState().Get().GameRunningState == TriggerState::Idle;
    if (isOver) notice.clear();  // there is nothing left to play on
    if (_model.Remote->IsFreeToLeave()) _model.GameHandler->HandleSeparation(presence == OpponentPresence::Replaced);
    Tell(&IGameView::SetOpponentPresence, presence, notice);
}

}  // namespace Tavrinomek::Common
