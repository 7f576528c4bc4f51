#include "game/saves/SerializableGameState.h"

namespace Tavrinomek::Common {

TimeSpan SerializableGameState::GetGameDuration() const {
    const float end = _roundResults.empty() ? _serializationTime : _roundResults.back()._roundEndTime;
    return TimeSpan::FromSeconds(std::max(end - _gameStartTime, 0.0f));
}

}  // namespace Tavrinomek::Common
