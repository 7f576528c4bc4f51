// The rules engine: one game of All Fives, Draw or Block. Five operations change it, the same ones on the devices of
// all its players. Each either happens whole or throws and changes nothing; then the engine publishes the new state
// and, one by one, the events of its steps.
#pragma once

#include "base/flow/DataSource.h"
#include "game/rules/Deal.h"
#include "game/rules/GameErrors.h"
#include "game/rules/GameEvent.h"

namespace Tavrinomek::Common {

// What the engine says of itself in a log.
struct DominoesGameModelLogDetails {
    GameState State;

    std::string ToString() const;
};

class DominoesGameModel {
public:
    static constexpr const char* GameManagerInstigatorId = "GameManager";  // of events that no player causes

    // Before a request is sent it is checked whether this player may make it; when it arrives, they may.
    enum class CommandExecutionVariant { Processing = 0, Execution = 1 };

    DominoesGameModel();

    // The operations. What the rules refuse throws a DesyncException, an impossible deal std::invalid_argument.
    void CreateGame(GameId game, int maxRounds, int maxScore);
    void StartGame(const std::vector<std::string>& playersIds, const std::vector<Dice>& boneyard,
                   const std::vector<PlayerHand>& hands);
    void StartRound(const std::vector<Dice>& boneyard, const std::vector<PlayerHand>& hands);
    // The target is the none tile when the tile opens the round.
    void CompleteMove(const std::string& playerId, const std::optional<Dice>& dice, const std::optional<Dice>& target);
    // The none tile draws any. Never send that to others: they would draw another one.
    void PickBoneyardDice(const std::string& playerId, const std::optional<Dice>& dice);

    // Why an operation would be refused.
    ErrorVariant FindCreateGameError(GameId game, CommandExecutionVariant variant) const;
    ErrorVariant FindStartGameError(const std::vector<std::string>& playersIds, CommandExecutionVariant variant) const;
    ErrorVariant FindStartRoundError(CommandExecutionVariant variant) const;
    ErrorVariant FindCompleteMoveError(const std::string& playerId, const std::optional<Dice>& dice,
                                       const std::optional<Dice>& target) const;
    ErrorVariant FindPickBoneyardDiceError(const std::string& playerId, const std::optional<Dice>& dice) const;

    // All chance of a game: one player's device draws it and sends it to the others.
    InitialRoundData BuildInitialGameData(const std::vector<std::string>& playersIds) const;
    InitialRoundData BuildInitialRoundData() const;
    std::optional<Dice> GetRandomBoneyardDice() const;
    std::optional<Dice> GetSequentialBoneyardDice() const;
    static void SetMaxDoubles(int count);  // the most that one hand is dealt, in every game; 3 until set

    // Goes on with a saved game. A state that no game can be in is refused with a warning and changes nothing.
    void SetGameState(const GameState& state);
    // Back to no game at all.
    void Flush();

    // The first one also gives the latest state to every new receiver.
    const ISource<GameState>& GetGameStateObservalbe() const { return _gameStatePublisher; }
    const ISource<GameEvent>& GetGameEventsObservable() const { return _gameEventsEmitter; }

    // This player decides when games and rounds start.
    void SetMaster(bool isMaster) { _isMasterServer = isMaster; }
    bool IsMasterServer() const { return _isMasterServer; }

    // The game as it is now.
    GameState TakeDataSnapshot() const { return _game; }
    DominoesGameModelLogDetails GetLog() const { return {_game}; }

    GameId ActiveGame() const { return _game.Game; }
    GameId GetGameVariant() const { return _game.Game; }
    int MaxRounds() const { return _game.MaxRound; }
    int MaxScore() const { return _game.MaxScore; }
    bool IsGameStarted() const { return _game.GameRunningState != TriggerState::None; }
    bool IsGameOver() const { return _game.GameRunningState == TriggerState::Idle; }
    bool IsRoundStarted() const { return _game.RoundRunningState == TriggerState::Active; }
    bool IsRoundOver() const;

    std::string GetActivePlayerId() const { return _game.ActivePlayerId; }
    std::vector<std::string> GetPlayersIds() const { return _game.PlayersIds; }
    // The hand or the board tile itself, good until the game changes; null when there is none.
    const PlayerHand* GetPlayerDices(const std::string& playerId) const { return _game.FindHand(playerId); }
    const BoardDice* GetBoardDice(int sideA, int sideB) const { return _game.FindBoardDice({sideA, sideB}); }

    bool IsPlayerHasValidDice(const std::string& playerId) const { return _game.IsPlayerHasValidDice(playerId); }
    bool IsPlayerCanDropDice(const std::string& playerId) const;
    bool IsPlayerMustPickBoneyardDice(const std::string& playerId) const;

    std::vector<Dice> GetBoneyardDices() const { return _game.Boneyard; }  // all slots, empty ones too
    bool IsBoneyardAvailable() const { return _game.IsBoneyardAvailable(); }
    std::vector<BoardDice> GetBoardDices() const { return _game.BoardDices; }
    std::vector<BoardDiceEmptySlots> GetBoardEmptySlots() const { return _game.GetBoardEmptySlots(); }
    bool HasSpinner() const;
    bool SpinnerAllowed() const;

private:
    using Events = std::vector<GameEvent>;

    // Lets the active player go on, passes for them, or ends the round.
    void ResolveTurn(GameState& game, Events& events) const;
    void Publish(GameState game, Events events);
    float GetTime() const;

    GameState _game;
    bool _isMasterServer = true;
    double _gameTimeOffset = 0;  // from the engine's clock to that of a restored game
    DataSource<GameState> _gameStatePublisher{GameState::Empty()};
    EventsSource<GameEvent> _gameEventsEmitter;
};

}  // namespace Tavrinomek::Common
