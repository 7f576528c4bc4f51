// The league pages: the player's own card, the players of a group in their zones, and the album of all leagues.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "presentation/models/ImageViewModel.h"
#include "presentation/models/LeagueViewModel.h"
#include "presentation/models/PlayerViewModels.h"

namespace Tavrinomek::Common {

enum class LeagueZoneVariant { Safe = 0, Promotion = 1, Elimination = 2 };
enum class PlayerLeagueState { Active = 0, Completed = 1, Locked = 2 };

struct LeaguePlayerViewModel : PlayerViewModel, Nullable {
    int Score = 0;
    int Position = 0;                    // 1 is first
    std::vector<ImageViewModel> Prizes;  // what the present place would win
    LeagueZoneVariant Zone = LeagueZoneVariant::Safe;

    static LeaguePlayerViewModel None() { return MakeNone<LeaguePlayerViewModel>(); }
};

// A row of the list of players: a player, or the header of a zone.
struct LeagueRecyclerItemViewModel {
    std::optional<LeaguePlayerViewModel> LeaguePlayer;
    LeagueZoneVariant ZoneVariant = LeagueZoneVariant::Safe;  // of a header

    bool IsHeader() const { return !LeaguePlayer; }
};

// A page of the album.
struct PlayerLeagueOverviewViewModel {
    PlayerLeagueState LeagueState = PlayerLeagueState::Active;
    std::string DivisionIconPath;
    std::string LeagueName;
    int Tier = 0;
};

struct PlayerLeagueViewModel {
    std::optional<LeaguePlayerViewModel> Player;
    std::optional<LeagueViewModel> League;

    bool IsNone() const { return !Player && !League; }
    bool HasPlayer() const { return Player.has_value(); }
    bool HasLeague() const { return League.has_value(); }
    bool IsPlayerParticipating() const { return Player && League && League->IsPlayerParticipating; }
    bool IsCompleted() const;                 // at this moment
    std::optional<DateTime> EndDate() const;  // none for the league that only stands for "in no league yet"
};

struct LeagueZoneVariantMapper {
    static LeagueZoneVariant Map(LeagueZone zone);
};
struct LeaguePlayerViewModelMapper {
    static LeaguePlayerViewModel Map(const LeaguePlayer& player, const std::vector<Award>& awards = {},
                                     bool includeInventory = false);
};
struct LeagueRecyclerItemModelMapper {
    // Zone after zone, the best one first. Players without a zone are left out.
    static std::vector<LeagueRecyclerItemViewModel> Map(const std::vector<LeaguePlayer>& players,
                                                        const std::vector<Award>& awards);
};
struct PlayerLeagueOverviewViewModelMapper {
    static std::vector<PlayerLeagueOverviewViewModel> Map(const std::vector<BaseLeagueInfo>& leagues,
                                                          const PlayerLeagueInfo& playerLeague);
};
struct PlayerLeagueViewModelMapper {
    static PlayerLeagueViewModel Map(const PlayerLeagueInfo& info);
};

}  // namespace Tavrinomek::Common
