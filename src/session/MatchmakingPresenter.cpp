#include "session/MatchmakingPresenter.h"

#include "core/text/Localization.h"
#include "core/text/StringIds.h"
#include "domain/analytics/GameFlowFunctions.h"
#include "domain/menu/GameAdvicesModel.h"
#include "repositories/FirebaseRepository.h"
#include "session/GameHandlerModel.h"
#include "session/MatchmakingModel.h"

namespace Tavrinomek::Common {

namespace {

std::string NoticeOfMissingServer(const std::optional<std::string>& server) {
    return server ? ToTextWith(StringId::App_Matchmaking_MissingServer, *server) : "";
}

}  // namespace

MatchmakingPresenter::MatchmakingPresenter()
    : MatchmakingPresenter({std::make_shared<MatchmakingModel>(), std::make_shared<GameHandlerModel>(),
                            std::make_shared<GameAdvicesModel>(), std::make_shared<FirebaseRepository>()}) {}

void MatchmakingPresenter::OnAttachView() {
    const auto& search = *_models.Matchmaking;
    const auto isThere = [](const DominoesPlayer& player) { return !player.IsNone(); };
    const auto isMissing = [](const DominoesPlayer& player) { return player.IsNone(); };
    Show(search.MainPlayer().Filter(isThere).Map(&DominoesPlayerViewModelMapper::Map),
         &IMatchmakingView::SetMainPlayerProfile);
    Show(search.OpponentPlayer().Filter(isThere).Map(&DominoesPlayerViewModelMapper::Map),
         &IMatchmakingView::SetOpponentPlayerProfile);
    Show(search.OpponentPlayer().Map(isMissing), &IMatchmakingView::SetOpponentPlayerLoaderVisible);
    Listen(search.GameStartedEvent().Filter([](const GameEvent& event) { return !event.IsNone(); }),
           Bind(this, &MatchmakingPresenter::OnGameStarted));
    Show(search.OnGameCalledOff(), &IMatchmakingView::CallGameOff);
    Listen(_models.GameAdvices->ActiveGameAdive(), Bind(this, [this](const GameAdvice& advice) {
               Tell(&IMatchmakingView::SetGameAdvice, advice.Title, advice.Text);
           }));
    Listen(search.MissingServer(), Bind(this, &MatchmakingPresenter::ShowNotice));
    Listen(search.ActiveRoom(), Bind(this, &MatchmakingPresenter::OnRoomChanged));
    Listen(search.OnSearchPaused(), Bind(this, &MatchmakingPresenter::StopWaiting));
    Listen(_models.Links->OnReceiveDynamicLink(), Bind(this, &MatchmakingPresenter::FollowInvitation));
}

void MatchmakingPresenter::Initialize(const DominoesGameViewModel& dominoesGame) {
    _dominoesGame = dominoesGame;
    _models.Matchmaking->SetGameMode(dominoesGame.GameMode);
    _models.GameHandler->SetGameMode(dominoesGame.GameMode);
    _models.Matchmaking->Connect();
    _models.Matchmaking->Login();
    _models.GameAdvices->Initialize();
    Tell(&IMatchmakingView::SetGameDetails, dominoesGame);
}

void MatchmakingPresenter::SearchGame() {
    _models.Matchmaking->FindGame(_dominoesGame.Id);
    FollowInvitation();  // that may have come just before
}

void MatchmakingPresenter::CancelSearch() {
    StopWaiting();
    _models.Matchmaking->StartBotMatch();
}

void MatchmakingPresenter::End() { _models.Matchmaking->Dispose(); }

void MatchmakingPresenter::OnViewFocusChanged(bool hasFocus) {
    if (hasFocus)
        _models.Matchmaking->ResumeGameSearch();
    else
        _models.Matchmaking->PauseGameSearch();
}

void MatchmakingPresenter::OnBtnHomeClick() {
    _models.Matchmaking->Disconnect();
    if (!_dominoesGame.IsNone()) SearchOnlineCancelHandlerFunction().Execute(_dominoesGame.Id);
    Tell(&IMatchmakingView::GoHome);
}

// A friend comes before a stranger, and the menu knows the way. But a bonus that the player has won for this game would
// be lost there.
void MatchmakingPresenter::FollowInvitation() {
    const bool isSearching = _models.Matchmaking->GameStartedEvent().Get().IsNone();
    if (isSearching && IsInvited()) HasBonus() ? ShowNotice() : OnBtnHomeClick();
}

bool MatchmakingPresenter::IsInvited() const { return !_models.Links->LastReceivedDynamicLink().LobbyRoomId.empty(); }
bool MatchmakingPresenter::HasBonus() const { return _models.GameHandler->WinScoreMultiplier().Get() > 1; }

void MatchmakingPresenter::OnBtnNextAdviceClick() { _models.GameAdvices->NextAdvice(); }
void MatchmakingPresenter::OnBtnPrevAdviceClick() { _models.GameAdvices->PrevAdvice(); }

void MatchmakingPresenter::ShowNotice() {
    const auto& search = *_models.Matchmaking;
    const bool isFound = search.ActiveRoom().Get().IsFilled;  // then the table tells of the friend
    const bool keepsFriendWaiting = IsInvited() && HasBonus() && !isFound;
    Tell(&IMatchmakingView::SetNotice, search.IsLinkCut()   ? ToText(StringId::App_Lobby_Offline)
                                       : keepsFriendWaiting ? ToText(StringId::Game_Notice_Invitation)
                                                            : NoticeOfMissingServer(search.MissingServer().Get()));
}

// Waiting for others. Every news of the empty room begins the wait anew.

void MatchmakingPresenter::OnRoomChanged(const DominoesRoom& room) {
    ShowNotice();
    if (room.IsUnreachable) return;
    StopWaiting();
    if (!room.IsOnline || room.IsFilled) return;
    _wait = {};
    WaitOtherPlayers(_wait.Token()).Forget();
}

Task<> MatchmakingPresenter::WaitOtherPlayers(CancellationToken token) {
    try {
        auto& search = *_models.Matchmaking;
        co_await search.Wait(search.GetWaitForPlayersTime().TotalSeconds(), token);
        search.StartBotMatch();
    } catch (const OperationCancelled&) {
    }
}

void MatchmakingPresenter::OnGameStarted(const GameEvent& event) {
    StopWaiting();
    _models.GameHandler->HandleGameEvent(event);
    _models.GameHandler->SetFreeToLeave(true);  // until the table opens: the opponent finds somebody else
    Tell(&IMatchmakingView::StartGame, _dominoesGame);
}

}  // namespace Tavrinomek::Common
