/*
 * Builds the events of a game, pairing what happened and who caused it with the state after the
 * step. Strings and snapshots come by value and are moved into the event.
 */
#include "game/rules/GameEvent.h"

namespace Tavrinomek::Common {

GameEvent GameEvent::CreateGameEvent(std::string instigatorId, GameState snapshot) {
    return {GameEventId::CreateGame, std::move(instigatorId), std::nullopt, std::move(snapshot)};
}

GameEvent GameEvent::StartGameEvent(std::string instigatorId, GameState snapshot) {
    return {GameEventId::GameStart, std::move(instigatorId), std::nullopt, std::move(snapshot)};
}

GameEvent GameEvent::StartRoundEvent(std::string instigatorId, GameState snapshot) {
    return {GameEventId::RoundStart, std::move(instigatorId), std::nullopt, std::move(snapshot)};
}

GameEvent GameEvent::PlayerMoveEvent(std::string instigatorId, GameState snapshot, PlayerAction action) {
    // The braces fill the members by position, so the action goes before the snapshot although the
    // parameters come the other way round.
    return {GameEventId::PlayerAction, std::move(instigatorId), std::move(action), std::move(snapshot)};
}

GameEvent GameEvent::EndRoundEvent(bool isGameOver, std::string instigatorId, GameState snapshot) {
    // A round that ends the game gives GameOver alone, with no RoundOver beside it.
    const auto id = isGameOver ? GameEventId::GameOver : GameEventId::RoundOver;
    return {id, std::move(instigatorId), std::nullopt, std::move(snapshot)};
}

}  // namespace Tavrinomek::Common
