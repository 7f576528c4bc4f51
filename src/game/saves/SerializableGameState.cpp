#include "game/saves/SerializableGameState.h"

namespace Tavrinomek::Common {

Engine::TimeSpan SerializableGameState::GetGameDuration() const {
    const float end = _roundResults.empty() ? _serializationTime : _roundResults.back()._roundEndTime;
    return Engine::TimeSpan::FromSeconds(std::max(end - _gameStartTime, 0.0f));
}

}  // namespace Tavrinomek::Common
