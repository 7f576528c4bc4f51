#include <fstream>

#include <gmock/gmock.h>

#include "base/Log.h"
#include "cloud/CloudForms.h"
#include "cloud/CloudProtocol.h"
#include "cloud/CloudResponses.h"
#include "core/Collections.h"
#include "core/Libraries.h"
#include "game/bots/BotsLibrary.h"
#include "platform/device/DataFolder.h"
#include "platform/scene/Resources.h"
#include "server/Limits.h"
#include "server/cloud/CloudCatalog.h"
#include "server/cloud/CloudDatabase.h"
#include "server/cloud/CloudFunctions.h"
#include "server/rooms/LoginKeys.h"
#include "tests/game/rules/RandomGame.h"

namespace Tavrinomek::Common {
namespace {

using testing::Pair;

constexpr int64_t Hour = 3600;
constexpr int64_t Day = 24 * Hour;

// Asks the functions without a server between, at a time of the test's choice.
struct CloudLimits : testing::Test {
    CloudLimits() { Restart(); }

    void Restart() {
        router = HttpRouter();
        AddCloudFunctions(router, {.Folder = folder, .Now = [this] { return now; }});
    }

    HttpRouter::Response Send(const std::string& path, const std::string& body) {
        return router.Answer({"POST", path, {{"gametoken", token}}, body});
    }
    template <class Form = FirebaseRequestForm>
    HttpRouter::Response Ask(const std::string& path, const Form& form = {}) {
        return Send(path, "{\"data\":" + ToJson(form) + "}");
    }
    template <class Result, class Form = FirebaseRequestForm>
    Result Get(const std::string& path, const Form& form = {}) {
        return FromJson<FirebaseFunctionResult<Result>>(Ask(path, form).Body).result.value();
    }

    AuthorizationResponse SignIn(const std::string& device) {
        const auto player =
            FromJson<AuthorizationResponse>(Send(CloudPaths::CreateUser, R"({"deviceId":")" + device + "\"}").Body);
        token = player.gameToken;
        return player;
    }
    int64_t Chips() { return Get<WalletData>(CloudPaths::GetWallet).wallet->at(0).amount; }
    unsigned Play(const std::string& game, const std::string& prize) {
        return Ask(CloudPaths::PlayMiniGame, PlayMiniGameForm{{}, game, prize}).Status;
    }
    unsigned Report(const SendGameResultForm& game) { return Send(CloudPaths::SendGameResult, ToJson(game)).Status; }

