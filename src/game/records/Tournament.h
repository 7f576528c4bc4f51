// A tournament: when it runs, what can be won, and how the player stands in it.
#pragma once

#include "game/records/Award.h"
#include "game/records/Player.h"

namespace Tavrinomek::Common {

struct BaseTournamentInfo {
    std::string Id;
    std::string Name;
};

enum class TournamentClass {
    Undefined = 0,
    League = 1,
    Daily = 2,
    Monthly = 3,
    Weekly = 4,
    LeagueAllFives = 5,
    LeagueDraw = 6,
    LeagueBlock = 7
};

struct TournamentInfo : BaseTournamentInfo {
    TournamentClass TourneyClass = TournamentClass::Undefined;
    int GroupQuantity = 0;  // places in a group
    int Period = 0;
    DateTime StartDate;
    DateTime EndDate;
    bool PlayerParticipating = false;
    std::string Target;
    std::vector<Award> Awards;
};

struct TournamentPlayer : Player {
    int Score = 0;
    int Position = 0;
};

struct PlayerTournamentInfo {
    TournamentInfo Tournament;
    std::optional<TournamentPlayer> Player;

    bool HasPlayerInfo() const { return Player.has_value(); }
};

}  // namespace Tavrinomek::Common
