#include "presentation/presenters/GameResultPresenters.h"

#include "core/Log.h"
#include "core/async/Async.h"
#include "core/text/Localization.h"
#include "core/text/StringIds.h"
#include "domain/menu/DominoesGamesModel.h"
#include "domain/menu/StartGameModel.h"
#include "presentation/PageEndpoints.h"
#include "presentation/mappers/RoundResultMappers.h"
#include "presentation/models/TournamentViewModels.h"
#include "repositories/FirebaseRepository.h"
#include "repositories/GameRepository.h"
#include "storage/stores/PlayerPrefsRepository.h"

namespace Tavrinomek::Common {

namespace {

constexpr double PauseBetweenTries = 2;

}  // namespace

GameResultPresenter::GameResultPresenter()
    : GameResultPresenter(std::make_shared<StartGameModel>(), std::make_shared<DominoesGamesModel>(),
                          std::make_shared<GameRepository>(), std::make_shared<FirebaseRepository>()) {}

GameResultPresenter::GameResultPresenter(std::shared_ptr<IStartGameModel> startGame,
                                         std::shared_ptr<DominoesGamesModel> dominoesGames,
                                         std::shared_ptr<IGameRepository> game,
                                         std::shared_ptr<IFirebaseRepository> links, SessionDataRepository& session)
    : _startGameModel(std::move(startGame)),
      _dominoesGamesModel(std::move(dominoesGames)),
      _gameRepository(std::move(game)),
      _links(std::move(links)),
      _session(session) {}

void GameResultPresenter::OnAttachView() {
    Show(_startGameModel->OnStartGameResult(), &IStartGameView::HandleStartGameResult);
}

void GameResultPresenter::Initialize(const GameResultViewModel& gameResult) {
    _gameResult = gameResult;
    _session.LastPlayedGame.Set(gameResult.Result.PlayedGame);
    Tell(&IGameResultView::SetGameResult, _gameResult);
    Tell(&IGameResultView::SetMainPlayerProfile, DominoesPlayerViewModelMapper::Map(_gameResult.MainPlayer));
    if (gameResult.GameMode == GameMode::Lobby) FollowFriend();
    if (gameResult.GameMode == GameMode::Online)
        Listen(_session.LastResult, Bind(this, &GameResultPresenter::OnStandingChanged));
}

void GameResultPresenter::FollowFriend() {
    const auto& games = _gameRepository->GetGameState();
    const auto isThisGame = [this] { return _gameRepository->GetMatchId() == _gameResult.Result.MatchId; };
    const auto isNext = [=](const GameState& game) {
        return game.GameRunningState == TriggerState::Active && !isThisGame();
    };
    // The host may have gone ahead and begun the next game. Then both sit down to it.
    Listen(games.Filter(isNext).Once(), Bind(this, [this](const GameState& game) {
               const auto next = _dominoesGamesModel->GetDominoesGame(game.Game);
               if (next) Tell(&IGameResultView::OpenGame, DominoesGameViewModelMapper::Map(*next, GameMode::Lobby));
           }));
    const auto isLost = [](const DominoesRoom& room) { return !room.IsUnreachable && !room.IsOnline; };
    Listen(_gameRepository->GetRoomState().Filter(isLost),
           Bind(this, [this](const DominoesRoom& table) { ComeBack(table, _comeBack.Token()).Forget(); }));
}

// The friend waits for the last move. It arrives once both are at their table again.
Task<> GameResultPresenter::ComeBack(DominoesRoom table, CancellationToken token) {
    try {
        _gameRepository->Disconnect();
        _gameRepository->Connect();
        while (true) {
            const auto way = _gameRepository->CreateRoom(true, table.Properties, table.Id);
            const auto room = co_await RunWithToken(way, token);
            if (room.IsUnreachable) {
                co_await Delay(PauseBetweenTries, token);
                continue;
            }
            if (room.IsMaster) _gameRepository->ReCreateGame();  // for the next time
            co_return;
        }
    } catch (const OperationCancelled&) {
        // The next screen finds the table by itself.
    }
}

void GameResultPresenter::OnDetachView() {
    _comeBack.Cancel();
    const bool isOnTheWay = _gameResult.GameMode == GameMode::Lobby && _gameRepository->IsRoomUnreachable();
    if (isOnTheWay) _gameRepository->Disconnect();
}

void GameResultPresenter::OnStandingChanged(ResultStanding standing) {
    _hasWaited |= standing == ResultStanding::Waits;
    if (standing == ResultStanding::Waits)
        Tell(&IGameResultView::SetNotice, ToText(StringId::Game_Result_Waits));
    else if (standing == ResultStanding::IsVoid)
        Tell(&IGameResultView::SetNotice, ToText(StringId::Game_Result_Void));
    else if (_hasWaited)
        Tell(&IGameResultView::SetNotice, ToText(StringId::Game_Result_Arrived));
}

void GameResultPresenter::OnViewReady() {
    Tell(_gameResult.IsMainPlayerWins() ? &IGameResultView::PlayOnWinSfx : &IGameResultView::PlayOnLoseSfx);
}

void GameResultPresenter::OnBtnContinueClick() {
    if (_gameResult.GameMode == GameMode::Lobby) return Tell(&IGameResultView::OpenLobby);
    for (const auto& tab : OnlineTournamentsPageEndpoints)
        if (ToGameId(tab.Value) == _gameResult.Result.PlayedGame)
            PlayerPrefsRepository().OpenedOnlineTournamentsPage.Set(std::string(tab.Text));
    Tell(&IGameResultView::OpenMainMenu, MainMenuPage::Tourney, false);
}

// A friend who has sent an invitation during the game comes first.
void GameResultPresenter::OnBtnNewGameClick() {
    if (!_links->LastReceivedDynamicLink().LobbyRoomId.empty()) return Tell(&IGameResultView::OpenLobby);
    _startGameModel->StartGame(_gameResult.Result.PlayedGame, GameMode::Solo, false);
}

void GameResultPresenter::OnMessageBoxDialogResult(const MessageBoxDialogResult& result) {
    if (result.RequestCode != AskPlayOfflineRequestCode || result.IsNone()) return;
    if (result.IsNegative()) return Log::Info("user refuses to start play a new game");
    const auto lastPlayed = _session.LastPlayedGame.Get();
    if (lastPlayed == DominoesGameId::None) return Log::Warning("cant start offline game - last game is empty");
    if (const auto game = _dominoesGamesModel->GetDominoesGame(lastPlayed))
        Tell(&IGameResultView::OpenGameMatchmaking, DominoesGameViewModelMapper::Map(*game));
}

void GameResultsDialogPresenter::Initialize(const GameResultViewModel& gameResult) {
    Tell(&IGameResultsDialogView::SetRoundResults,
         RoundResultViewModelMapper::Map(gameResult.Result.ResultState, gameResult.MainPlayer,
                                         gameResult.OpponentPlayer));
}

}  // namespace Tavrinomek::Common
