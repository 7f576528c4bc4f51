#include "server/cloud/RivalGames.h"

#include <cmath>
#include <numeric>
#include <span>

#include "server/Limits.h"
#include "server/cloud/Chance.h"
#include "storage/stores/RuntimeConfig.h"

namespace Tavrinomek::Common {

namespace {

struct TypicalGame {
    int32_t WinnersPoints, LosersPoints, WinnersRounds, LosersRounds, Moves;
};

// Twenty real games of each variant, chosen from 1,500 so that their averages and their spread are those of all.
constexpr TypicalGame AllFivesGames[] = {
    {285, 70, 4, 1, 149},  {295, 105, 7, 0, 115}, {255, 130, 6, 0, 149}, {265, 155, 3, 3, 113}, {295, 160, 5, 3, 177},
    {290, 170, 6, 3, 199}, {250, 175, 3, 2, 155}, {265, 180, 4, 3, 127}, {275, 185, 4, 4, 115}, {280, 185, 5, 1, 148},
    {250, 190, 4, 3, 135}, {270, 200, 3, 3, 143}, {270, 215, 2, 5, 146}, {255, 220, 6, 2, 129}, {280, 225, 5, 4, 166},
    {270, 225, 6, 3, 153}, {260, 225, 5, 3, 150}, {300, 235, 6, 1, 121}, {280, 240, 5, 3, 201}, {260, 240, 5, 4, 181}};
constexpr TypicalGame DrawGames[] = {
    {222, 22, 9, 3, 386},    {220, 39, 8, 2, 290},    {217, 49, 8, 6, 439},   {235, 75, 5, 5, 293},
    {208, 86, 10, 6, 468},   {230, 93, 12, 7, 556},   {201, 94, 13, 5, 531},  {220, 110, 13, 4, 511},
    {249, 117, 11, 5, 417},  {217, 133, 8, 8, 465},   {205, 135, 10, 9, 531}, {209, 135, 6, 5, 380},
    {201, 147, 10, 9, 583},  {213, 151, 14, 10, 681}, {202, 151, 12, 9, 606}, {208, 159, 7, 7, 411},
    {200, 182, 10, 13, 701}, {243, 183, 12, 11, 634}, {203, 188, 11, 6, 509}, {211, 196, 11, 13, 736}};
constexpr TypicalGame BlockGames[] = {
    {155, 27, 12, 3, 161},   {163, 38, 9, 2, 103},    {175, 57, 9, 6, 152},    {152, 65, 11, 6, 170},
    {160, 81, 11, 8, 196},   {155, 84, 10, 7, 163},   {153, 88, 7, 7, 122},    {152, 89, 15, 6, 225},
    {158, 95, 8, 6, 126},    {162, 102, 9, 9, 172},   {154, 103, 10, 12, 235}, {170, 113, 11, 8, 183},
    {152, 122, 12, 9, 223},  {150, 126, 13, 11, 266}, {158, 127, 13, 11, 252}, {160, 127, 12, 10, 223},
    {175, 135, 12, 13, 260}, {158, 137, 15, 7, 214},  {150, 143, 12, 10, 218}, {165, 149, 11, 9, 195}};

struct VariantGames {
    const char* Type;
    std::span<const TypicalGame> Games;
};
constexpr VariantGames Variants[] = {{"all_fives", AllFivesGames}, {"draw", DrawGames}, {"block", BlockGames}};

constexpr int32_t SecondsOfMove = 2;
constexpr int64_t SecondsOfPause = 300;  // at least, between two games
constexpr int64_t SecondsOfHour = 3600;

struct Clock {
    std::string_view Country;
    int HoursFromUtc;
};
constexpr Clock Clocks[] = {{"US", -6}, {"CA", -5}, {"MX", -6}, {"CO", -5}, {"AR", -3}, {"BR", -3},
                            {"GB", 0},  {"IE", 0},  {"PT", 0},  {"ZA", 2},  {"TR", 3},  {"RU", 3},
                            {"KZ", 5},  {"IN", 5},  {"JP", 9},  {"AU", 10}};
constexpr int HoursFromUtcElsewhere = 1;

int HoursFromUtc(const std::string& country) {
    const auto* clock = std::ranges::find(Clocks, country, &Clock::Country);
    return clock == std::end(Clocks) ? HoursFromUtcElsewhere : clock->HoursFromUtc;
}

GameStatisticsData Finish(const char* type, bool isWon, int32_t score, int32_t roundsWon, int32_t roundsLost,
                          int32_t seconds) {
    return {.type = type,
            .gamesPlayed = 1,
            .gamesWon = isWon,
            .gamesLost = !isWon,
            .roundsPlayed = roundsWon + roundsLost,
            .roundsWon = roundsWon,
            .roundsLost = roundsLost,
            .totalScore = score,
            .maxScore = score,
            .timeInGame = seconds};
}

GameStatisticsData PlayGame(Chance& chance, int winsInHundred) {
    static const auto wheel = RuntimeConfigValues().RouletteCoefficientsValue();
    const auto& [type, games] = Variants[chance.Below(std::size(Variants))];
    const TypicalGame& game = games[size_t(chance.Below(int(games.size())))];
    const int32_t seconds = game.Moves * SecondsOfMove;
    const bool isWon = chance.Below(100) < winsInHundred;
    if (!isWon) return Finish(type, isWon, game.LosersPoints, game.LosersRounds, game.WinnersRounds, seconds);
    const auto score = int32_t(std::lround(chance.OneOf(wheel) * float(game.WinnersPoints)));
    return Finish(type, isWon, score, game.WinnersRounds, game.LosersRounds, seconds);
}

}  // namespace

std::vector<RivalGame> PlayDay(const RivalCharacter& rival, const RivalHabits& habits, int64_t day) {
    const int winsInHundred = 40 + Chance(rival.Seed).Below(21);
    Chance chance(rival.Seed ^ SeedOf(std::to_string(day)));
    const double gamesOfDay = rival.GamesADay * chance.OneOf(habits.Moods) / 100;
    const double allHours = std::accumulate(habits.Hours.begin(), habits.Hours.end(), 0);
    const int64_t midnight = (day + 1) * SecondsOfDay;

    std::vector<RivalGame> games;
    for (int64_t time = day * SecondsOfDay; time < midnight; time += SecondsOfPause) {
        const auto hour = size_t(time / SecondsOfHour + 24 + HoursFromUtc(rival.Country)) % habits.Hours.size();
        const double gamesOfHour = gamesOfDay * habits.Hours[hour] / allHours;
        constexpr int million = 1'000'000;
        const bool isPlaying = chance.Below(million) < gamesOfHour * SecondsOfPause / SecondsOfHour * million;
        if (!isPlaying) continue;
        const auto played = PlayGame(chance, winsInHundred);
        time += played.timeInGame;
        if (time < midnight) games.push_back({time, played});
    }
    return games;
}

std::vector<RivalGame> PlayEarlierDay(const RivalCharacter& rival, int64_t day) {
    Chance habits(rival.Seed);
    const int mostGames = 2 + habits.Below(8);
    const int winsInHundred = 35 + habits.Below(30);
    Chance chance(rival.Seed ^ SeedOf(std::to_string(day)));
    std::vector<RivalGame> games;
    for (int left = chance.Below(mostGames + 1); left > 0; --left) {
        const int64_t time = day * SecondsOfDay + chance.Below(SecondsOfDay);
        const char* type = Variants[chance.Below(std::size(Variants))].Type;
        const int rounds = 1 + chance.Below(4);
        const bool isWon = chance.Below(100) < winsInHundred;
        const int roundsWon = (isWon ? (rounds + 1) / 2 : 0) + chance.Below(rounds / 2 + 1);
        const int score = isWon ? 100 + 5 * chance.Below(10) : 5 * chance.Below(19);
        const int seconds = rounds * (60 + chance.Below(90));
        games.push_back({time, Finish(type, isWon, score, roundsWon, rounds - roundsWon, seconds)});
    }
    return games;
}

}  // namespace Tavrinomek::Common
