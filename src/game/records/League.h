// A league: its season, its awards and the players of the group that one plays in.
#pragma once

#include "game/records/Award.h"
#include "game/records/Player.h"

namespace Tavrinomek::Common {

struct LeagueInfo : BaseLeagueInfo {
    std::string GroupId;
    DateTime SeasonStart;
    DateTime SeasonEnd;
    int Season = 0;
    int GroupQuantity = 0;  // places in the group
    float UpZone = 0;
    float DownZone = 0;
    bool PlayerParticipating = false;
    std::vector<Award> Awards;

    // For a player whom the cloud knows in no league yet.
    static LeagueInfo Default();
};

enum class LeagueZone { None = 0, Up = 1, Down = 2, Safe = 3 };

struct LeaguePlayer : Player, Nullable {
    int Score = 0;
    int Position = 0;
    LeagueZone Zone = LeagueZone::None;

    // Stands for the player of this device while they are in no league.
    static LeaguePlayer None();
};

struct PlayerLeagueInfo {
    LeagueInfo League;
    std::optional<LeaguePlayer> Player;  // the local one, if they are among the members
    std::vector<LeaguePlayer> Members;
};

}  // namespace Tavrinomek::Common
