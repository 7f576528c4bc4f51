// A cloud in which a number of players compete in every tournament, in a league and on the leaderboard.
#pragma once

#include <numeric>

#include "base/Clock.h"
#include "cloud/ClientData.h"
#include "core/Collections.h"
#include "core/time/Dates.h"
#include "game/records/Tournament.h"
#include "repositories/PlayersRepository.h"
#include "storage/mappers/CloudWords.h"
#include "tests/repositories/FakeCloud.h"

namespace Tavrinomek::Common {

// The player of this device stands in the middle of all rankings; `Count` may change.
struct RankedPlayers {
    int Count = 20;
    int Own = 12;

    // From now on the game asks this cloud, and knows its own player.
    void Join(const std::shared_ptr<FakeCloud>& cloud) const {
        FakeCloud::PutInto(DominoesCloudServices::Instance(), cloud);
        ClientData::SetPlayerId("me");
        AnswerBy(*cloud);
        std::make_shared<PlayersRepository>()->GetPlayerProfile(LoadingMode::Remote, "me").Forget();
    }

    void AnswerBy(FakeCloud& cloud) const {
        const auto answer = [&](const char* request, const auto& result) {
            cloud.Answers[request] = R"({"result": )" + ToJson(result) + "}";
        };
        answer("GetPlayer",
               PlayerData{
                   .userId = "u", .playerId = "me", .userCountry = "DE", .displayName = "Johanna", .avatar = "Fox"});
        answer("GetLeaderboards", Tournaments());
        answer("GetTournament", GroupedLeaderboardResultData{MapTo(Places(), [&](int place) {
                   const auto player = Player(place);
                   return GroupedLeaderboardPlayerData{.displayName = player.displayName,
                                                       .userId = player.id,
                                                       .playerId = player.id,
                                                       .avatarUrl = player.avatarUrl,
                                                       .location = player.location,
                                                       .score = Score(place),
                                                       .position = place};
               })});
        answer("GetLeaderboard", LeaderboardData{BestPlayersData{.first = MapTo(Places(), [&](int place) {
                                                                     return LeaderboardPlayerData{
                                                                         place, Score(place) * 100, "u", Player(place)};
                                                                 })}});
        const LeagueDetailsData league{.scheduledStopAt = InHours(62), .awards = Awards(), .name = "L", .index = 6};
        answer("GetScore", LeagueScoreData{.userId = "u",
                                           .leagueId = "6",
                                           .groupId = "g",
                                           .state = "involved.",
                                           .player = Player(Own),
                                           .league = league});
        answer("GetLeague",
               LeagueResultData{
                   .leagueId = "6", .groupId = "g", .league = league, .result = MapTo(Places(), [&](int place) {
                                                                          return LeaguePlayerResultData{
                                                                              place, Score(place), "u", Player(place),
                                                                              place * 3 <= Count       ? "up"
                                                                              : place * 3 <= Count * 2 ? "safe"
                                                                                                       : "down"};
                                                                      })});
    }

private:
    std::vector<int> Places() const {
        std::vector<int> places(Count);
        std::iota(places.begin(), places.end(), 1);
        return places;
    }
    PlayerPreviewData Player(int place) const {
        static const std::vector<std::string> avatars{"Owl", "Panda", "Unicorn", "Lion", "Bear", "Robot"};
        static const std::vector<std::string> countries{"SE", "JP", "FR", "IT", "CA", "KR", "DE"};
        if (place == Own) return {"me", "DE", "Johanna", "Fox"};
        return {fmt::format("p{}", place), countries[place % 7], fmt::format("Player {}", place), avatars[place % 6]};
    }
    int Score(int place) const { return (Count - place) * 110 + 15; }
    static int64_t InHours(int hours) {
        return ToUnixTimestamp(Clock::Instance().UtcNow() + TimeSpan::FromSeconds(hours * 3600));
    }
    static std::vector<AwardData> Awards() {
        const auto chips = [](int amount) {
            return ContentObjectData{.contentType = "currency", .amount = amount, .currencyId = "chips"};
        };
        return {{"1", {chips(5000), {.contentType = "currency", .amount = 3, .currencyId = "tickets"}}},
                {"2,10", {chips(1000)}},
                {"11,15", {chips(500)}}};
    }
    std::vector<GroupedLeaderboardData> Tournaments() const {
        std::vector<GroupedLeaderboardData> tournaments;
        for (const auto& word : CloudWords<TournamentClass>)
            tournaments.push_back({.id = std::string(word.Text),
                                   .name = std::string(word.Text),
                                   .tourneyClass = std::string(word.Text),
                                   .playerParticipating = true,
                                   .awards = Awards(),
                                   .finishedAt = InHours(word.Value == TournamentClass::Daily ? 5 : 52),
                                   .position = Own,
                                   .score = Score(Own)});
        return tournaments;
    }
};

}  // namespace Tavrinomek::Common
