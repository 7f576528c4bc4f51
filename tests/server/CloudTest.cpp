#include <atomic>
#include <fstream>

#include <gmock/gmock.h>

#include "cloud/CloudForms.h"
#include "cloud/CloudProtocol.h"
#include "cloud/CloudResponses.h"
#include "core/Collections.h"
#include "core/Libraries.h"
#include "game/bots/BotsLibrary.h"
#include "platform/device/DataFolder.h"
#include "platform/web/Http.h"
#include "server/Server.h"
#include "server/cloud/CloudCatalog.h"
#include "server/cloud/CloudDatabase.h"
#include "server/cloud/CloudFunctions.h"
#include "tests/server/Players.h"

namespace Tavrinomek::Common {
namespace {

namespace fs = std::filesystem;
using testing::ElementsAre;
using testing::UnorderedElementsAre;

struct Answer {
    int Status = 0;
    std::string Body;

    template <class Record>
    Record Result() const {
        return FromJson<FirebaseFunctionResult<Record>>(Body).result.value();
    }
};

struct CloudTest : testing::Test {
    CloudTest() { Start(); }

    void Start() {
        server.reset();
        ServerSettings settings{.Address = {.Port = 0}, .Folder = folder};
        AddCloudFunctions(settings.Functions, {.Folder = folder, .Now = [this] { return now.load(); }});
        server = Server::Start(std::move(settings));
    }

    Answer Send(const std::string& path, const std::string& token, std::string body) {
        const auto response = Await(SendHttp({.Address = server->Address().HttpAddress() + path,
                                              .Method = "POST",
                                              .Headers = {{"gameToken", token}, {"lang", "en"}},
                                              .Body = std::move(body)}));
        return {response.Status, response.Body};
    }

    template <class Form = FirebaseRequestForm>
    Answer Ask(const std::string& path, const AuthorizationResponse& player, const Form& form = {}) {
        return Send(path, player.gameToken, "{\"data\":" + ToJson(form) + "}");
    }

    AuthorizationResponse SignIn(const std::string& device, const std::string& import = "null") {
        return FromJson<AuthorizationResponse>(
            Send(CloudPaths::CreateUser, "",
                 R"({"displayName":null,"deviceId":")" + device + R"(","import":)" + import + "}")
                .Body);
    }

    // Such as "1000 chips, 3 tickets".
    std::string Wallet(const AuthorizationResponse& player) {
        std::string text;
        const auto wallet = Ask(CloudPaths::GetWallet, player).Result<WalletData>().wallet.value();
        for (const auto& money : wallet)
            text += fmt::format("{}{} {}", text.empty() ? "" : ", ", money.amount, money.currencyId);
        return text;
    }

    std::vector<std::string> Inventory(const AuthorizationResponse& player) {
        return MapTo(*Ask(CloudPaths::GetInventory, player).Result<UserInventoryData>().inventory,
                     [](const auto& item) { return item.id; });
    }

    std::vector<std::string> RealPlayersAround(const AuthorizationResponse& player, const char* ranking = "daily") {
        const auto all = Ask(CloudPaths::GetTournaments, player).Result<std::vector<GroupedLeaderboardData>>();
        const auto tournament = *std::ranges::find(all, ranking, &GroupedLeaderboardData::tourneyClass);
        EXPECT_TRUE(tournament.playerParticipating);
        const GetGroupedLeaderboardResultForm form{{}, tournament.id, 100};
        const auto group =
            *Ask(CloudPaths::GetTournamentResult, player, form).Result<GroupedLeaderboardResultData>().playerScores;
        EXPECT_EQ(group.size(), 10u);
        std::vector<std::string> ids;
        for (const auto& one : group)
            if (one.userId.starts_with("u-")) ids.push_back(one.userId);
        return ids;
    }

