// Plays for one player of a game: every turn of a bot, and a turn that somebody else lets run out. It takes its time
// like a person, chooses well or not so well, and makes its moves the same way as a player at the table.
#pragma once

#include "base/Task.h"
#include "game/bots/AgentMind.h"
#include "game/rules/DominoesGameModel.h"

namespace Tavrinomek::Common {

// How a turn is played.
class IDominoesGameController {
public:
    virtual ErrorVariant CompleteMove(const std::string& playerId) = 0;  // let the player's agent finish the turn
    // The board tile is the none tile when the tile opens the round.
    virtual ErrorVariant CompleteMove(const std::string& playerId, const Dice& dice, const Dice& connectTo) = 0;
    virtual ErrorVariant StartGame() = 0;
    virtual ErrorVariant StartRound() = 0;
    virtual ErrorVariant PickBoneyardDice(const std::string& playerId, const Dice& dice) = 0;
    virtual ErrorVariant PickRandomBoneyardDice(const std::string& playerId) = 0;
    virtual ErrorVariant PickSequentialBoneyardDice(const std::string& playerId) = 0;

protected:
    ~IDominoesGameController() = default;
};

class Agent final : public std::enable_shared_from_this<Agent>, public IDisposable {
public:
    // The controller and the game must live until the agent is disposed.
    static std::shared_ptr<Agent> Create(std::string playerId, IDominoesGameController& controller,
                                         const DominoesGameModel& game);

    Agent(std::string playerId, IDominoesGameController& controller, const DominoesGameModel& game);
    void Dispose() override;  // for good

    const std::string& PlayerId() const { return _playerId; }
    bool IsActive() const { return bool(_disposabe); }

    // Plays every turn without being asked, beginning with the one under way.
    void SetAutopilot(bool isOn);
    void SetThinkingMode(AgentMode mode) { _thinkingMode = mode; }
    void SetFastThinkMode(bool isFast) { _fastThinkMode = isFast; }
    void SetMissChance(int percent) { _missChance = percent; }  // of tiles laid without any thought
    void SetRandomPickingMode(bool isRandom) { _randomPickMode = isRandom; }

    // Finishes the turn under way, starting now; draws from the boneyard may go before the tile.
    ErrorVariant CompleteMove();

private:
    void OnGameStateChanged(const GameState& state);
    Task<> ThinkAndExecute(GameState state);
    ErrorVariant Move();
    void MoveUnasked();
    ErrorVariant PickDice();
    bool IsActivePlayer() const;

    const std::string _playerId;
    IDominoesGameController& _gameController;
    const DominoesGameModel& _gameModel;
    Subscription _disposabe;  // to the game; none once disposed

    PlayerActionId _lastCompletedAction = PlayerActionId::Pass;
    AgentMode _thinkingMode = AgentMode::HumanBehaviour;
    bool _fastThinkMode = false;
    bool _randomPickMode = false;
    int _missChance = 0;
    bool _autopilot = false;
    bool _executeUntilMoveCompleted = false;  // took over a turn and hasn't laid a tile yet
    bool _executionPlanned = false;           // thinks about a move
};

}  // namespace Tavrinomek::Common
