#include "server/cloud/Rivals.h"

#include <algorithm>
#include <cmath>

#include "core/Collections.h"
#include "platform/scene/Resources.h"
#include "server/Limits.h"
#include "server/cloud/Chance.h"
#include "server/cloud/CloudCatalog.h"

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

void Check(const RivalsLibrary& library, const std::vector<BotsLibraryEntry>& people, const CloudCatalog& catalog) {
    const std::string file = "assets/libraries/Rivals.json";
    if (library.GamesADay.size() < people.size())
        throw ResourceError(file + " lacks in GamesADay how much " + people[library.GamesADay.size()].Name + " plays");
    for (const auto& [badge, wins] : library.WinsForBadge)
        if (!catalog.FindItem(badge))
            throw ResourceError(file + " gives \"" + badge + "\", and there is no such badge");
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

std::vector<UserRow> Rivals::Choose(const Group& group, size_t count) {
    if (group.Time.Start < _wholeGamesSince) return ChooseAnybody(group.Name, count);
    constexpr size_t mostCompanies = 500;
    if (_companies.size() >= mostCompanies) _companies.clear();
    auto& company = _companies[{group.MostPointsADay, group.Type, group.Time.Start, group.Time.End}];
    if (company.empty()) company = ChooseBest(group, count);
    return company;
}

std::vector<UserRow> Rivals::ChooseBest(const Group& group, size_t count) {
    const int64_t start = std::max(group.Time.Start, _firstDay * SecondsOfDay);
    const double days = double(std::max<int64_t>(group.Time.End - start, 0)) / SecondsOfDay;
    const double partOfGames = group.Type == Overall ? 1 : 1.0 / 3;
    const double most = group.MostPointsADay * partOfGames * days;
    std::vector<std::pair<double, const Rival*>> byDistance;  // those above come last
    for (const Rival& rival : _rivals) {
        const double score = ScoreOf(rival.Player.UserId, group.Type, start, group.Time.End);
        byDistance.emplace_back(score <= most ? most - score : score, &rival);
    }
    std::ranges::sort(byDistance);
    byDistance.resize(std::min(count, byDistance.size()));
    return MapTo(byDistance, [](const auto& near) { return near.second->Player; });
}

// As it was when their games were shorter.
std::vector<UserRow> Rivals::ChooseAnybody(const std::string& group, size_t count) const {
    Chance chance(SeedOf(group));
    auto left = Everybody();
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

std::map<std::string, int32_t> Rivals::BadgesOf(const std::string& userId, int64_t now) {
    const int32_t won = StatisticsOf(userId, Overall, now).gamesWon;
    std::map<std::string, int32_t> badges;
    for (const auto& [badge, wins] : _library.WinsForBadge)
        if (won >= wins) badges[badge] = won / wins;
    return badges;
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
