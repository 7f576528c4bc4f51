#include "session/TablePlayersPresenter.h"

#include "core/text/Localization.h"
#include "core/text/StringIds.h"
#include "presentation/mappers/FriendPlaceWords.h"
#include "session/GameHandlerModel.h"
#include "session/LocalGameModel.h"
#include "session/RemoteGameModel.h"

namespace Tavrinomek::Common {

namespace {

std::string TellOfOpponent(const RemoteGameModel& game, StringId text) {
    return ToTextAbout(text, game.OpponentPlayer().Get().Name);
}

bool IsOver(const RemoteGameModel& game) { return game.GameState().Get().GameRunningState == TriggerState::Idle; }

}  // namespace

void TablePlayersPresenter::OnAttachView() {
    const auto& me = _model.Remote->MainPlayer();
    const auto& opponent = _model.Remote->OpponentPlayer();
    const auto books = _model.GameHandler;
    Listen(me, Bind(books.get(), &GameHandlerModel::HandleMainPlayer));
    Listen(opponent, Bind(books.get(), &GameHandlerModel::HandleOpponentPlayer));
    Show(me.Map(&DominoesPlayerViewModelMapper::Map), &IGameView::SetMainPlayerProfile);
    Show(opponent.Map(&DominoesPlayerViewModelMapper::Map), &IGameView::SetOpponentPlayerProfile);
    Show(books->WinScoreMultiplier().Once(), &IGameView::SetMainPlayerScoreMultiplier);
    Listen(_model.Remote->IsFreeToLeave(), Bind(books.get(), &GameHandlerModel::SetFreeToLeave));
    Listen(_model.Remote->IsFreeToLeave(), Bind(this, &TablePlayersPresenter::UpdateQuitGameInfo));
    const auto isEnd = [](const GameEvent& event) { return event.Id == GameEventId::GameOver; };
    Listen(_model.Remote->OnGameEvent().Filter(isEnd), Bind(this, &TablePlayersPresenter::UpdateQuitGameInfo));
    Listen(_model.Remote->Presence(), Bind(this, &TablePlayersPresenter::OnOpponentPresenceChanged));
    Listen(_model.Remote->Friend(), Bind(this, &TablePlayersPresenter::FollowFriend));
}

void TablePlayersPresenter::OnOpponentPresenceChanged(OpponentPresence presence) {
    if (_model.Remote->IsSeparated()) _model.GameHandler->HandleSeparation(presence == OpponentPresence::Replaced);
    UpdateQuitGameInfo();
    if (_model.Local->GameMode() == GameMode::Lobby) return FollowFriend();
    const bool isAway = presence == OpponentPresence::Away || presence == OpponentPresence::Missing;
    const bool isBack = std::exchange(_isOpponentMissed, isAway) && presence == OpponentPresence::AtTable;
    const auto say = [this](StringId text) { return TellOfOpponent(*_model.Remote, text); };
    std::string notice;
    switch (presence) {
        case OpponentPresence::AtTable:
            if (isBack) notice = say(StringId::Game_Notice_OpponentBack);
            break;
        case OpponentPresence::Away: notice = say(StringId::Game_Notice_OpponentAway); break;
        case OpponentPresence::Unheard: notice = say(StringId::Game_Notice_OfflineWaits); break;
        case OpponentPresence::Missing: notice = say(StringId::Game_Notice_OpponentMissing); break;
        case OpponentPresence::Overdue: notice = say(StringId::Game_Notice_OfflineOverdue); break;
        case OpponentPresence::Replaced: notice = say(StringId::Game_Notice_OpponentReplaced); break;
        case OpponentPresence::Cut: notice = say(StringId::Game_Notice_Offline); break;
        case OpponentPresence::HasGivenUp: notice = say(StringId::Game_Notice_TimeRanOut); break;
    }
    if (IsOver(*_model.Remote)) notice.clear();  // there is nothing left to play on
    Tell(&IGameView::SetOpponentPresence, presence, isAway ? FriendPlace::Offline : FriendPlace::Here, notice);
}

// A friend may be anywhere, and the game waits for them as long as it lasts.
void TablePlayersPresenter::FollowFriend() {
    if (_model.Local->GameMode() != GameMode::Lobby) return;
    const bool isPlaying = _model.Remote->GameState().Get().GameRunningState == TriggerState::Active;
    const auto place = _model.Remote->Friend().Get().Place;
    const auto absence = isPlaying ? WordsFor(place).AtTable : StringId::NoText;
    const bool isThere = absence == StringId::NoText;
    const auto shown = isThere ? FriendPlace::Here : place;
    if (std::exchange(_friendPlace, shown) == shown) return;
    const auto notice = isThere ? StringId::Game_Notice_OpponentBack : absence;
    Tell(&IGameView::SetOpponentPresence, isThere ? OpponentPresence::AtTable : OpponentPresence::Away, shown,
         isPlaying ? TellOfOpponent(*_model.Remote, notice) : "");
}

void TablePlayersPresenter::UpdateQuitGameInfo() {
    auto why = StringId::App_QuitGame_KeptWaiting;
    switch (_model.Remote->Presence().Get()) {
        case OpponentPresence::Unheard:
        case OpponentPresence::Overdue:
        case OpponentPresence::Cut: why = StringId::App_QuitGame_FreeToLeave; break;
        case OpponentPresence::Replaced:
        case OpponentPresence::HasGivenUp: why = StringId::App_QuitGame_OpponentLeft; break;
        default: break;
    }
    const bool isOver = IsOver(*_model.Remote);
    if (isOver) why = StringId::App_QuitGame_IsOver;
    _quitGameInfo->Set({.IsFreeToLeave = isOver || _model.Remote->IsFreeToLeave().Get(),
                        .WhyFree = TellOfOpponent(*_model.Remote, why)});
}

}  // namespace Tavrinomek::Common
