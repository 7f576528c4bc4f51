// The league that the player is in, and how everybody in their group stands.
#pragma once

#include <stdexcept>

#include "base/Task.h"
#include "game/records/League.h"
#include "game/records/Options.h"

namespace Tavrinomek::Common {

class ILeaguesRepository;

// This device knows no league of the player yet; the server does.
struct LeagueNotLoaded : std::runtime_error {
    LeagueNotLoaded() : std::runtime_error("the player's league was never loaded") {}
};

class LeaguesModel final : public std::enable_shared_from_this<LeaguesModel> {
public:
    LeaguesModel();
    explicit LeaguesModel(std::shared_ptr<ILeaguesRepository> leagues) : _leagues(std::move(leagues)) {}

    // Somebody whom the server has in no league gets the one that newcomers are shown, without members.
    Task<PlayerLeagueInfo> GetPlayerLeagueInfo(LoadingMode loadingMode);
    Task<std::vector<LeaguePlayer>> GetPlayerLeagueResults(LoadingMode loadingMode);

    std::vector<BaseLeagueInfo> GetLeagues() const;  // all of them, the lowest first

private:
    const std::shared_ptr<ILeaguesRepository> _leagues;
};

}  // namespace Tavrinomek::Common
