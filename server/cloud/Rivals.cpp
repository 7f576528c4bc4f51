#include "server/cloud/Rivals.h"

#include <algorithm>

#include "core/Collections.h"
#include "server/Limits.h"
#include "server/cloud/Chance.h"

namespace Tavrinomek::Common {

namespace {

int64_t DayOf(int64_t time) { return time / SecondsOfDay; }

}  // namespace

void AddGames(GameStatisticsData& sum, const GameStatisticsData& games) {
    const auto add = [&](int32_t GameStatisticsData::* figure) {
        const int64_t total = int64_t(sum.*figure) + games.*figure;
        sum.*figure = int32_t(std::min<int64_t>(total, std::numeric_limits<int32_t>::max()));
    };
    using Statistics = GameStatisticsData;
    for (const auto figure :
         {&Statistics::gamesPlayed, &Statistics::gamesWon, &Statistics::gamesLost, &Statistics::roundsPlayed,
          &Statistics::roundsWon, &Statistics::roundsLost, &Statistics::totalScore, &Statistics::timeInGame})
        add(figure);
    sum.maxScore = std::max(sum.maxScore, games.maxScore);
}

Rivals::Rivals(const std::vector<BotsLibraryEntry>& people, RivalsLibrary library, const CloudDatabase& database)
    : _library(std::move(library)),
      _firstDay(DayOf(database.OpenedAt())),
      _wholeGamesSince(database.WholeGamesSince()) {
    for (const auto& person : people) {
        const UserRow player{.UserId = person.FirebaseUserId,
                             .PlayerId = person.FirebasePlayerId,
                             .Name = person.Name,
                             .Avatar = person.Avatar,
                             .Country = person.Country,
                             .CreatedAt = person.RegistrationDate,
                             .UpdatedAt = person.RegistrationDate};
        const double gamesADay = _library.GamesADay.at(_rivals.size());
        _rivals.push_back({player, {SeedOf(player.UserId), player.Country, gamesADay}});
    }
}

const UserRow* Rivals::FindPlayer(const std::string& playerId) const {
    const auto found = std::ranges::find(_rivals, playerId, [](const Rival& rival) { return rival.Player.PlayerId; });
    return found == _rivals.end() ? nullptr : &found->Player;
}

Rivals::Rival& Rivals::Find(const std::string& userId) {
    const auto found = std::ranges::find(_rivals, userId, [](const Rival& rival) { return rival.Player.UserId; });
    if (found == _rivals.end()) throw std::invalid_argument("no rival has that id");
    return *found;
}

std::vector<UserRow> Rivals::Everybody() const { return MapTo(_rivals, &Rival::Player); }

std::vector<UserRow> Rivals::Choose(const Group& group, size_t count) const {
    Chance chance(SeedOf(group.Name));
    auto left = Everybody();
    if (group.StartsAt >= _wholeGamesSince) {
        const auto [from, to] = _library.Companies.at(group.Contest).at(size_t(group.Level));
        const auto first = left.begin() + from + chance.Below(to - from + 1);
        left = {first, first + ptrdiff_t(count)};
    }
    std::vector<UserRow> chosen;
    while (chosen.size() < count && !left.empty()) {
        const auto next = left.begin() + chance.Below(int(left.size()));
        chosen.push_back(std::move(*next));
        left.erase(next);
    }
    return chosen;
}

std::vector<RivalGame> Rivals::Play(const Rival& rival, int64_t day) const {
    return day * SecondsOfDay < _wholeGamesSince ? PlayEarlierDay(rival.Character, day)
                                                 : PlayDay(rival.Character, _library.Habits, day);
}

const std::vector<RivalGame>& Rivals::GamesOf(Rival& rival, int64_t day) {
    constexpr size_t mostDays = 64;  // this month and the last, whose awards are still given out
    const auto known = rival.Days.find(day);
    if (known != rival.Days.end()) return known->second;
    if (rival.Days.size() >= mostDays) rival.Days.clear();
    return rival.Days[day] = Play(rival, day);
}

int32_t Rivals::ScoreOf(const std::string& userId, const std::string& type, int64_t from, int64_t to) {
    Rival& rival = Find(userId);
    int32_t score = 0;
    for (int64_t day = std::max(DayOf(from), _firstDay); day * SecondsOfDay < to; ++day)
        for (const auto& [time, played] : GamesOf(rival, day))
            if (time >= from && time < to && (type == Overall || type == played.type)) score += played.totalScore;
    return score;
}

GameStatisticsData Rivals::StatisticsOf(const std::string& userId, const std::string& type, int64_t now) {
    Rival& rival = Find(userId);
    Count(rival, DayOf(now));
    GameStatisticsData sum = rival.Counted[type];
    sum.type = type;
    for (const auto& [time, played] : GamesOf(rival, DayOf(now)))
        if (time < now && (type == Overall || type == played.type)) AddGames(sum, played);
    return sum;
}

void Rivals::Count(Rival& rival, int64_t today) {
    constexpr int mostDaysOfPractice = 60;
    const bool hasBegun = rival.CountedUntil > 0 && rival.CountedUntil <= today;  // else the clock was set back
    if (!hasBegun) {
        rival.Counted.clear();
        rival.CountedUntil = _firstDay - Chance(rival.Character.Seed + 1).Below(mostDaysOfPractice);
    }
    for (; rival.CountedUntil < today; ++rival.CountedUntil)
        for (const auto& [time, played] : Play(rival, rival.CountedUntil))
            for (const auto& type : {std::string(Overall), played.type}) AddGames(rival.Counted[type], played);
}

}  // namespace Tavrinomek::Common