    const std::filesystem::path folder = DataFolder::Path() / "cloud";
    int64_t now = 1'735'776'000 + Hour;  // 2 January 2025 at 1:00, when a season has just begun
    HttpRouter router;
    std::string token;
};

TEST_F(CloudLimits, OnlyWhatAGameCanEndWithCounts) {
    const SendGameResultForm game{
        .gameType = "draw", .rounds = 3, .roundsWins = 2, .gameDuration = 90, .isWin = true, .gameScore = 250};
    const auto with = [&](auto field, auto value) {
        auto changed = game;
        changed.*field = value;
        return changed;
    };
    using Form = SendGameResultForm;
    const std::tuple<const char*, Form, unsigned> cases[] = {
        {"a game", game, 200},
        {"one that lay open overnight", with(&Form::gameDuration, 25 * int32_t(Hour)), 200},
        {"one that was given up", {.gameType = "draw"}, 200},
        {"none that there is", with(&Form::gameType, "chess"), 400},
        {"won without a round", {.gameType = "draw", .gameDuration = 90, .isWin = true}, 400},
        {"points without a round", {.gameType = "draw", .gameDuration = 90, .gameScore = 5}, 400},
        {"won without a won round", with(&Form::roundsWins, 0), 400},
        {"more won than played", with(&Form::roundsWins, 4), 400},
        {"less than nothing won", with(&Form::roundsWins, -1), 400},
        {"over at once", with(&Form::gameDuration, 0), 400},
        {"too many points", with(&Form::gameScore, 100'000), 400},
        {"too many points for its rounds", {{}, "draw", 1, 1, 90, true, 1'000}, 400},
        {"less than no points", with(&Form::gameScore, -5), 400},
        {"too many tournaments", with(&Form::tournamentsClassParticipation, std::vector<std::string>(1'001, "daily")),
         400},
        {"a match with an endless id",
         {.gameType = "draw", .matchId = std::string(900, 'x'), .isConfirmed = true},
         400},
    };
    SignIn("ann");
    now += 2 * Day;
    for (const auto& [what, form, status] : cases) EXPECT_EQ(Report(form), status) << what;
    const auto all = Get<UserStatsData>(CloudPaths::GetStats).stats->at(0);
    EXPECT_EQ(all.gamesPlayed, 3);
    EXPECT_EQ(all.timeInGame, 90 + Day);
}

TEST_F(CloudLimits, EveryGameThatIsReallyPlayedCounts) {
    Random::Instance().Seed(GTEST_FLAG_GET(random_seed));
    SignIn("ann");
    constexpr std::pair<GameId, const char*> variants[] = {
        {GameId::AllFives, "all_fives"}, {GameId::Draw, "draw"}, {GameId::Block, "block"}};
    for (int count = 0; count < 150; ++count) {
        const auto& [variant, type] = variants[count % 3];
        RandomGame game;
        game.Start(variant, count % 2 ? 50 : 250);
        while (game.PlayOn()) continue;
        const auto rounds = game.Model.TakeDataSnapshot().RoundResults;
        for (const auto& player : rounds.back().PlayerTotalScore) {
            const bool isWon = rounds.back().WinnerId == player.OwnerId;
            const SendGameResultForm result{
                .gameType = type,
                .rounds = int32_t(rounds.size()),
                .roundsWins = int32_t(std::ranges::count(rounds, player.OwnerId, &RoundResult::WinnerId)),
                .gameDuration = 1,  // since it was gone on with
                .isWin = isWon,
                .gameScore = rounds.back().GetPlayerScore(player.OwnerId) * (isWon ? 3 : 1)};
            now += 120;
            ASSERT_EQ(Report(result), 200u) << ToJson(result);
        }
    }
}

TEST_F(CloudLimits, NamesCanBeSeen) {
    SignIn("ann");
    const std::tuple<const char*, unsigned, const char*> cases[] = {
        {"Zoë", 200, "Zoë"},
        {"  Ann\n\tBob ", 200, "Ann Bob"},
        {"   ", 400, "Ann Bob"},
        {"\u200B\u2060\u3164\u2800", 400, "Ann Bob"},
        {"\u202Egnat\u202C", 200, "gnat"},
        {"👩‍🚀 می‌روم", 200, "👩‍🚀 می‌روم"},
    };
    for (const auto& [given, status, kept] : cases) {
        EXPECT_EQ(Send(CloudPaths::UpdateUser, ToJson(UpdateUserForm{.gameClient = {.displayName = given}})).Status,
                  status)
            << given;
        EXPECT_EQ(Get<PlayerData>(CloudPaths::GetPlayer).displayName, kept);
    }
}

TEST_F(CloudLimits, NobodyWinsMoreInAnHourThanLuckCouldGive) {
    SignIn("ann");
    EXPECT_EQ(Play("adCoins", "ad-500"), 200u);
    EXPECT_EQ(Play("adCoins", "ad-500"), 400u) << "a moment later";
    for (const unsigned status : {200, 200, 400}) EXPECT_EQ(Play("adCoins", "ad-ticket"), status) << "only for testers";
    for (const int64_t end = now + 12 * Hour; now < end; now += 60) Play("adCoins", "ad-500");
    EXPECT_EQ(Chips(), 1000 + 2 * 500) << "one card in six hours";
}

TEST_F(CloudLimits, WhoeverPlaysDominoesWaitsLess) {
    SignIn("ann");
    bool isSooner = false;
    const auto minutesLeft = [&](const char* name) {
        const auto game = Get<std::vector<MiniGameData>>(CloudPaths::GetMiniGames, GetMiniGamesForm{{}, name}).at(0);
        isSooner = game.isSoonerAfterGame;
        return (game.availableAt - now) / 60;
    };
    const SendGameResultForm finished{{}, "draw", 3, 2, 90, true, 250};
    const SendGameResultForm givenUp{.gameType = "draw"};
    for (int card = 0; card < 3; ++card) {
        EXPECT_EQ(Play("adCoins", "ad-500"), 200u);
        EXPECT_EQ(minutesLeft("adCoins"), 360);
        now += 600;
        Report(givenUp);
        EXPECT_EQ(minutesLeft("adCoins"), 350);
        EXPECT_TRUE(isSooner);
        for (int games = 0; games < 2; ++games) Report(finished);
        EXPECT_EQ(minutesLeft("adCoins"), 20);
        EXPECT_FALSE(isSooner);
        EXPECT_EQ(Play("adCoins", "ad-500"), 400u);
        now += 1200;
    }
    EXPECT_EQ(Play("freeChips", "free-100"), 200u);
    now += 5 * Hour;
    EXPECT_EQ(minutesLeft("freeChips"), 60);
    EXPECT_TRUE(isSooner) << "also in the last hour";
    Report(finished);
    EXPECT_EQ(Play("freeChips", "free-100"), 200u) << "an hour has long passed";
}

TEST_F(CloudLimits, TheStandingsOfAYearAreKept) {
    const std::string userId = SignIn("ann").userId;
    router = HttpRouter();
    const int32_t today = int32_t(now / Day);
    std::vector<StandingRow> standings;
    for (int32_t day = today - PlayerLimits::Standings; day <= today; ++day)
        standings.push_back({userId, "daily", day, 1, 0, day * Day, (day + 1) * Day, day < today});
    CloudDatabase(folder, now).Standings.Insert(standings);
    Restart();
    now += Day;
    Chips();
    router = HttpRouter();
    const auto left = CloudDatabase(folder, now).Standings.Select();
    EXPECT_EQ(left.size(), size_t(PlayerLimits::Standings));
    EXPECT_EQ(std::ranges::max(left, {}, &StandingRow::Period).Period, today);
}

TEST_F(CloudLimits, EarlierBookingsAreSummedUpByTheirReason) {
    const std::string userId = SignIn("ann").userId;
    for (int day = 0; day < 100; ++day, now += Day) EXPECT_EQ(Play("freeChips", "free-100"), 200u);
    router = HttpRouter();
    std::map<std::string, std::pair<int, int64_t>> booked;
    for (const auto& booking : CloudDatabase(folder, now).Bookings.SelectOf(userId)) {
        auto& [count, sum] = booked[booking.CurrencyId + " " + booking.Reason];
        ++count;
        sum += booking.Amount;
    }
    EXPECT_THAT(booked,
                testing::ElementsAre(Pair("chips free-100", Pair(32, 10'000)), Pair("chips welcome", Pair(1, 1'000)),
                                     Pair("tickets welcome", Pair(1, 3))));
}

TEST_F(CloudLimits, WhatIsSpentInTheGameWithinAnHourIsOneBooking) {
    const std::string userId = SignIn("ann").userId;
    for (int minute = 0; minute < 150; ++minute, now += 60) Ask(CloudPaths::SpendMoney, SpendMoneyForm{{}, "chips", 2});
    EXPECT_EQ(Chips(), 1000 - 300);
    router = HttpRouter();
    std::vector<int64_t> booked;
    for (const auto& booking : CloudDatabase(folder, now).Bookings.SelectOf(userId))
        if (booking.CurrencyId == "chips") booked.push_back(booking.Amount);
    EXPECT_THAT(booked, testing::UnorderedElementsAre(1000, -120, -120, -60));
}

// Whoever cheats gets no further than the best, and has to be there for as long.
TEST_F(CloudLimits, NobodyPlaysFasterThanTimePasses) {
    SignIn("ann");
    const SendGameResultForm game{{}, "draw", 5, 5, int32_t(Hour), true, 1'500};
    std::map<unsigned, int> answers;
    for (int count = 0; count < 100; ++count) ++answers[Report(game)];
    now += Hour;
    for (int count = 0; count < 100; ++count) ++answers[Report(game)];
    EXPECT_EQ(answers.size(), 2u);
    EXPECT_EQ(answers[429], 200 - answers[200]) << "so that they come again later";
    const auto all = Get<UserStatsData>(CloudPaths::GetStats).stats->at(0);
    EXPECT_LE(all.totalScore, 2 * PlayerLimits::Points.Amount);
    EXPECT_EQ(all.timeInGame, Hour);
}

TEST_F(CloudLimits, OneWhoAsksTooMuchIsPutOffAndNobodyElse) {
    SignIn("ann");
    const std::string anns = token;
    SignIn("bob");
    unsigned status = 200;
    int count = 0;  // and the sign-in
    for (; status == 200 && count < 10'000; ++count) status = Ask(CloudPaths::GetWallet).Status;
    EXPECT_EQ(std::pair(status, count), std::pair(429u, int(PlayerLimits::Calls.Amount)));
    const std::string bobs = std::exchange(token, anns);
    EXPECT_EQ(Chips(), 1000);
    now += 1;
    token = bobs;
    EXPECT_EQ(Chips(), 1000);
}

// Signs in many players from one address.
struct CrowdedCloud : CloudLimits {
    std::string Join(const std::string& device, const char* address = "school") {
        const auto answer = router.Answer({.Method = "POST",
                                           .Target = CloudPaths::CreateUser,
                                           .Body = R"({"deviceId":")" + device + R"(","import":{"chips":5000}})",
                                           .Address = address});
        const auto player = FromJson<AuthorizationResponse>(answer.Body);
        token = player.gameToken;
        return player.userId;
    }
    unsigned Rename(const std::string& name) {
        return Send(CloudPaths::UpdateUser, ToJson(UpdateUserForm{.gameClient = {.displayName = name}})).Status;
    }
};

TEST_F(CrowdedCloud, OnlyAnAccountThatNobodyHasUsedGivesWay) {
    const std::pair<const char*, std::function<unsigned()>> uses[] = {
        {"a name", [&] { return Rename("Ann"); }},
        {"a card", [&] { return Play("adCoins", "ad-500"); }},
        {"a style",
         [&] { return Ask(CloudPaths::BuyShopItem, BuyShopItemForm{{}, "shop-dominoes-Wood", "chips"}).Status; }},
        {"a payment", [&] { return Ask(CloudPaths::SpendMoney, SpendMoneyForm{{}, "chips", 1}).Status; }},
        {"a place",
         [&] { return Ask(CloudPaths::JoinTournaments, RegisterGroupedLeaderboardUserForm{{}, {"daily"}}).Status; }},
        {"a game", [&] { return Report({.gameType = "draw"}); }},
    };
    std::map<std::string, std::string> players;
    for (const auto& [use, act] : uses) {
        players[use] = Join(use);
        EXPECT_EQ(act(), 200u) << use;
    }
    const std::string visitor = Join("a look");
    for (const char* path :
         {CloudPaths::GetWallet, CloudPaths::GetStats, CloudPaths::GetMessages, CloudPaths::GetMiniGames,
          CloudPaths::GetLeaderboard, CloudPaths::GetLeagueScore, CloudPaths::GetTournaments})
        EXPECT_EQ(Ask(path).Status, 200u);
    const std::string neighbour = Join("a neighbour", "home");
    for (int device = 0; device < AddressLimits::UnusedAccounts; ++device) ASSERT_NE(Join(std::to_string(device)), "");

    for (const auto& [use, player] : players) EXPECT_EQ(Join(use), player) << use;
    EXPECT_EQ(Join("a neighbour", "home"), neighbour);
    EXPECT_NE(Join("a look"), visitor);
}

TEST_F(CrowdedCloud, OnlySoManyOfAnAddressAreUsedForTheFirstTimeInADay) {
    router = HttpRouter();
    AddCloudFunctions(router, {.Folder = folder, .Now = [this] { return now; }, .UsedAccounts = {2, Day}});
    const auto buy = [&](const char* device, const char* address = "school") {
        Join(device, address);
        return Ask(CloudPaths::BuyShopItem, BuyShopItemForm{{}, "shop-dominoes-Wood", "chips"}).Status;
    };
    const int64_t price = CloudCatalog("en").FindShopItem("shop-dominoes-Wood")->price[0].amount;
    for (const char* device : {"ann", "bob", "bob"}) EXPECT_EQ(buy(device), 200u);
    EXPECT_EQ(buy("cleo"), 429u) << "so that it is asked for again";
    EXPECT_EQ(Chips(), 5000) << "nothing is paid";
    EXPECT_EQ(buy("cleo at home", "home"), 200u);
    now += Day / 2;
    EXPECT_EQ(buy("cleo"), 200u);
    EXPECT_EQ(Chips(), 5000 - price);
}

// A lost answer is asked for before much else, though perhaps only when the player comes back.
TEST_F(CloudLimits, OnlyTheLatestRequestsThatBookSomethingAreRemembered) {
    SignIn("ann");
    const auto ask = [&](const char* path, const std::string& id) {
        now += 1;
        const std::string body = R"({"data":{"currencyId":"chips","amount":1}})";
        router.Answer({"POST", path, {{"gametoken", token}, {"requestid", id}}, body});
    };
    for (int count = 0; count < PlayerLimits::Requests + 100; ++count) {
        ask(CloudPaths::GetWallet, "question " + std::to_string(count));
        ask(CloudPaths::SpendMoney, "purchase " + std::to_string(count));
        ask(CloudPaths::SpendMoney, "purchase " + std::to_string(count));
    }
    now += 60 * Day;
    ask(CloudPaths::SpendMoney, "purchase " + std::to_string(PlayerLimits::Requests + 99));
    EXPECT_EQ(Chips(), 1000 - PlayerLimits::Requests - 100);
    router = HttpRouter();
    EXPECT_EQ(CloudDatabase(folder, now).Requests.Select().size(), size_t(PlayerLimits::Requests));
}

TEST_F(CloudLimits, WhoeverJoinsARankingPushesOutTheLast) {
    SignIn("ann");
    now += 20 * Hour;
    const auto rank = [&] {
        const auto tournament = Get<std::vector<GroupedLeaderboardData>>(CloudPaths::GetTournaments).at(0);
        const GetGroupedLeaderboardResultForm form{{}, tournament.id, 100};
        return MapTo(*Get<GroupedLeaderboardResultData>(CloudPaths::GetTournamentResult, form).playerScores,
                     &GroupedLeaderboardPlayerData::userId);
    };
    auto expected = rank();
    const auto ann = Get<PlayerData>(CloudPaths::GetPlayer).userId;
    Ask(CloudPaths::JoinTournaments, RegisterGroupedLeaderboardUserForm{{}, {"daily"}});
    expected.back() = ann;
    EXPECT_EQ(rank(), expected);
}

// Before it was set it showed 1970, or for a moment the year 2100.
TEST_F(CloudLimits, AClockThatWasWrongHarmsNobody) {
    const auto mostPointsOfRivals = [&] {
        return Get<LeaderboardData>(CloudPaths::GetLeaderboard).top->first.at(0).score;
    };
    const int64_t right = now;
    for (const int64_t wrong : {int64_t(100), int64_t(4'102'444'800)}) {
        SCOPED_TRACE(wrong);
        now = wrong;
        SignIn("ann");
        EXPECT_EQ(Play("freeChips", "free-100"), 200u);

        now = right;
        EXPECT_EQ(Play("freeChips", "free-100"), 200u);
        EXPECT_EQ(Play("freeChips", "free-100"), 400u);
        EXPECT_GT(mostPointsOfRivals(), 1'000);
        EXPECT_LT(mostPointsOfRivals(), 1'000'000);

        // The season seems to be over, isn't, and then is.
        const SendGameResultForm game{{}, "draw", 3, 2, 90, true, 700, "", {"league_draw"}};
        for (int count = 0; count < 5; ++count) Report(game);
        now = right + 2 * Day;
        EXPECT_EQ(Get<PlayerData>(CloudPaths::GetPlayer).league->index, 1);
        now = right;
        for (int count = 0; count < 5; ++count) Report(game);
        now = right + 2 * Day;
        EXPECT_EQ(Get<PlayerData>(CloudPaths::GetPlayer).league->index, 1);

        // The next one seems to be missed, and then isn't.
        now = right + 6 * Day;
        EXPECT_EQ(Get<PlayerData>(CloudPaths::GetPlayer).league->index, 0);
        now = right + 2 * Day;
        for (int count = 0; count < 5; ++count) Report(game);
        now = right + 4 * Day;
        EXPECT_EQ(Get<PlayerData>(CloudPaths::GetPlayer).league->index, 1);
        Ask(CloudPaths::DeleteUser);
        now = right;
    }
}

// The file is of an earlier build, which knew no leagues.
TEST_F(CloudLimits, NeitherAnUpdateNorABrokenPageCostsAnybodyTheirAccount) {
    std::vector<std::string> players;
    for (int i = 0; i < 200; ++i) players.push_back(SignIn(std::to_string(i)).userId);
    for (const bool isBroken : {false, true}) {
        SCOPED_TRACE(isBroken);
        router = HttpRouter();
        int64_t page = 0;
        {
            CloudDatabase database(folder, now);
            database.Execute("ALTER TABLE USERS DROP COLUMN LEAGUE");
            database.Select("SELECT ROOTPAGE FROM SQLITE_MASTER WHERE NAME = 'sqlite_autoindex_USERS_1'", {},
                            [&](const SqlRow& row) { page = row.GetInteger(0); });
        }
        if (isBroken) {
            std::fstream file(folder / "Cloud.db", std::ios::in | std::ios::out | std::ios::binary);
            file.seekp((page - 1) * 4096);
            file << std::string(4096, 'x');
        }
        Restart();
        for (int i = 0; i < 200; ++i) EXPECT_EQ(SignIn(std::to_string(i)).userId, players[size_t(i)]);
        EXPECT_EQ(Get<PlayerData>(CloudPaths::GetPlayer).league->index, 0);
        EXPECT_EQ(Chips(), 1000);
    }
}

TEST_F(CloudLimits, AWalletOpensWithTheFirstPrize) {
    std::string catalog = Resources::Instance().Read(ResourceKind::Library, "CloudCatalog");
    const std::string prize = R"("id": "free-100", "currencyId": "chips")";
    catalog.replace(catalog.find(prize), prize.size(), R"("id": "free-100", "currencyId": "crystals")");
    Resources::Instance().Define(ResourceKind::Library, "CloudCatalog", catalog);
    Restart();
    SignIn("ann");
    EXPECT_EQ(Ask(CloudPaths::SpendMoney, SpendMoneyForm{{}, "crystals", 0}).Status, 400u);
    EXPECT_EQ(Play("freeChips", "free-100"), 200u);
    EXPECT_EQ(Ask(CloudPaths::SpendMoney, SpendMoneyForm{{}, "crystals", 100}).Status, 200u);
}

TEST_F(CloudLimits, ATournamentThatThisBuildDoesNotKnowLocksNobodyOut) {
    const LogCapture log;
    const auto userId = SignIn("ann").userId;
    router = HttpRouter();
    CloudDatabase(folder, now).Standings.Insert({.UserId = userId, .Competition = "weekly", .EndsAt = now});
    Restart();
    for (int i = 0; i < 2; ++i) EXPECT_EQ(Chips(), 1000);
    EXPECT_EQ(log.Count(LogLevel::Warning), 1);
}

// Only what stands on that page is lost, and the cloud goes on even where it is the first one, which names the tables.
TEST_F(CloudLimits, WhicheverPageIsBrokenMostIsSaved) {
    constexpr int players = 300;
    constexpr size_t pageSize = 4096;
    for (int i = 0; i < players; ++i) SignIn(std::to_string(i));
    router = HttpRouter();
    std::stringstream whole;
    whole << std::ifstream(folder / "Cloud.db", std::ios::binary).rdbuf();
    int tries = 0, mostSaved = 0;
    for (size_t start = 0; start < whole.str().size(); start += 9 * pageSize, ++tries) {
        std::string bytes = whole.str();
        std::fill_n(bytes.begin() + ptrdiff_t(start), pageSize, 'x');
        std::ofstream(folder / "Cloud.db", std::ios::binary) << bytes;
        Restart();
        EXPECT_EQ(router.Answer({"GET", CloudPaths::HealthCheck, {}, ""}).Status, 200u) << "page " << start / pageSize;
        router = HttpRouter();
        mostSaved += CloudDatabase(folder, now).Users.Select().size() > players * 9 / 10;
    }
    EXPECT_GE(mostSaved, tries - 2);
}

TEST_F(CloudLimits, OnlyTheOwnerReadsWhatIsKeptWhoeverMadeTheFolder) {
    using std::filesystem::perms;
    std::filesystem::create_directories(folder);
    std::filesystem::permissions(folder, perms(0755));
    std::ofstream(folder / "Cloud.db").flush();
    std::filesystem::permissions(folder / "Cloud.db", perms(0644));
    SignIn("ann");
    const LoginKeys keys(folder);
    int count = 0;
    for (const auto& file : std::filesystem::directory_iterator(folder)) {
        EXPECT_EQ(file.status().permissions(), perms(0600)) << file.path();
        ++count;
    }
    EXPECT_EQ(count, 6) << "two databases, each with two files beside it";
}

TEST_F(CloudLimits, OnlyWhoWritesWaitsForALockedDatabaseAndHoldsUpNobody) {
    SignIn("ann");
    CloudDatabase other(folder, now);
    other.Execute("BEGIN IMMEDIATE");
    EXPECT_EQ(Chips(), 1000);
    HttpRouter::Request request{"POST",
                                CloudPaths::JoinTournaments,
                                {{"gametoken", token}},
                                R"({"data":{"tournamentsClassParticipation":["daily"]}})"};
    EXPECT_TRUE(router.Answer(request).ComesLater);
    request.ReceivedAt -= std::chrono::seconds(1);
    const auto refused = router.Answer(request);
    EXPECT_EQ(std::pair(refused.Status, refused.ComesLater), std::pair(500u, false));
    other.Execute("ROLLBACK");
    EXPECT_EQ(router.Answer(request).Status, 200u);
}

TEST_F(CloudLimits, AFileOfTheGameThatLacksSomethingIsNamed) {
    const std::string newest = ReadLibrary<BotsLibrary>(BotsLibrary::LibResName).Bots.back().Name;
    const std::tuple<ResourceKind, const char*, const char*, const char*, std::string> cases[] = {
        {ResourceKind::Text, "fr", "\"Award_DailyFirst\"", "\"Award_DailyFrist\"",
         "assets/strings/fr.json lacks \"Award_DailyFirst\""},
        {ResourceKind::Library, "CloudCatalog", "\"id\": \"award-DailyFirst\"", "\"id\": \"award-DailyFrist\"",
         "assets/libraries/CloudCatalog.json lacks \"award-DailyFrist\""},
        {ResourceKind::Library, "CloudCatalog", "\"Award_DailyFirst\"", "\"Award_DailyFrist\"",
         "assets/libraries/CloudCatalog.json: there is no text \"Award_DailyFrist\""},
        {ResourceKind::Library, "CloudCatalog", "\"MostInAnHour\"", "\"MostInAnHuor\"",
         "assets/libraries/CloudCatalog.json: nobody knows \"MostInAnHuor\""},
        {ResourceKind::Library, "CloudCatalog", "\"monthly\"", "\"montly\"",
         "assets/libraries/CloudCatalog.json lacks \"monthly\""},
        {ResourceKind::Library, "CloudCatalog", "\"chips\"", "\"chisp\"",
         "assets/libraries/CloudCatalog.json has \"chisp\", which CloudWords.h doesn't know"},
        {ResourceKind::Library, "CloudCatalog", "\"place\": \"1\"", "\"place\": \"1-3\"",
         "assets/libraries/CloudCatalog.json has awards for the place \"1-3\", which isn't like \"1\" or \"2,3\""},
        {ResourceKind::Library, "CloudCatalog", "\"IdlePauseSeconds\": 21600", "\"IdlePauseSeconds\": 0",
         "assets/libraries/CloudCatalog.json: \"adCoins\" needs both pauses, the longer one as IdlePauseSeconds"},
        {ResourceKind::Library, "Rivals", "0.3, ", "",
         "assets/libraries/Rivals.json lacks in GamesADay how much " + newest + " plays"},
        {ResourceKind::Library, "Rivals", "\"award-DailyFirst\"", "\"award-DailyFrist\"",
         "assets/libraries/Rivals.json gives \"award-DailyFrist\", and there is no such badge"},
    };
    for (const auto& [kind, name, right, wrong, complaint] : cases) {
        const std::string file = Resources::Instance().Read(kind, name);
        std::string changed = file;
        changed.replace(changed.find(right), std::string_view(right).size(), wrong);
        Resources::Instance().Define(kind, name, changed);
        EXPECT_THAT([&] { Restart(); }, testing::ThrowsMessage<std::exception>(complaint));
        Resources::Instance().Define(kind, name, file);
    }
}

}  // namespace
}  // namespace Tavrinomek::Common
