// The made-up players who keep the real ones company in every ranking. They play a few games a day. All that they do
// follows from their ids and the time, so whoever looks at them twice sees the same people.
#pragma once

#include <map>

#include "game/bots/BotsLibrary.h"
#include "server/cloud/CloudDatabase.h"

namespace Tavrinomek::Common {

class Rivals {
public:
    // Their rankings begin on the day on which the server opens; before, they have only practised.
    Rivals(const std::vector<BotsLibraryEntry>& people, int64_t opening);

    // None for an id that isn't one of theirs.
    const UserRow* FindPlayer(const std::string& playerId) const;

    std::vector<UserRow> Everybody() const;

    // So many of them, always the same for the same group of players.
    std::vector<UserRow> Choose(const std::string& group, size_t count) const;

    // The points that they make between two moments, and all that they have played up to one: "overall", or in one of
    // the games.
    int32_t ScoreOf(const std::string& userId, const std::string& type, int64_t from, int64_t to) const;
    GameStatisticsData StatisticsOf(const std::string& userId, const std::string& type, int64_t now);

private:
    struct Rival {
        UserRow Player;
        uint64_t Seed = 0;
        std::map<std::string, GameStatisticsData> Counted;  // by type, up to the midnight below
        std::map<std::string, int64_t> CountedUntil;
    };

    Rival& Find(const std::string& userId);
    GameStatisticsData Play(const std::string& userId, const std::string& type, int64_t from, int64_t to) const;

    std::vector<Rival> _rivals;
    int64_t _opening;
};

// Takes what was played into the sums.
void AddGames(GameStatisticsData& sum, const GameStatisticsData& games);

}  // namespace Tavrinomek::Common
