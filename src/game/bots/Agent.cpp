#include "game/bots/Agent.h"

#include "base/Clock.h"
#include "base/EnumName.h"
#include "core/Log.h"

namespace Tavrinomek::Common {

std::shared_ptr<Agent> Agent::Create(std::string playerId, IDominoesGameController& controller,
                                     const DominoesGameModel& game) {
    const auto agent = std::make_shared<Agent>(std::move(playerId), controller, game);
    agent->_disposabe = game.GetGameStateObservalbe().Subscribe(Bind(agent.get(), &Agent::OnGameStateChanged));
    return agent;
}

Agent::Agent(std::string playerId, IDominoesGameController& controller, const DominoesGameModel& game)
    : _playerId(std::move(playerId)), _gameController(controller), _gameModel(game) {}

void Agent::Dispose() {
    if (_disposabe) std::exchange(_disposabe, nullptr)->Dispose();
    _executionPlanned = false;
}

bool Agent::IsActivePlayer() const {
    return _gameModel.IsRoundStarted() && !_playerId.empty() && _gameModel.GetActivePlayerId() == _playerId;
}

void Agent::SetAutopilot(bool isOn) {
    const bool isTurnedOn = isOn && !_autopilot;
    _autopilot = isOn;
    if (isTurnedOn && IsActivePlayer()) MoveUnasked();
}

ErrorVariant Agent::CompleteMove() {
    if (IsActivePlayer()) _executeUntilMoveCompleted = true;
    return Move();
}

void Agent::OnGameStateChanged(const GameState& state) {
    if (!IsActivePlayer()) {
        _executeUntilMoveCompleted = false;
    } else if (_autopilot || _executeUntilMoveCompleted) {
        _executionPlanned = true;
        ThinkAndExecute(state).Forget();
    }
}

Task<> Agent::ThinkAndExecute(GameState state) {
    if (_thinkingMode != AgentMode::Undefined) {
        // In game time, so that it waits for a player who looks away.
        double left = GetThinkTime(state, _playerId, _lastCompletedAction, _thinkingMode, _fastThinkMode) / 1000.0;
        for (; left > 0; left -= Clock::Instance().DeltaTime()) co_await NextFrame();
    }
    if (_executionPlanned) MoveUnasked();
}

void Agent::MoveUnasked() {
    const auto error = Move();
    if (error != ErrorVariant::None) Log::Warning("Agent: its move was refused: " + EnumName(error));
}

ErrorVariant Agent::Move() {
    _executionPlanned = false;
    if (!IsActivePlayer()) {
        Log::PublicWarning("Agent is not active!");
        return ErrorVariant::PlayerIsNotActive;
    }
    const auto move = ChooseMove(_gameModel.TakeDataSnapshot(), _playerId, _missChance);
    if (!move) return PickDice();
    _lastCompletedAction = PlayerActionId::DropDice;
    // Before the tile is laid: when the opponent passes at once, the next turn is the player's own again.
    _executeUntilMoveCompleted = false;
    return _gameController.CompleteMove(_playerId, move->ActionDice, move->TargetDice);
}

ErrorVariant Agent::PickDice() {
    if (!_gameModel.IsPlayerMustPickBoneyardDice(_playerId)) {
        Log::PublicWarning("Agent out of moves!");
        return ErrorVariant::PlayerIsNotActive;
    }
    _lastCompletedAction = PlayerActionId::PickDice;
    return _randomPickMode ? _gameController.PickRandomBoneyardDice(_playerId)
                           : _gameController.PickSequentialBoneyardDice(_playerId);
}

}  // namespace Tavrinomek::Common
