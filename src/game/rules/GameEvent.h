// What happened in a game, one step at a time, each with the game as it was right after the step.
#pragma once

#include "game/rules/GameState.h"

namespace Tavrinomek::Common {

enum class GameEventId {
    None = 0,
    CreateGame = 1,
    GameStart = 2,
    GameOver = 3,
    RoundStart = 4,
    RoundOver = 5,
    PlayerAction = 6
};
BOOST_DESCRIBE_ENUM(GameEventId, None, CreateGame, GameStart, GameOver, RoundStart, RoundOver, PlayerAction)

struct GameEvent {
    GameEventId Id = GameEventId::None;
    std::string InstigatorId;                      // the acting player, or "GameManager" for what the rules do
    std::optional<PlayerAction> InstigatorAction;  // of a player's move
    GameState DataSnapshot = GameState::Empty();

    static GameEvent None() { return {}; }
    bool IsNone() const { return Id == GameEventId::None; }

    static GameEvent CreateGameEvent(std::string instigatorId, GameState snapshot);
    static GameEvent StartGameEvent(std::string instigatorId, GameState snapshot);
    static GameEvent StartRoundEvent(std::string instigatorId, GameState snapshot);
    static GameEvent PlayerMoveEvent(std::string instigatorId, GameState snapshot, PlayerAction action);
    static GameEvent EndRoundEvent(bool isGameOver, std::string instigatorId, GameState snapshot);
};

}  // namespace Tavrinomek::Common
