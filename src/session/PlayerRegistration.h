// Tells the others in a room who this player is.
#pragma once

#include "base/Task.h"
#include "game/rules/GameId.h"

namespace Tavrinomek::Common {

class IGameRepository;
class IPlayersRepository;
struct SettingsRepository;

// First what this device knows of its player, then what the cloud says. In a solo game they are called "You". What
// can't be read is left as it is; the task never fails.
Task<> RegisterPlayer(std::shared_ptr<IPlayersRepository> players, std::shared_ptr<IGameRepository> game,
                      const SettingsRepository& settings, GameMode gameMode);

}  // namespace Tavrinomek::Common
