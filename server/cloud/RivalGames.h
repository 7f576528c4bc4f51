// What a rival plays on a day: whole games, with the points, rounds and lengths of real ones.
#pragma once

#include "cloud/CloudRecords.h"

namespace Tavrinomek::Common {

struct RivalGame {
    int64_t EndedAt = 0;        // in seconds since 1970
    GameStatisticsData Played;  // its type is the variant
};

struct RivalCharacter {
    uint64_t Seed = 0;
    std::string Country;
    double GamesADay = 0;
};

// How the rivals spend their days; assets/libraries/Rivals.json says it.
struct RivalHabits {
    std::vector<int32_t> Moods;  // how much of their usual games they play, in hundredths: one of these each day
    std::vector<int32_t> Hours;  // how much of it falls into each hour of the day in their own country
};
BOOST_DESCRIBE_STRUCT(RivalHabits, (), (Moods, Hours))

// Days are counted since 1970. The games stand in the order of their ends.
std::vector<RivalGame> PlayDay(const RivalCharacter& rival, const RivalHabits& habits, int64_t day);

// The same as it was before they played whole games. What players have seen and won against them then stays true.
std::vector<RivalGame> PlayEarlierDay(const RivalCharacter& rival, int64_t day);

}  // namespace Tavrinomek::Common
