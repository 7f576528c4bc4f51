#include "session/GameHandlerModel.h"

#include "domain/analytics/AnalyticsManager.h"
#include "domain/analytics/GameFlowFunctions.h"
#include "domain/startup/StartUpFunctions.h"
#include "game/DominoesVariants.h"
#include "platform/device/Preferences.h"
#include "repositories/GameRepository.h"
#include "repositories/GameStatisticsRepository.h"
#include "repositories/LeaguesRepository.h"
#include "repositories/TournamentsRepository.h"
#include "session/OpenGames.h"
#include "storage/stores/PlayerPrefsRepository.h"
#include "storage/stores/SessionDataRepository.h"

namespace Tavrinomek::Common {

namespace {

bool HasWonLastRound(const GameState& game, const std::string& playerId) {
    return !game.RoundResults.empty() && game.RoundResults.back().WinnerId == playerId;
}

}  // namespace

GameHandlerModel::GameHandlerModel()
    : GameHandlerModel(std::make_shared<GameRepository>(), std::make_shared<TournamentsRepository>(),
                       std::make_shared<LeaguesRepository>(), std::make_shared<GameStatisticsRepository>(),
                       std::make_shared<AnalyticsManager>(), SessionDataRepository::Instance()) {}

GameHandlerModel::GameHandlerModel(std::shared_ptr<IGameRepository> game,
                                   std::shared_ptr<ITournamentsRepository> tournaments,
                                   std::shared_ptr<ILeaguesRepository> leagues,
                                   std::shared_ptr<IGameStatisticsRepository> statistics,
                                   std::shared_ptr<IAnalyticsManager> analytics, SessionDataRepository& session)
    : _gameRepository(std::move(game)),
      _tournamentsRepository(std::move(tournaments)),
      _leaguesRepository(std::move(leagues)),
      _gameStatisticsRepository(std::move(statistics)),
      _analytics(std::move(analytics)),
      _session(session) {}

const IProperty<float>& GameHandlerModel::WinScoreMultiplier() const { return _session.WinnerGameScoreMultiplier; }

void GameHandlerModel::HandleMainPlayer(const DominoesPlayer& player) {
    if (!player.IsNone()) _mainPlayer.Set(player);
}

void GameHandlerModel::HandleOpponentPlayer(const DominoesPlayer& player) {
    if (!player.IsNone()) _opponentPlayer.Set(player);
}

// Tournaments.

void GameHandlerModel::SetGameStarted(const GameState& game) {
    _gameId = game.Game;
    _gameState = game;
    if (_gameMode == GameMode::Online) _tournamentClass = VariantOf(_gameId).Tournament;
    PrepareForLeaving();
    RegisterInTournaments().Forget();
}

// Asked again with every event until the server agrees.
Task<> GameHandlerModel::RegisterInTournaments() {
    if (_gameId == GameId::None || _registration != Registration::None) co_return;
    _registration = Registration::InProgress;
    const bool isRegistered = co_await _tournamentsRepository->RegisterPlayerInTournaments(_gameId, _gameMode);
    _registration = isRegistered ? Registration::Completed : Registration::None;
}

// The course of the game.

void GameHandlerModel::HandleGameEvent(const GameEvent& event) {
    _gameState = event.DataSnapshot;
    if (event.Id == GameEventId::GameStart) {
        _gameResult.reset();
        _isFreeToLeave = _isSeparated = _isBookedElsewhere = false;
        PrepareForLeaving();
    }
    Report(event);
    RegisterInTournaments().Forget();
    if (event.Id == GameEventId::GameOver) CompleteGame();
}

void GameHandlerModel::HandleMissedEnd(const GameState& game) {
    const bool hasPlayed = game.FindHand(_mainPlayer.Get().Id);
    const bool isNews = hasPlayed && OpenGames::Contains(_gameRepository->GetMatchId());
    if (!isNews) return;
    _gameMode = GameMode::Lobby;
    Preferences::Instance().InOneStep([&] { HandleGameEvent(GameEvent::EndRoundEvent(true, "", game)); });
}

std::optional<GameResultViewModel> GameHandlerModel::GetResult() const {
    if (!_gameResult) return std::nullopt;
    return GameResultViewModel{*_gameResult, _mainPlayer.Get(), _opponentPlayer.Get(), _gameMode};
}

void GameHandlerModel::Report(const GameEvent& event) {
    const auto game = event.DataSnapshot.Game;
    const bool isOnline = _gameRepository->IsRoomOnline();
    const bool isLobby = _gameRepository->IsRoomLobby();
    const bool isWon = HasWonLastRound(event.DataSnapshot, _mainPlayer.Get().Id);
    switch (event.Id) {
        case GameEventId::GameStart:
            GameStartHandlerFunction(_analytics).Execute(game, isOnline);
            if (isLobby) LobbyGameStartHandlerFunction(_analytics).Execute(game);
            break;
        case GameEventId::RoundStart: RoundStartHandlerFunction(_analytics).Execute(game, isOnline); break;
        case GameEventId::PlayerAction: _isAgainstPerson = isOnline; break;
        case GameEventId::RoundOver:
            RoundEndHandlerFunction(_analytics).Execute(game, isWon, _isAgainstPerson, _isAgainstPerson);
            break;
        case GameEventId::GameOver:
            GameEndHandlerFunction(_analytics).Execute(game, _isAgainstPerson, isWon);
            if (isLobby) LobbyGameEndHandlerFunction(_analytics).Execute(game);
            break;
        default: break;
    }
}

int GameHandlerModel::CountWonRounds() const {
    return int(std::ranges::count(_gameState.RoundResults, _mainPlayer.Get().Id, &RoundResult::WinnerId));
}

void GameHandlerModel::CompleteGame() {
    const std::string me = _mainPlayer.Get().Id;
    const bool isAmongFriends = _gameMode == GameMode::Lobby;
    auto& multiplier = _session.WinnerGameScoreMultiplier;
    GameResult result{.PlayedGame = _gameState.Game,
                      .GameMode = _gameMode,
                      .ResultState = _gameState,
                      .IsWin = HasWonLastRound(_gameState, me),
                      .GameScore = _gameState.RoundResults.back().GetPlayerScore(me),
                      .TotalRouns = _gameState.Round,
                      .RoundsWon = CountWonRounds(),
                      .GameDuration = _gameState.GetGameDuration(),
                      .MatchId = _gameRepository->GetMatchId(),
                      .IsFinishedAlone = _isSeparated,
                      .OpponentFirebasePlayerId = _opponentPlayer.Get().FirebasePlayerId};
    if (isAmongFriends) result.GameDuration = std::max(result.GameDuration, OpenGames::End(result.MatchId));
    if (result.IsWin) result.OnWinScoreMultiplier = std::max(1.0f, multiplier.Get());
    result.FinalGameScore = MultiplyScore(result.GameScore, result.OnWinScoreMultiplier);
    multiplier.Set(1);
    _gameResult = result;
    if (_isBookedElsewhere) return _session.LastResult.Set(ResultStanding::IsVoid);
    // Nobody plays on alone at a friend's table. So a game has one end there, whoever knows of it already.
    const auto delivery = isAmongFriends ? TaskFromResult(true) : _gameRepository->Delivery();
    FollowDelivery(delivery).Forget();
    PostResult(result, delivery).Forget();
}

void GameHandlerModel::HandleSeparation(bool hasStayed) {
    _isSeparated = true;
    _isBookedElsewhere = !hasStayed;
}

Task<> GameHandlerModel::FollowDelivery(Task<bool> delivery) {
    if (!delivery.IsCompleted()) _session.LastResult.Set(ResultStanding::Waits);
    const bool hasArrived = co_await delivery;
    _session.LastResult.Set(hasArrived ? ResultStanding::Counts : ResultStanding::IsVoid);
}

// Leaving.

// A game against a stranger is lost then; a friend may bring theirs to its end alone.
void GameHandlerModel::PrepareForLeaving() {
    _gameStatisticsRepository->SetLossByLeaving(FindLossByLeaving());
    const bool isRunning = _gameState.GameRunningState == TriggerState::Active;
    if (isRunning && _gameMode == GameMode::Lobby) OpenGames::Begin(_gameRepository->GetMatchId());
}

void GameHandlerModel::SetFreeToLeave(bool isFree) {
    if (std::exchange(_isFreeToLeave, isFree) == isFree) return;
    _gameStatisticsRepository->SetLossByLeaving(FindLossByLeaving());
}

std::optional<GameResult> GameHandlerModel::FindLossByLeaving() const {
    const bool isRunning = _gameState.GameRunningState == TriggerState::Active && !_gameResult;
    if (!isRunning || _gameMode != GameMode::Online || _isFreeToLeave) return std::nullopt;
    return GameResult{.PlayedGame = _gameState.Game,
                      .GameMode = GameMode::Online,
                      .ResultState = _gameState,
                      .MatchId = _gameRepository->GetMatchId(),
                      .OpponentFirebasePlayerId = _opponentPlayer.Get().FirebasePlayerId};
}

void GameHandlerModel::PlayerQuitGame() {
    _session.WinnerGameScoreMultiplier.Set(1);
    const auto loss = FindLossByLeaving();
    if (!loss) return;
    _gameResult = loss;
    PostResult(*loss, TaskFromResult(true)).Forget();
}

Task<> GameHandlerModel::PostResult(GameResult result, Task<bool> delivery) {
    const auto tournamentClass = _tournamentClass;
    co_await _gameStatisticsRepository->PostGameResult(std::move(result), std::move(delivery));
    PlayerPrefsRepository().LastPlayedTournamentClass.Set(tournamentClass);
    co_await SyncTournamentDataFunction::Execute(tournamentClass, _tournamentsRepository, _leaguesRepository);
}

}  // namespace Tavrinomek::Common
