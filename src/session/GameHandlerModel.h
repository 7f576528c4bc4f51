// Keeps the books of a game: reports its course, has it count for the tournaments, works out the result when it is over
// and posts it, once.
#pragma once

#include "base/Task.h"
#include "base/flow/Property.h"
#include "game/records/DominoesPlayer.h"
#include "game/records/Tournament.h"
#include "game/rules/GameEvent.h"
#include "presentation/models/GameResultViewModel.h"

namespace Tavrinomek::Common {

class IAnalyticsManager;
class IGameRepository;
class IGameStatisticsRepository;
class ILeaguesRepository;
class ITournamentsRepository;
struct SessionDataRepository;

class GameHandlerModel final : public std::enable_shared_from_this<GameHandlerModel> {
public:
    GameHandlerModel();
    GameHandlerModel(std::shared_ptr<IGameRepository> game, std::shared_ptr<ITournamentsRepository> tournaments,
                     std::shared_ptr<ILeaguesRepository> leagues, std::shared_ptr<IGameStatisticsRepository> statistics,
                     std::shared_ptr<IAnalyticsManager> analytics, SessionDataRepository& session);

    // What it is told: who plays, that the table is there, then every event of the game.
    void HandleMainPlayer(const DominoesPlayer& player);
    void HandleOpponentPlayer(const DominoesPlayer& player);
    void SetGameMode(GameMode gameMode) { _gameMode = gameMode; }
    void SetGameStarted(const GameState& game);
    void HandleGameEvent(const GameEvent& event);

    // The last game at a friend's table, which may have ended without this player. It has a result if that's news.
    void HandleMissedEnd(const GameState& game);

    // Leaving an online game loses it, also by closing the window, unless the player is free to go.
    void SetFreeToLeave(bool isFree);
    void PlayerQuitGame();

    // The two players no longer play the same game. It counts only for whoever has stayed.
    void HandleSeparation(bool hasStayed);

    std::optional<GameResultViewModel> GetResult() const;  // once it is over or left

    const IProperty<float>& WinScoreMultiplier() const;  // of this game's score, should they win it
    const IProperty<DominoesPlayer>& MainPlayer() const { return _mainPlayer; }
    const IProperty<DominoesPlayer>& OpponentPlayer() const { return _opponentPlayer; }

private:
    Task<> RegisterInTournaments();
    void Report(const GameEvent& event);
    void CompleteGame();
    Task<> PostResult(GameResult result, Task<bool> delivery);
    Task<> FollowDelivery(Task<bool> delivery);
    void PrepareForLeaving();
    std::optional<GameResult> FindLossByLeaving() const;
    int CountWonRounds() const;

    const std::shared_ptr<IGameRepository> _gameRepository;
    const std::shared_ptr<ITournamentsRepository> _tournamentsRepository;
    const std::shared_ptr<ILeaguesRepository> _leaguesRepository;
    const std::shared_ptr<IGameStatisticsRepository> _gameStatisticsRepository;
    const std::shared_ptr<IAnalyticsManager> _analytics;
    SessionDataRepository& _session;

    BehaviorProperty<DominoesPlayer> _mainPlayer{DominoesPlayer::None()};
    BehaviorProperty<DominoesPlayer> _opponentPlayer{DominoesPlayer::None()};
    GameId _gameId = GameId::None;
    GameMode _gameMode = GameMode::None;
    TournamentClass _tournamentClass = TournamentClass::League;
    GameState _gameState = GameState::Empty();  // after the last event
    std::optional<GameResult> _gameResult;
    bool _isFreeToLeave = false;
    bool _isSeparated = false;
    bool _isBookedElsewhere = false;
    bool _isAgainstPerson = false;  // at the last move

    enum class Registration { None, InProgress, Completed };
    Registration _registration = Registration::None;
};

}  // namespace Tavrinomek::Common
