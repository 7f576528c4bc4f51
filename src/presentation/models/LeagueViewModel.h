// A league as its badge shows it.
#pragma once

#include <string>

#include "game/records/League.h"

namespace Tavrinomek::Common {

struct LeagueViewModel : Nullable {
    std::string Id;
    std::string DivisionIconPath;
    std::string LeagueName;
    int Tier = 0;  // 1 to 3
    bool IsPlayerParticipating = false;
    DateTime EndDate;

    static LeagueViewModel None() { return MakeNone<LeagueViewModel>(); }
};

struct LeagueDivisionNameMapper {
    static std::string Map(DivisionType division);
};

struct LeagueViewModelMapper {
    static LeagueViewModel Map(const BaseLeagueInfo& league);
    static LeagueViewModel Map(const LeagueInfo& league);
};

}  // namespace Tavrinomek::Common