    const fs::path folder = DataFolder::Path() / "cloud";
    std::atomic<int64_t> now = 1'735'776'000 + 3600;  // 2 January 2025 at 1:00, when a season has just begun
    std::unique_ptr<Server> server;
};

TEST_F(CloudTest, ANewPlayerIsTheSameOneAfterARestart) {
    const auto first = SignIn("my phone");
    const auto profile = Ask(CloudPaths::GetPlayer, first).Result<PlayerData>();
    EXPECT_TRUE(profile.IsValid());
    EXPECT_THAT(profile.displayName, testing::MatchesRegex("Player[0-9][0-9][0-9][0-9]"));
    EXPECT_FALSE(profile.avatar.empty());
    EXPECT_EQ(profile.userCountry, "US");
    EXPECT_EQ(Wallet(first), "1000 chips, 3 tickets");

    Start();
    EXPECT_EQ(Wallet(first), "1000 chips, 3 tickets") << "the token is still good";
    const auto again = SignIn("my phone", R"({"chips":5000,"dominoesStyle":["Wood"]})");
    EXPECT_EQ(again.userId, first.userId);
    EXPECT_EQ(Wallet(again), "1000 chips, 3 tickets") << "only a new player brings something along";
    EXPECT_EQ(Ask(CloudPaths::GetWallet, {}).Status, 401);
    EXPECT_EQ(fs::status(folder).permissions(), fs::perms::owner_all);

    now += 31 * 86400;
    EXPECT_EQ(Ask(CloudPaths::GetWallet, first).Status, 401);
    EXPECT_EQ(Ask(CloudPaths::GetWallet, again).Status, 200);
}

TEST_F(CloudTest, ANewPlayerBringsAlongWhatTheOlderGameLeft) {
    const auto rich =
        SignIn("old phone", R"({"chips":5000000,"dominoesStyle":["Wood","Ice"],"appStyles":["NightSky"]})");
    EXPECT_EQ(Wallet(rich), "1000000 chips, 3 tickets");
    EXPECT_THAT(Inventory(rich), UnorderedElementsAre("dominoes-ClassicWhite", "application-DefaultGreen",
                                                      "dominoes-Wood", "application-NightSky"));
}

TEST_F(CloudTest, NobodyGetsTheIdOfAnotherInTheRoomsAfterARestart) {
    const auto logIn = [&](const std::string& key) { return Player("ann", server->Address()).Connect("1", key); };
    EXPECT_EQ(logIn("ann's key"), RoomAnswer::Done);
    Start();
    EXPECT_EQ(logIn("eve's key"), RoomAnswer::LoginRefused);
    EXPECT_EQ(logIn("ann's key"), RoomAnswer::Done);
}

TEST_F(CloudTest, MoneyChangesOnlyByWhatTheRulesAllow) {
    const CloudCatalog catalog("en");
    const int price = catalog.FindShopItem("shop-dominoes-Wood")->price[0].amount;
    const auto ann = SignIn("ann", fmt::format(R"({{"chips":{}}})", price + 500));
    const auto buy = [&](const std::string& item, const std::string& currency) {
        return Ask(CloudPaths::BuyShopItem, ann, BuyShopItemForm{{}, item, currency}).Status;
    };
    const auto play = [&](const std::string& game, const std::string& prize) {
        return Ask(CloudPaths::PlayMiniGame, ann, PlayMiniGameForm{{}, game, prize}).Status;
    };
    const auto spend = [&](const std::string& currency, int64_t amount) {
        return Ask(CloudPaths::SpendMoney, ann, SpendMoneyForm{{}, currency, amount}).Status;
    };
    struct Case {
        const char* What;
        int Status;
        int Expected;
        std::string Wallet;
    };
    const Case cases[] = {
        {"buy", buy("shop-dominoes-Wood", "chips"), 200, "500 chips, 3 tickets"},
        {"buy it again", buy("shop-dominoes-Wood", "chips"), 200, ""},
        {"buy for another currency", buy("shop-dominoes-Paper", "tickets"), 400, ""},
        {"buy for nothing", buy("shop-dominoes-Paper", ""), 400, ""},
        {"buy too much", buy("shop-dominoes-Rainbow", "chips"), 400, ""},
        {"buy what there isn't", buy("' OR 1=1 --", "chips"), 400, ""},
        {"play", play("jackpot", "jp-2500"), 200, ""},
        {"play for the prize of another game", play("freeChips", "jp-2500"), 400, ""},
        {"get free chips", play("freeChips", "free-100"), 200, ""},
        {"get free chips too soon", play("freeChips", "free-100"), 400, ""},
        {"spend", spend("chips", 600), 200, ""},
        {"spend nothing", spend("chips", 0), 200, ""},
        {"spend less than nothing", spend("chips", -100), 400, ""},
        {"spend too much", spend("chips", 2501), 400, ""},
        {"spend what there isn't", spend("gold", 0), 400, ""},
    };
    for (const auto& one : cases) EXPECT_EQ(one.Status, one.Expected) << one.What;
    EXPECT_EQ(Wallet(ann), "2500 chips, 2 tickets");
    EXPECT_THAT(Inventory(ann), testing::Contains("dominoes-Wood"));
    for (const char* amount : {"1.5", "null"})
        EXPECT_EQ(Send(CloudPaths::SpendMoney, ann.gameToken,
                       fmt::format(R"({{"data":{{"currencyId":"chips","amount":{}}}}})", amount))
                      .Status,
                  400);

    now += 6 * 3600;
    EXPECT_EQ(play("freeChips", "free-100"), 200);
    EXPECT_EQ(Wallet(ann), "2600 chips, 2 tickets");
}

TEST_F(CloudTest, PlayersSeeEachOtherButChangeOnlyTheirOwn) {
    const auto ann = SignIn("ann");
    const auto bob = SignIn("bob");
    const std::string asAnn = R"("playerId":")" + ann.playerId + R"(","userId":")" + ann.userId + R"(")";
    const auto pretend = [&](const char* path, const std::string& keys) {
        return Send(path, bob.gameToken, "{\"data\":{" + asAnn + keys + "}}");
    };
    EXPECT_EQ(pretend(CloudPaths::SpendMoney, R"(,"currencyId":"chips","amount":900)").Status, 200);
    EXPECT_EQ(pretend(CloudPaths::GetPlayer, "").Result<PlayerData>().userId, ann.userId);
    EXPECT_EQ(pretend(CloudPaths::GetMessages, "").Result<MessagesData>().userId, bob.userId);
    UpdateUserForm form{.globalUser = {.userId = ann.userId},
                        .gameClient = {.displayName = "Robert'); DROP TABLE USERS"}};
    EXPECT_EQ(Send(CloudPaths::UpdateUser, bob.gameToken, ToJson(form)).Status, 200);
    form.gameClient.displayName = std::string(65, 'x');
    EXPECT_EQ(Send(CloudPaths::UpdateUser, bob.gameToken, ToJson(form)).Status, 400);
    EXPECT_EQ(pretend(CloudPaths::DeleteUser, "").Status, 200);

    EXPECT_EQ(Wallet(ann), "1000 chips, 3 tickets");
    EXPECT_EQ(Ask(CloudPaths::GetWallet, bob).Status, 401);
    EXPECT_EQ(Ask(CloudPaths::GetPlayer, ann, FirebaseRequestForm{.playerId = bob.playerId}).Status, 400);
    EXPECT_NE(SignIn("bob").userId, bob.userId);
}

// A day, a month and a season end; only then are there awards, and each only once.
TEST_F(CloudTest, TournamentsAndLeaguesRunByTheCalendar) {
    const auto ann = SignIn("ann");
    const auto score = [&] { return Ask(CloudPaths::GetLeagueScore, ann).Result<LeagueScoreData>(); };
    const auto messages = [&] {
        return MapTo(
            *Ask(CloudPaths::GetMessages, ann, GetInboxForm()).Result<MessagesData>().messages,
            [](const MessageData& message) { return message.payload->title + ": " + message.payload->message; });
    };
    EXPECT_FALSE(score().IsPlayerParticipating());
    const SendGameResultForm won{.gameType = "draw",
                                 .rounds = 3,
                                 .roundsWins = 2,
                                 .gameDuration = 300,
                                 .isWin = true,
                                 .gameScore = 1'500,
                                 .tournamentsClassParticipation = {"daily", "monthly", "league_draw"}};
    for (int games = 0; games < 20; ++games, now += 300)
        EXPECT_EQ(Send(CloudPaths::SendGameResult, ann.gameToken, ToJson(won)).Status, 200);
    EXPECT_TRUE(score().IsPlayerParticipating());
    EXPECT_EQ(score().amount, 30'000);

    const auto league =
        Ask(CloudPaths::GetLeagueResult, ann, GetLeagueResultForm{{}, score().groupId}).Result<LeagueResultData>();
    ASSERT_EQ(league.result.size(), 10u);
    EXPECT_EQ(league.result[0].userId, ann.userId);
    EXPECT_EQ(league.result[0].zone, "up");
    EXPECT_EQ(league.result[9].zone, "safe") << "nobody falls out of the lowest league";
    const FirebaseRequestForm aboutRival{.playerId = league.result[1].player->id};
    EXPECT_EQ(Ask(CloudPaths::GetPlayer, ann, aboutRival).Result<PlayerData>().displayName,
              league.result[1].player->displayName);
    EXPECT_GE(Ask(CloudPaths::GetInventory, ann, aboutRival).Result<UserInventoryData>().inventory->size(), 2u);
    EXPECT_EQ(Wallet(ann), "1000 chips, 3 tickets");

    now += 86400;
    EXPECT_EQ(Wallet(ann), "2500 chips, 4 tickets");
    EXPECT_THAT(messages(), ElementsAre("Daily tournament: First place! Nobody played better."));
    EXPECT_THAT(Inventory(ann), testing::Contains("award-DailyFirst"));
    now += 86400;
    EXPECT_EQ(Wallet(ann), "6500 chips, 5 tickets") << "3000 of the league, 500 of each of its tournaments";
    EXPECT_EQ(score().leagueId, "1");
    EXPECT_EQ(Ask(CloudPaths::GetPlayer, ann).Result<PlayerData>().league->id, "1");
    EXPECT_THAT(messages(), testing::Contains("Gold 2: First place! Nobody played better."));
    EXPECT_EQ(messages().size(), 4u);
    EXPECT_EQ(Wallet(ann), "6500 chips, 5 tickets");
}

TEST_F(CloudTest, AnAbsenceCostsOneLeagueHoweverLong) {
    constexpr int64_t season = 2 * 86400;
    const auto ann = SignIn("ann");
    const auto play = [&](int32_t score) {
        const SendGameResultForm game{{}, "draw", 3, 2, 300, true, score, "", {"league_draw"}};
        const int64_t end = now + season;
        for (int games = 0; games < 10; ++games, now += 300)
            Send(CloudPaths::SendGameResult, ann.gameToken, ToJson(game));
        now = end;
    };
    const auto league = [&] { return Ask(CloudPaths::GetPlayer, ann).Result<PlayerData>().league->index; };
    for (int seasons = 0; seasons < 3; ++seasons) play(500);
    EXPECT_EQ(league(), 3);
    now += season;
    EXPECT_EQ(league(), 2);
    now += 10 * season;
    EXPECT_EQ(league(), 2);

    play(500);
    now += 10 * season;
    EXPECT_EQ(league(), 2) << "one up and one down";
    play(0);
    now += 10 * season;
    EXPECT_EQ(league(), 1) << "down already when she left";
}

// The rivals' games were shorter then; what a player sees and wins until the season ends is still the same.
TEST_F(CloudTest, AnUpdateKeepsTheRankingsThatRun) {
    const auto ann = SignIn("ann");
    server.reset();
    CloudDatabase(folder, now).Execute("DROP TABLE WHOLE_GAMES");
    auto people = ReadLibrary<BotsLibrary>(BotsLibrary::LibResName);
    people.Bots.resize(32);  // those of that time, from whom the names were drawn
    Resources::Instance().Define(ResourceKind::Library, BotsLibrary::LibResName, ToJson(people));
    Start();
    now += 20 * 3600;
    const auto daily = Ask(CloudPaths::GetTournaments, ann).Result<std::vector<GroupedLeaderboardData>>().at(0);
    const auto players = Ask(CloudPaths::GetTournamentResult, ann, GetGroupedLeaderboardResultForm{{}, daily.id, 4})
                             .Result<GroupedLeaderboardResultData>()
                             .playerScores;
    EXPECT_THAT(
        MapTo(*players, [](const auto& player) { return fmt::format("{} {}", player.displayName, player.score); }),
        ElementsAre("Camila 515", "Chloé 480", "Kasia 285", "Дмитрий 270"));
}

TEST_F(CloudTest, RealPlayersMeetInOneGroupBeforeAnybodyIsMadeUp) {
    const RegisterGroupedLeaderboardUserForm daily{{}, {"daily"}};
    std::vector<AuthorizationResponse> players;
    for (int i = 0; i < 11; ++i) {
        players.push_back(SignIn("phone " + std::to_string(i)));
        for (int twice = 0; twice < 2; ++twice)
            EXPECT_EQ(Ask(CloudPaths::JoinTournaments, players.back(), daily).Status, 200);
    }
    EXPECT_EQ(RealPlayersAround(players.front()).size(), 10u);
    EXPECT_EQ(RealPlayersAround(players.back()).size(), 1u);
    EXPECT_EQ(
        Ask(CloudPaths::JoinTournaments, players.back(), RegisterGroupedLeaderboardUserForm{{}, {"yearly"}}).Status,
        400);
}

// Also in the ranking of the month, which they entered when nothing was known of them.
TEST_F(CloudTest, WhoeverPlaysAboutAsMuchMeetsFromTheNextDayOn) {
    const auto ann = SignIn("ann");
    const auto bob = SignIn("bob");
    const auto eve = SignIn("eve");
    const auto play = [&](const AuthorizationResponse& player, int games) {
        const SendGameResultForm game{{}, "draw", 3, 2, 60, true, 500, "", {"daily", "monthly"}};
        for (; games > 0; --games, now += 60)
            EXPECT_EQ(Send(CloudPaths::SendGameResult, player.gameToken, ToJson(game)).Status, 200);
    };
    play(ann, 20);
    play(bob, 1);
    play(eve, 17);
    for (const char* ranking : {"daily", "monthly"})
        EXPECT_THAT(RealPlayersAround(ann, ranking), UnorderedElementsAre(ann.userId, bob.userId, eve.userId));

    now += 86400;
    for (const auto& player : {ann, bob, eve}) play(player, 1);
    for (const char* ranking : {"daily", "monthly"}) {
        SCOPED_TRACE(ranking);
        EXPECT_THAT(RealPlayersAround(ann, ranking), UnorderedElementsAre(ann.userId, eve.userId));
        EXPECT_THAT(RealPlayersAround(bob, ranking), ElementsAre(bob.userId));
    }
}

TEST_F(CloudTest, GamesAddUpAndLeadToTheTop) {
    const auto ann = SignIn("ann");
    const auto bob = SignIn("bob");
    const auto send = [&](const AuthorizationResponse& player, SendGameResultForm form) {
        return Send(CloudPaths::SendGameResult, player.gameToken, ToJson(form)).Status;
    };
    SendGameResultForm game{
        .gameType = "block", .rounds = 4, .roundsWins = 3, .gameDuration = 60, .isWin = true, .gameScore = 500};
    for (int games = 0; games < 100; ++games) {
        now += 60;
        EXPECT_EQ(send(ann, game), 200);
    }
    const auto statistics =
        *Ask(CloudPaths::GetStats, bob, FirebaseRequestForm{.playerId = ann.playerId}).Result<UserStatsData>().stats;
    EXPECT_EQ(
        ToJson(statistics.at(0)),
        R"({"type":"overall","gamesPlayed":100,"gamesWon":100,"gamesLost":0,"roundsPlayed":400,"roundsWon":300,"roundsLost":100,"totalScore":50000,"maxScore":500,"timeInGame":6000})");

    const auto top = *Ask(CloudPaths::GetLeaderboard, bob).Result<LeaderboardData>().top;
    ASSERT_EQ(top.first.size(), 20u);
    EXPECT_EQ(std::ranges::count(top.first, ann.userId, &LeaderboardPlayerData::userId), 1);
    EXPECT_TRUE(std::ranges::is_sorted(top.first, std::greater(), &LeaderboardPlayerData::score));
    const auto own = std::ranges::find(top.rest, bob.userId, &LeaderboardPlayerData::userId);
    ASSERT_NE(own, top.rest.end());
    EXPECT_GT(own->position, 20);
    EXPECT_EQ(Ask(CloudPaths::GetLeaderboard, ann).Result<LeaderboardData>().top->rest.size(), 0u);
}

TEST_F(CloudTest, AGameBetweenTwoCountsOnceAsWhoeverStayedHasSeenIt) {
    struct Report {
        int Player;  // of those below
        const char* Course;
        bool IsWin;
        bool IsConfirmed;
        unsigned Answer;
    };
    struct {
        const char* What;
        std::vector<Report> Reports;
        const char* Booked;  // wins and defeats
    } const cases[] = {
        {"both stay, and one tells it twice",
         {{0, "x", true, true, 200}, {1, "x", false, true, 200}, {0, "x", true, true, 200}},
         "1-0 0-1 0-0"},
        {"the winning move comes too late",
         {{0, "x", true, false, 409}, {1, "y", true, true, 200}, {0, "x", true, false, 400}},
         "0-0 1-0 0-0"},
        {"it came in time, but its player never heard so",
         {{0, "x", true, false, 409}, {1, "x", false, true, 200}, {0, "x", true, false, 200}},
         "1-0 0-1 0-0"},
        {"another course",
         {{0, "x", false, true, 200}, {1, "y", true, true, 400}, {0, "y", true, true, 400}},
         "0-1 0-0 0-0"},
        {"two winners", {{0, "x", true, true, 200}, {1, "x", true, true, 400}}, "1-0 0-0 0-0"},
        {"one leaves", {{0, "", false, true, 200}, {1, "y", true, true, 200}}, "0-1 1-0 0-0"},
        {"both leave", {{0, "", false, true, 200}, {1, "", false, true, 400}}, "0-1 0-0 0-0"},
        {"a third one",
         {{0, "x", true, true, 200}, {1, "x", false, true, 200}, {2, "x", false, true, 400}},
         "1-0 0-1 0-0"},
    };
    for (const auto& [what, reports, booked] : cases) {
        SCOPED_TRACE(what);
        std::vector<AuthorizationResponse> players;
        for (const char* name : {"ann", "bob", "eve"}) players.push_back(SignIn(std::string(name) + " when " + what));
        for (const auto& [player, course, isWin, isConfirmed, answer] : reports) {
            const bool hasLeft = !*course;
            const SendGameResultForm form{.gameType = "draw",
                                          .rounds = hasLeft ? 0 : 3,
                                          .roundsWins = isWin ? 2 : 0,
                                          .gameDuration = hasLeft ? 0 : 90,
                                          .isWin = isWin,
                                          .matchId = what,
                                          .course = course,
                                          .isConfirmed = isConfirmed};
            EXPECT_EQ(Send(CloudPaths::SendGameResult, players[player].gameToken, ToJson(form)).Status, answer);
        }
        std::string sums;
        for (const auto& player : players) {
            const auto all = Ask(CloudPaths::GetStats, player).Result<UserStatsData>().stats->at(0);
            sums += fmt::format("{}{}-{}", sums.empty() ? "" : " ", all.gamesWon, all.gamesLost);
        }
        EXPECT_EQ(sums, booked);
    }
}

}  // namespace
}  // namespace Tavrinomek::Common
