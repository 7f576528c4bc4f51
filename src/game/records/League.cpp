#include "game/records/League.h"

#include "core/time/CloudClock.h"

namespace Tavrinomek::Common {

LeagueInfo LeagueInfo::Default() {
    const auto now = CloudClock::Now();
    LeagueInfo league;
    league.Tier = 3;
    league.Division = DivisionType::Gold;
    league.SeasonStart = now;
    league.SeasonEnd = now.Date() + TimeSpan::FromDays(2);
    league.UpZone = 0.3f;
    return league;
}

LeaguePlayer LeaguePlayer::None() {
    auto none = MakeNone<LeaguePlayer>();
    none.IsMe = true;
    return none;
}

}  // namespace Tavrinomek::Common
