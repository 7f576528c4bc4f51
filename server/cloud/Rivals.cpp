#include "server/cloud/Rivals.h"

#include <algorithm>

#include "core/Collections.h"

namespace Tavrinomek::Common {

namespace {

constexpr int64_t Day = 86400;
constexpr const char* Games[] = {"all_fives", "draw", "block"};

// Chance that is the same each time it begins with the same number.
class Chance {
public:
    explicit Chance(uint64_t seed) : _state(seed) {}

    int Below(int limit) { return int(Next() % uint64_t(limit)); }

private:
    uint64_t Next() {
        _state += 0x9E3779B97F4A7C15;
        uint64_t mixed = _state;
        mixed = (mixed ^ (mixed >> 30)) * 0xBF58476D1CE4E5B9;
        mixed = (mixed ^ (mixed >> 27)) * 0x94D049BB133111EB;
        return mixed ^ (mixed >> 31);
    }

    uint64_t _state;
};

uint64_t SeedOf(const std::string& text) {
    uint64_t seed = 0xCBF29CE484222325;
    for (const unsigned char letter : text) seed = (seed ^ letter) * 0x100000001B3;
    return seed;
}

GameStatisticsData PlayGame(Chance& chance, int winsInHundred) {
    const int rounds = 1 + chance.Below(4);
    const bool isWon = chance.Below(100) < winsInHundred;
    const int roundsWon = (isWon ? (rounds + 1) / 2 : 0) + chance.Below(rounds / 2 + 1);
    const int score = isWon ? 100 + 5 * chance.Below(10) : 5 * chance.Below(19);
    return {.gamesPlayed = 1,
            .gamesWon = isWon,
            .gamesLost = !isWon,
            .roundsPlayed = rounds,
            .roundsWon = roundsWon,
            .roundsLost = rounds - roundsWon,
            .totalScore = score,
            .maxScore = score,
            .timeInGame = rounds * (60 + chance.Below(90))};
}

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

Rivals::Rivals(const std::vector<BotsLibraryEntry>& people, int64_t opening) : _opening(opening - opening % Day) {
    for (const auto& person : people) {
        const UserRow player{.UserId = person.FirebaseUserId,
                             .PlayerId = person.FirebasePlayerId,
                             .Name = person.Name,
                             .Avatar = person.Avatar,
                             .Country = person.Country,
                             .CreatedAt = person.RegistrationDate,
                             .UpdatedAt = person.RegistrationDate};
        _rivals.push_back({player, SeedOf(player.UserId), {}, {}});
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

std::vector<UserRow> Rivals::Choose(const std::string& group, size_t count) const {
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

GameStatisticsData Rivals::Play(const std::string& userId, const std::string& type, int64_t from, int64_t to) const {
    GameStatisticsData sum{.type = type};
    const uint64_t seed = SeedOf(userId);
    Chance habits(seed);
    const int mostGamesADay = 2 + habits.Below(8);
    const int winsInHundred = 35 + habits.Below(30);
    for (int64_t day = from / Day; day * Day < to; ++day) {
        Chance chance(seed ^ SeedOf(std::to_string(day)));
        for (int left = chance.Below(mostGamesADay + 1); left > 0; --left) {
            const int64_t time = day * Day + chance.Below(Day);
            const std::string game = Games[chance.Below(std::size(Games))];
            const auto played = PlayGame(chance, winsInHundred);
            const bool counts = time >= from && time < to && (type == "overall" || type == game);
            if (counts) AddGames(sum, played);
        }
    }
    return sum;
}

int32_t Rivals::ScoreOf(const std::string& userId, const std::string& type, int64_t from, int64_t to) const {
    return Play(userId, type, std::max(from, _opening), to).totalScore;
}

GameStatisticsData Rivals::StatisticsOf(const std::string& userId, const std::string& type, int64_t now) {
    constexpr int MostDaysOfPractice = 60;
    Rival& rival = Find(userId);
    auto& counted = rival.Counted[type];
    auto& until = rival.CountedUntil[type];
    const int64_t midnight = now - now % Day;
    const bool isClockSetBack = until > midnight;
    if (isClockSetBack) counted = {.type = type};
    if (until == 0 || isClockSetBack) until = _opening - Chance(rival.Seed + 1).Below(MostDaysOfPractice) * Day;
    if (until < midnight) {
        AddGames(counted, Play(userId, type, until, midnight));
        until = midnight;
    }
    GameStatisticsData sum = Play(userId, type, until, now);
    AddGames(sum, counted);
    return sum;
}

}  // namespace Tavrinomek::Common
