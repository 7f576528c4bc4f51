// The profiles of players as everybody may see them.
#pragma once

#include "base/Task.h"
#include "base/flow/Source.h"
#include "game/records/Options.h"
#include "game/records/Player.h"
#include "repositories/CachedRepository.h"

namespace Tavrinomek::Common {

struct PlayerData;

class IPlayersRepository {
public:
    virtual ~IPlayersRepository() = default;

    // Of this player.
    virtual const ISource<PlayerProfile>& OnPlayerProfileChanged() const = 0;

    // Without an id: of this player. None for somebody whom this device doesn't know.
    virtual Task<std::optional<PlayerProfile>> GetPlayerProfile(LoadingMode loadingMode, std::string playerId) = 0;
};

class PlayersRepository : public IPlayersRepository,
                          public CachedRepository,
                          public std::enable_shared_from_this<PlayersRepository> {
public:
    PlayersRepository();
    PlayersRepository(DominoesCloudServices& cloud, CommonDatabase& cache);

    const ISource<PlayerProfile>& OnPlayerProfileChanged() const override { return _onPlayerProfileChanged; }
    Task<std::optional<PlayerProfile>> GetPlayerProfile(LoadingMode loadingMode, std::string playerId) override;

private:
    void SavePlayer(const PlayerData& player) const;

    const Flow<PlayerProfile> _onPlayerProfileChanged;
};

}  // namespace Tavrinomek::Common
