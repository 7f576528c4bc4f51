#include "game/records/Player.h"

namespace Tavrinomek::Common {

PlayerProfile PlayerProfile::None() {
    auto none = MakeNone<PlayerProfile>();
    none.UpdatedAt = DateTime::MaxValue();
    none.League = BaseLeagueInfo::None();
    return none;
}

}  // namespace Tavrinomek::Common
