// Keeps the games of all players in a room in step. A request is checked against the rules and becomes a command, and
// every player's device carries out the same commands in the same order; the sender's own one does so, too, only when
// the command comes back to it. Also lets computer players take their turns.
//
// A game that two friends have lost together with their room goes on when they meet again: whoever joins offers it, and
// the master, who still has it, too, sends all its commands anew.
#pragma once

#include "base/flow/Property.h"
#include "game/bots/Agent.h"
#include "game/commands/DominoesGameServiceLogger.h"
#include "game/commands/GameCommand.h"

namespace Tavrinomek::Common {

class DominoesGameService final : public IPhotonService, public IDominoesGameController {
public:
    static constexpr uint8_t GameServiceDataCode = 1;
    static constexpr uint8_t LostGameDataCode = 3;  // an offer to go on, or the empty answer that ends what was missed

    ~DominoesGameService() override;

    // The first one also gives the latest state to every new receiver.
    const ISource<GameState>& GetGameStateObservalbe() const { return _gameModel.GetGameStateObservalbe(); }
    const ISource<GameEvent>& GetGameEventsObservable() const { return _gameModel.GetGameEventsObservable(); }

    // The game that has ended in this room, until the next one starts; empty without one. Whoever comes later finds it.
    const IProperty<GameState>& LastEnd() const { return _lastEnd; }

    // Of the game that was dealt last, on the device of everybody who plays it.
    const std::string& MatchId() const { return _matchId; }

    // Requests. When they return without an error, the command has been sent, and as a rule carried out here.
    ErrorVariant CreateGame(GameId game, int maxRounds, int maxScore);
    ErrorVariant ReCreateGame();  // the same game anew, also after its room was lost
    ErrorVariant StartGame() override;
    ErrorVariant StartRound() override;
    ErrorVariant CompleteMove(const std::string& playerId, const Dice& dice, const Dice& connectTo) override;
    ErrorVariant PickBoneyardDice(const std::string& playerId, const Dice& dice) override;  // the none tile draws any
    ErrorVariant PickRandomBoneyardDice(const std::string& playerId) override;
    ErrorVariant PickSequentialBoneyardDice(const std::string& playerId) override;

    // Lets the computer finish this player's turn.
    ErrorVariant CompleteMove(const std::string& playerId) override;

    // Goes on with a saved game, if everybody in the room takes part in it.
    void SetGameState(const GameState& state);

    void SetMaxDoubles(int count) { DominoesGameModel::SetMaxDoubles(count); }
    void SetFastBotMode(bool isFast);
    void SetLoggingEnabled(bool isEnabled) { _serviceLogger.Enabled = isEnabled; }
    std::vector<LogMessage> GetLog() const { return _serviceLogger.GetLog(); }

    void OnRegister(PhotonGameServer& server) override { _server = &server; }
    void OnServerStart() override;
    void OnServerShutdown() override;
    void OnReceiveData(const PhotonMessage& message) override;
    void OnRoomChanged(const PhotonRoom& room) override;
    void OnLocalPlayerChanged(const PhotonPlayer& player) override;

private:
    template <class Command>
    ErrorVariant PostGameCommand(const Command& command);
    ErrorVariant Refuse(GameCommandId command, ErrorVariant error);

    void KeepEnd(bool isMine);
    void Execute(const CreateGameCommand& command);
    void Execute(const StartGameCommand& command);
    void Execute(const StartRoundCommand& command);
    void Execute(const CompleteMoveCommand& command);
    void Execute(const PickBoneyardDiceCommand& command);

    bool IsDealt() const { return _commands.size() > 1; }
    bool EverybodyTakesPart(const GameState& game) const;  // who is in the room

    void FlushGame();
    void OfferLostGame();
    void OnLostGame(const PhotonMessage& message);
    void RepeatLostMoves();
    std::vector<std::string> FindMissingCommands() const;
    bool IsRewritten(const std::string& command) const;
    bool IsMyMove(const std::string& command) const;

    Agent& GetAgent(const PhotonPlayer& player);
    Agent* FindAgent(const std::string& playerId) const;
    void Log(const std::string& call, const std::string& result = "", const std::string& details = "");

    PhotonGameServer* _server = nullptr;
    DominoesGameModel _gameModel;
    std::vector<std::shared_ptr<Agent>> _aiAgents;  // one for each player in the room
    bool _fastBotMode = false;

    std::string _matchId;
    GameState _gameBefore = GameState::Empty();  // as the last room was left
    BehaviorProperty<GameState> _lastEnd{GameState::Empty()};
    std::vector<std::string> _commands;  // that led to the game as it is, from its creation on
    struct LostGame {
        std::vector<std::string> Commands;
        GameState End = GameState::Empty();

        bool IsStartedBy(const std::string& command) const { return Commands.size() > 1 && Commands[1] == command; }
    };
    LostGame _lostGame;
    LostGame _endedGame;  // by this player
    Task<bool> _hasEndArrived = TaskFromResult(true);
    std::string _myEarlierCommands;  // that the master may repeat, a line each
    bool _isRoomOnline = false;
    bool _isCutOff = false;  // from a friend
    DominoesGameServiceLogger _serviceLogger;
};

}  // namespace Tavrinomek::Common
