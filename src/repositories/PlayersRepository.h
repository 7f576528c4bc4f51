// The profiles of players as everybody may see them.
#pragma once

#include "base/Task.h"
#include "base/flow/Source.h"
#include "game/records/Options.h"
#include "game/records/Player.h"

namespace Tavrinomek::Common {

class IPlayersRepository {
public:
    virtual ~IPlayersRepository() = default;

    // Of the player himself.
    virtual const ISource<PlayerProfile>& OnPlayerProfileChanged() const = 0;

    // Without an id: of the player himself. None for somebody whom this device doesn't know.
    virtual Task<std::optional<PlayerProfile>> GetPlayerProfile(LoadingMode loadingMode, std::string playerId) = 0;
};

}  // namespace Tavrinomek::Common
