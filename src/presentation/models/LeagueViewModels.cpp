#include "presentation/models/LeagueViewModels.h"

#include "core/Collections.h"
#include "core/time/CloudClock.h"
#include "game/records/Award.h"

namespace Tavrinomek::Common {

bool PlayerLeagueViewModel::IsCompleted() const { return League && CloudClock::Now() > League->EndDate; }

std::optional<DateTime> PlayerLeagueViewModel::EndDate() const {
    return League && !League->Id.empty() ? std::optional(League->EndDate) : std::nullopt;
}

LeagueZoneVariant LeagueZoneVariantMapper::Map(LeagueZone zone) {
    switch (zone) {
        case LeagueZone::Up: return LeagueZoneVariant::Promotion;
        case LeagueZone::Down: return LeagueZoneVariant::Elimination;
        default: return LeagueZoneVariant::Safe;
    }
}

LeaguePlayerViewModel LeaguePlayerViewModelMapper::Map(const LeaguePlayer& player, const std::vector<Award>& awards,
                                                       bool includeInventory) {
    LeaguePlayerViewModel shown;
    static_cast<PlayerViewModel&>(shown) = PlayerViewModelMapper::Map(player);
    shown.Score = player.Score;
    shown.Position = player.Position;
    shown.Zone = LeagueZoneVariantMapper::Map(player.Zone);
    shown.Prizes = ImageViewModelMapper::MapPrizes(awards, player.Position, includeInventory);
    return shown;
}

std::vector<LeagueRecyclerItemViewModel> LeagueRecyclerItemModelMapper::Map(const std::vector<LeaguePlayer>& players,
                                                                            const std::vector<Award>& awards) {
    std::vector<LeagueRecyclerItemViewModel> rows;
    for (const auto zone : {LeagueZone::Up, LeagueZone::Safe, LeagueZone::Down}) {
        const auto members = Filter(players, [&](const LeaguePlayer& player) { return player.Zone == zone; });
        if (!members.empty()) rows.push_back({.ZoneVariant = LeagueZoneVariantMapper::Map(zone)});
        for (const auto& player : members)
            rows.push_back({.LeaguePlayer = LeaguePlayerViewModelMapper::Map(player, awards)});
    }
    return rows;
}

std::vector<PlayerLeagueOverviewViewModel> PlayerLeagueOverviewViewModelMapper::Map(
    const std::vector<BaseLeagueInfo>& leagues, const PlayerLeagueInfo& playerLeague) {
    return MapTo(leagues, [&](const BaseLeagueInfo& league) -> PlayerLeagueOverviewViewModel {
        const int own = playerLeague.League.Index;
        const auto state = league.Index == own  ? PlayerLeagueState::Active
                           : league.Index < own ? PlayerLeagueState::Completed
                                                : PlayerLeagueState::Locked;
        const auto shown = LeagueViewModelMapper::Map(league);
        return {state, shown.DivisionIconPath, shown.LeagueName, shown.Tier};
    });
}

PlayerLeagueViewModel PlayerLeagueViewModelMapper::Map(const PlayerLeagueInfo& info) {
    PlayerLeagueViewModel card;
    if (info.Player) card.Player = LeaguePlayerViewModelMapper::Map(*info.Player);
    if (!info.League.IsNone()) card.League = LeagueViewModelMapper::Map(info.League);
    return card;
}

}  // namespace Tavrinomek::Common
