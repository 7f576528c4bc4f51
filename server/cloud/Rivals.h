// The made-up players who keep the real ones company in every ranking. Some are lazy, some keen. All that they do
// follows from their ids and the time, so whoever looks at them twice sees the same people.
#pragma once

#include <map>

#include "game/bots/BotsLibrary.h"
#include "server/cloud/Calendar.h"
#include "server/cloud/CloudDatabase.h"
#include "server/cloud/RivalGames.h"

namespace Tavrinomek::Common {

class CloudCatalog;

constexpr const char* Overall = "overall";  // the type of the statistics of all games together

// What assets/libraries/Rivals.json says of them.
struct RivalsLibrary {
    static constexpr const char* LibResName = "Rivals";

    std::vector<double> GamesADay;  // of each rival, on average, as far as there is time
    RivalHabits Habits;
    std::map<std::string, int32_t> WinsForBadge;  // of that id
};
BOOST_DESCRIBE_STRUCT(RivalsLibrary, (), (GamesADay, Habits, WinsForBadge))

// Throws a ResourceError that says what the library lacks for these people, or which badge there is none of.
void Check(const RivalsLibrary& library, const std::vector<BotsLibraryEntry>& people, const CloudCatalog& catalog);

class Rivals {
public:
    // Their rankings begin on the day on which the server opens; before, they have only practised.
    Rivals(const std::vector<BotsLibraryEntry>& people, RivalsLibrary library, const CloudDatabase& database);

    // None for an id that isn't one of theirs.
    const UserRow* FindPlayer(const std::string& playerId) const;

    std::vector<UserRow> Everybody() const;

    // A group of players whom rivals shall join.
    struct Group {
        std::string Name;
        double MostPointsADay = 0;  // of a rival, in games of all types
        std::string Type;           // of the games that count
        Period Time;
    };

    // The best of those who don't make more in that time, always the same for the same group.
    std::vector<UserRow> Choose(const Group& group, size_t count);

    // The points that they make between two moments, and all that they have played up to one: overall, or in one of the
    // games.
    int32_t ScoreOf(const std::string& userId, const std::string& type, int64_t from, int64_t to);
    GameStatisticsData StatisticsOf(const std::string& userId, const std::string& type, int64_t now);

    // How many they have of each badge: about as many as a player who has won as often.
    std::map<std::string, int32_t> BadgesOf(const std::string& userId, int64_t now);

private:
    struct Rival {
        UserRow Player;
        RivalCharacter Character;
        std::map<int64_t, std::vector<RivalGame>> Days;     // those that rankings have asked for lately
        std::map<std::string, GameStatisticsData> Counted;  // by type, up to the day below
        int64_t CountedUntil = 0;
    };

    Rival& Find(const std::string& userId);
    std::vector<UserRow> ChooseBest(const Group& group, size_t count);
    std::vector<UserRow> ChooseAnybody(const std::string& group, size_t count) const;
    std::vector<RivalGame> Play(const Rival& rival, int64_t day) const;
    const std::vector<RivalGame>& GamesOf(Rival& rival, int64_t day);
    void Count(Rival& rival, int64_t today);

    std::vector<Rival> _rivals;
    // Chosen lately; by points, type, start and end.
    std::map<std::tuple<double, std::string, int64_t, int64_t>, std::vector<UserRow>> _companies;
    const RivalsLibrary _library;
    const int64_t _firstDay;
    const int64_t _wholeGamesSince;
};

// Takes what was played into the sums.
void AddGames(GameStatisticsData& sum, const GameStatisticsData& games);

}  // namespace Tavrinomek::Common
