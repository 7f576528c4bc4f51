#include <gtest/gtest.h>

#include "base/FrameLoop.h"
#include "base/Log.h"
#include "base/Singletons.h"
#include "cloud/ClientData.h"
#include "cloud/HttpException.h"
#include "core/Collections.h"
#include "platform/device/DataFolder.h"
#include "repositories/BalanceRepository.h"
#include "repositories/GameResultsOutbox.h"
#include "repositories/GameStatisticsRepository.h"
#include "repositories/InboxRepository.h"
#include "repositories/InventoryRepository.h"
#include "repositories/LeaderboardRepository.h"
#include "repositories/LeaguesRepository.h"
#include "repositories/MiniGamesRepository.h"
#include "repositories/PlayersRepository.h"
#include "repositories/ShopRepository.h"
#include "repositories/TournamentsRepository.h"
#include "repositories/UsersRepository.h"
#include "storage/database/CommonDatabase.h"
#include "tests/repositories/FakeCloud.h"

namespace Tavrinomek::Common {
namespace {

class CachedRepositoriesTest : public testing::Test {
protected:
    CachedRepositoriesTest() {
        FakeCloud::PutInto(DominoesCloudServices::Instance(), Cloud);
        ClientData::SetPlayerId("me");
        ClientData::SetUserId("user");
    }

    const std::shared_ptr<FakeCloud> Cloud = std::make_shared<FakeCloud>();
};

constexpr const char* NoMessages = R"({"result": {"userId": "user", "messages": []}})";

// What a repository says, in a few words. Throws what the task has thrown.

std::string Text(const std::vector<std::string>& parts) { return fmt::format("{}", fmt::join(parts, ", ")); }

template <class T, class Describe>
std::string TextOf(const Task<std::vector<T>>& task, Describe describe) {
    return Text(MapTo(task.Result(), describe));
}

template <class T, class Describe>
std::string TextOf(const Task<std::optional<T>>& task, Describe describe) {
    return task.Result() ? std::string(describe(*task.Result())) : "";
}

template <class RankedPlayer>
std::string NameAndPlace(const RankedPlayer& player) {
    return fmt::format("{} {}{}", player.Position, player.Nickname, player.IsMe ? "!" : "");
}

std::string AwardsOf(const std::vector<Award>& awards) {
    return Text(MapTo(awards, [](const Award& award) {
        return fmt::format("{}-{}: {}", award.Place.Start, award.Place.End, award.Content.front().Amount);
    }));
}

struct CachedRead {
    const char* Request;
    const char* Answer;
    std::function<std::string(LoadingMode)> Read;
    const char* Expected;
};

TEST_F(CachedRepositoriesTest, WhatTheCloudSaidLastIsThereWithoutIt) {
    const CachedRead reads[] = {
        {"GetPlayer", R"({"playerId": "me", "userId": "user", "displayName": "Ann", "league": {"id": "gold"}})",
         [](LoadingMode mode) {
             return TextOf(std::make_shared<PlayersRepository>()->GetPlayerProfile(mode, ""),
                           [](const PlayerProfile& profile) { return profile.Nickname + " " + profile.League->Id; });
         },
         "Ann gold"},
        {"GetWallet", R"({"wallet": [{"currencyId": "chips", "amount": 5000000000}]})",
         [](LoadingMode mode) {
             const auto balance = std::make_shared<BalanceRepository>()->GetPlayerBalance(mode).Result();
             return balance.Currencies.empty() ? "" : std::to_string(balance.GetCurrencyAmount(CurrencyId::Chips));
         },
         "5000000000"},
        {"GetStats", R"({"stats": [{"type": "draw", "gamesWon": 3}]})",
         [](LoadingMode mode) {
             return TextOf(std::make_shared<GameStatisticsRepository>()->GetGameStatistics(mode, ""),
                           [](const GameStatistics& statistics) { return std::to_string(statistics.GamesWon); });
         },
         "3"},
        {"GetInventory", R"({"inventory": [{"id": "wood", "name": "Wood", "power": 1, "amount": 1},
                                           {"id": "gold", "name": "Gold", "power": 2, "amount": 1},
                                           {"name": "Nothing", "amount": 1},
                                           {"id": "wood", "name": "Wood", "power": 1, "amount": 1}]})",
         [](LoadingMode mode) {
             return TextOf(
                 std::make_shared<InventoryRepository>()->GetPlayerInventory(mode, ""),
                 [](const PlayerInventoryItem& item) { return fmt::format("{} {}", item.Amount, item.Item.Name); });
         },
         "1 Gold, 2 Wood"},
        {"GetItems",
         R"({"items": [{"id": "box", "name": "Box", "group": "chips", "price": [{"amount": 9, "currencyId": "cash"}],
                                    "content": [{"contentType": "currency", "currencyId": "chips", "amount": 100}]}]})",
         [](LoadingMode mode) {
             return TextOf(
                 std::make_shared<ShopRepository>()->GetShopItems(mode, ShopItemGroup::Chips),
                 [](const ShopItem& item) { return fmt::format("{} {}", item.Name, item.Payments[0].Amount); });
         },
         "Box 9"},
        {"GetLeaderboard",
         R"({"top": {"first": [{"position": 1, "userId": "b", "player": {"id": "bob", "displayName": "Bob"}},
                                                 {"position": 2, "userId": "c"}],
                                       "rest": [{"position": 9, "userId": "a", "player": {"id": "me", "displayName": "A"}}]}})",
         [](LoadingMode mode) {
             return TextOf(std::make_shared<LeaderboardRepository>()->GetLeaderboardPlayers(mode),
                           NameAndPlace<TournamentPlayer>);
         },
         "1 Bob, 9 Ann!"},
        {"GetScore",
         R"({"userId": "user", "leagueId": "gold", "groupId": "g1", "state": "involved.", "player": {"id": "me"},
                         "league": {"index": 4, "awards": [{"place": "1,3", "content": [
                             {"contentType": "currency", "currencyId": "chips", "amount": 50}]}]}})",
         [](LoadingMode mode) {
             return TextOf(std::make_shared<LeaguesRepository>()->GetPlayerLeagueInfo(mode),
                           [](const LeagueInfo& league) {
                               return league.Awards.empty() ? "" : league.GroupId + " " + AwardsOf(league.Awards);
                           });
         },
         "g1 1-3: 50"},
        {"GetLeague", R"({"leagueId": "gold", "groupId": "g1", "result": [
                              {"position": 1, "userId": "c", "zone": "up", "player": {"id": "cleo", "displayName": "Cleo"}},
                              {"position": 2, "userId": "b", "player": {"id": "bob", "displayName": "Bob"}},
                              {"position": 3, "userId": "x"}]})",
         [](LoadingMode mode) {
             return TextOf(std::make_shared<LeaguesRepository>()->GetPlayerLeagueResults("gold", "g1", 1, mode),
                           NameAndPlace<LeaguePlayer>);
         },
         "1 Cleo, 2 Bob"},
        {"GetLeaderboards",
         R"([{"id": "d1", "name": "Today", "tourneyClass": "daily", "playerParticipating": true, "position": 4,
                                 "awards": [{"place": "1", "content": [{"contentType": "leagueScore", "amount": 7}]}]}])",
         [](LoadingMode mode) {
             return TextOf(
                 std::make_shared<TournamentsRepository>()->GetPlayerTournamentInfo(mode, TournamentClass::Daily),
                 [](const PlayerTournamentInfo& info) {
                     return fmt::format("{} {} {}", info.Tournament.Name, info.Player->Position,
                                        AwardsOf(info.Tournament.Awards));
                 });
         },
         "Today 4 1-1: 7"},
        {"GetTournament",
         R"({"playerScores": [{"playerId": "dan", "displayName": "Dan", "position": 1}, {"position": 2}]})",
         [](LoadingMode mode) {
             return TextOf(std::make_shared<TournamentsRepository>()->GetTournamentPlayers(mode, "m1"),
                           NameAndPlace<TournamentPlayer>);
         },
         "1 Dan"},
        {"GetInfo",
         R"([{"id": "jackpot", "price": [{"amount": 1}], "prizes": [{"id": "p", "currencyId": "chips", "amount": 8}]}])",
         [](LoadingMode mode) {
             return TextOf(std::make_shared<MiniGamesRepository>()->GetMiniGames(mode), [](const MiniGame& game) {
                 return fmt::format("{} {}", game.Payments.at(0).Amount, game.GetMaxPrize(CurrencyId::Chips)->Amount);
             });
         },
         "1 8"},
    };
    const LogCapture log;
    for (const auto& [request, answer, read, expected] : reads) {
        EXPECT_EQ(read(LoadingMode::Local), "") << request;
        Cloud->Answers[request] = fmt::format(R"({{"result": {}}})", answer);
        EXPECT_EQ(read(LoadingMode::Remote), expected) << request;
        Cloud->Answers[request] = R"({"result": null})";
        EXPECT_EQ(read(LoadingMode::Remote), expected) << request << " refused";
        Cloud->Answers[request] = R"({"result": {"wal)";
        EXPECT_THROW(read(LoadingMode::Remote), JsonError) << request << " broken off";
        Cloud->Answers.erase(request);
        EXPECT_THROW(read(LoadingMode::Remote), std::runtime_error) << request << " not reached";
        EXPECT_EQ(read(LoadingMode::Local), expected) << request;
    }
    EXPECT_EQ(log.Count(LogLevel::Error), 0);
    // A ranking leaves those alone who stand in another one.
    EXPECT_EQ(reads[5].Read(LoadingMode::Local), "1 Bob, 9 Ann!");
}

std::string Wallet(int chips, int tickets = 3) {
    return fmt::format(R"({{"result": {{"wallet": [{{"currencyId": "chips", "amount": {}}},
                                                   {{"currencyId": "tickets", "amount": {}}}]}}}})",
                       chips, tickets);
}

TEST_F(CachedRepositoriesTest, TheBalanceThatIsShownIsThatOfTheCloud) {
    const auto repository = std::make_shared<BalanceRepository>();
    std::vector<int64_t> told;
    repository->OnPlayerBalanceChanged().Subscribe(
        Bind([&](const PlayerBalance& balance) { told.push_back(balance.GetCurrencyAmount(CurrencyId::Chips)); }));
    Cloud->Answers["GetMessages"] = NoMessages;
    Cloud->Answers["GetWallet"] = Wallet(100);
    repository->GetPlayerBalance(LoadingMode::Remote).Forget();
    EXPECT_EQ(told, std::vector<int64_t>());
    Cloud->Answers["GetWallet"] = Wallet(90);
    repository->RefreshPlayerBalance();
    EXPECT_EQ(told, std::vector<int64_t>{90});

    const auto pay = [&](int chips, Wish wish = {}) {
        return repository->SpendPlayerBalance(CurrencyId::Chips, chips, wish);
    };
    Cloud->Answers["SpendMoney"] = Cloud->Answers["GetWallet"] = Wallet(70);
    EXPECT_EQ(pay(20).Result().GetCurrencyAmount(CurrencyId::Chips), 70);
    const Wish madeBeforeTheNews;
    Cloud->Answers["GetWallet"] = Wallet(45);
    repository->RefreshPlayerBalance();
    EXPECT_EQ(pay(25, madeBeforeTheNews).Result().GetCurrencyAmount(CurrencyId::Chips), 45) << "paid by an earlier try";

    Cloud->Answers["SpendMoney"] = "{}";
    Cloud->Answers["GetWallet"] = Wallet(10);
    EXPECT_TRUE(pay(20).IsFaulted());
    EXPECT_EQ(told.back(), 10) << "spent elsewhere";

    const auto play = [] {
        const auto miniGames = std::make_shared<MiniGamesRepository>();
        return miniGames->PlayMiniGame(MiniGameId::Jackpot, CurrencyId::Tickets, 1, "p", {}).Result().IsSuccess();
    };
    Cloud->Answers["Play"] = R"({"result": {"currencyId": "chips", "amount": 500}})";
    EXPECT_TRUE(play());
    EXPECT_EQ(told.back(), 510);
    EXPECT_EQ(repository->GetPlayerBalance().GetCurrencyAmount(CurrencyId::Tickets), 2);
    Cloud->Answers["Play"] = "{}";
    Cloud->Answers["GetWallet"] = Wallet(510, 2);
    EXPECT_FALSE(play());
    EXPECT_EQ(repository->GetPlayerBalance().GetCurrencyAmount(CurrencyId::Tickets), 2);
}

// Answers when the test says so.
struct SlowWallets : IWalletsApi {
    using Answers = std::deque<TaskCompletionSource<GetWalletResponse>>;

    Task<GetWalletResponse> Get() override { return Questions.emplace_back().GetTask(); }
    Task<GetWalletResponse> SpendMoney(SpendMoneyForm, std::string) override {
        return Payments.emplace_back().GetTask();
    }
    // All that is open.
    static void Answer(Answers& open, const std::string& text) {
        for (const auto& answer : std::exchange(open, {}))
            answer.TrySetResult(FromJson<GetWalletResponse>(std::string_view(text)));
        FrameLoop::Instance().RunFor(0.1);
    }
    void Tell(int chips) { Answer(Questions, Wallet(chips)); }
    static void Fail(Answers& open, const auto& failure) {
        for (const auto& answer : std::exchange(open, {})) answer.TrySetException(std::make_exception_ptr(failure));
        FrameLoop::Instance().RunFor(0.1);
    }

    Answers Questions;
    Answers Payments;
};

struct SlowPurse : CachedRepositoriesTest {
    SlowPurse() {
        Cloud->Answers["GetMessages"] = NoMessages;
        DominoesCloudServices::Instance().Wallets = Wallets;
        Purse->RefreshPlayerBalance();
        Wallets->Tell(1000);
    }
    int64_t Chips() const { return Purse->GetPlayerBalance().GetCurrencyAmount(CurrencyId::Chips); }
    Task<PlayerBalance> Pay(int chips) const { return Purse->SpendPlayerBalance(CurrencyId::Chips, chips, {}); }

    const std::shared_ptr<SlowWallets> Wallets = std::make_shared<SlowWallets>();
    const std::shared_ptr<BalanceRepository> Purse = std::make_shared<BalanceRepository>();
};

TEST_F(SlowPurse, KnowsWhatIsBeingPaid) {
    Purse->RefreshPlayerBalance();
    const auto first = Pay(100);
    EXPECT_EQ(Chips(), 900);
    Wallets->Tell(1000);
    const auto second = Pay(200);
    Purse->RefreshPlayerBalance();
    EXPECT_EQ(Chips(), 700);
    EXPECT_TRUE(Wallets->Questions.empty()) << "nobody could tell what an answer knows of";

    auto payments = std::exchange(Wallets->Payments, {});
    SlowWallets::Answers answered{payments.front()};
    SlowWallets::Answer(answered, Wallet(900));
    EXPECT_TRUE(first.IsCompletedSuccessfully()) << "without another look at the purse";
    EXPECT_EQ(Chips(), 700);
    SlowWallets::Answers refused{payments.back()};
    SlowWallets::Answer(refused, "{}");
    EXPECT_EQ(Chips(), 900);
    Wallets->Tell(850);
    EXPECT_TRUE(second.IsFaulted());
    EXPECT_EQ(Chips(), 850) << "something was spent elsewhere";
}

TEST_F(SlowPurse, PaysOnceWhenAnAnswerGetsLost) {
    const auto payment = Pay(100);
    SlowWallets::Fail(Wallets->Payments, HttpException("nobody answers", 0, ""));
    EXPECT_TRUE(payment.IsCompletedSuccessfully()) << "it may have been paid";
    EXPECT_EQ(Chips(), 900);
    Wallets->Tell(1000);
    EXPECT_EQ(Wallets->Payments.size(), 1u) << "it is sent again";
    SlowWallets::Answer(Wallets->Payments, Wallet(900));
    EXPECT_EQ(Chips(), 900);
    Wallets->Tell(900);
    EXPECT_EQ(Chips(), 900);
    FrameLoop::Instance().RunFor(10);
    EXPECT_TRUE(Wallets->Payments.empty());
}

TEST_F(SlowPurse, OwesWhatItOwesBehindANetworkThatAnswersEverythingItself) {
    const auto countPlays = [&] {
        return std::ranges::count_if(Cloud->Asked, [](const auto& asked) { return asked.starts_with("Play"); });
    };
    Pay(100).Forget();
    SlowWallets::Fail(Wallets->Payments, JsonError("<html>Welcome to our hotel</html>"));
    Cloud->Answers["Play"] = "{}";
    std::make_shared<MiniGamesRepository>()
        ->PlayMiniGame(MiniGameId::Jackpot, CurrencyId::Tickets, 1, "p", {})
        .Forget();
    for (const double slowness : {0, 0, 20}) {
        FrameLoop::Instance().RunFor(slowness);
        SlowWallets::Answer(Wallets->Questions, "{}");
        FrameLoop::Instance().RunFor(5);
    }
    EXPECT_FALSE(Wallets->Questions.empty()) << "the purse goes on asking by itself";
    EXPECT_EQ(Chips(), 900);
    EXPECT_TRUE(Wallets->Payments.empty());
    EXPECT_EQ(countPlays(), 1);

    Cloud->Answers["Play"] = R"({"result": {"currencyId": "chips", "amount": 500}})";
    Wallets->Tell(1000);
    SlowWallets::Answer(Wallets->Payments, Wallet(900));
    EXPECT_EQ(countPlays(), 2);
    Wallets->Tell(1400);
    EXPECT_EQ(Chips(), 1400);
}

TEST_F(SlowPurse, IsReadAgainAfterAPaymentThatNeverGetsAnAnswer) {
    CommonDatabase::Instance().Payments.Insert(
        {.Id = "unanswered", .PlayerId = "me", .CurrencyId = "chips", .Amount = 100, .IsOwed = true, .Tries = 99});
    for (const int expected : {900, 850}) {
        Purse->RefreshPlayerBalance();
        Wallets->Tell(850);
        SlowWallets::Fail(Wallets->Payments, HttpException("nobody answers", 0, ""));
        Wallets->Tell(850);
        EXPECT_EQ(Chips(), expected);
    }
}

TEST_F(SlowPurse, KnowsAfterMidnightWhatNobodyHasReadYet) {
    Purse->RefreshPlayerBalance();
    Cloud->Answers["GetMessages"] = R"({"result": {"userId": "user", "messages": [
        {"id": "a", "payload": {"award": [{"contentType": "currency", "currencyId": "chips", "amount": 500}]}}]}})";
    KeptAnswers::About(CloudTopic::Inbox).Change();  // the answer's date says that a tournament is over
    for (int answer = 0; answer < 2; ++answer) {
        Wallets->Tell(1500);
        EXPECT_EQ(Chips(), 1000);
    }
}

TEST_F(CachedRepositoriesTest, WhoeverClosesTheGameWhileTheTokenFallsHasPlayed) {
    const auto folder = std::filesystem::path(testing::TempDir()) / fmt::format("token-{}", getpid());
    const auto start = [&] {
        Singletons::Clear();
        DataFolder::Use(folder);
        FakeCloud::PutInto(DominoesCloudServices::Instance(), Cloud);
    };
    start();
    ClientData::SetPlayerId("me");
    const auto tickets = [] {
        return std::make_shared<BalanceRepository>()->GetPlayerBalance().GetCurrencyAmount(CurrencyId::Tickets);
    };
    const auto countPlays = [&] {
        std::make_shared<BalanceRepository>()->RefreshPlayerBalance();
        return std::ranges::count_if(Cloud->Asked, [](const auto& asked) { return asked.starts_with("Play"); });
    };
    Cloud->Answers = {{"GetMessages", NoMessages},
                      {"GetWallet", Wallet(0)},
                      {"Play", R"({"result": {"currencyId": "chips", "amount": 100}})"}};
    EXPECT_EQ(countPlays(), 0);
    std::make_shared<MiniGamesRepository>()->StartMiniGame(MiniGameId::Jackpot, CurrencyId::Tickets, 1, "least", {});
    EXPECT_EQ(tickets(), 2);
    EXPECT_EQ(countPlays(), 0) << "it is still falling";
    EXPECT_EQ(tickets(), 2);

    start();
    EXPECT_EQ(tickets(), 2);
    Cloud->Answers["GetWallet"] = Wallet(100, 2);
    EXPECT_EQ(countPlays(), 1);
    EXPECT_EQ(countPlays(), 1) << "once";
    EXPECT_EQ(tickets(), 2);
    std::filesystem::remove_all(folder);
}

TEST_F(SlowPurse, KeepsAPrizeWhenAnAnswerIsFromBefore) {
    Purse->RefreshPlayerBalance();
    Cloud->Answers["Play"] = R"({"result": {"currencyId": "chips", "amount": 100}})";
    std::make_shared<MiniGamesRepository>()->PlayMiniGame(MiniGameId::FreeChips, CurrencyId::None, 0, "p", {}).Forget();
    Wallets->Tell(1000);
    EXPECT_EQ(Chips(), 1100);
    Wallets->Tell(1100);
    EXPECT_EQ(Chips(), 1100);
}

TEST_F(CachedRepositoriesTest, ANameIsChangedOnlyWhenTheCloudTakesIt) {
    const LogCapture log;
    const auto players = std::make_shared<PlayersRepository>();
    std::vector<std::string> told;
    players->OnPlayerProfileChanged().Subscribe(
        Bind([&](const PlayerProfile& profile) { told.push_back(profile.Nickname); }));
    Cloud->Answers["GetPlayer"] =
        R"({"result": {"playerId": "me", "userId": "user", "displayName": "Ann", "userCountry": "DE"}})";
    players->GetPlayerProfile(LoadingMode::Remote, "").Forget();

    const auto users = std::make_shared<UsersRepository>();
    Cloud->Answers["UpdateUser"] = R"({"response": "error", "message": "the name is taken"})";
    const auto refused = users->UpdateUser("Bob", "Fox", "");
    EXPECT_NE(Describe(refused.Failure()).find("the name is taken"), std::string::npos);
    EXPECT_NE(Cloud->Asked.back().find(R"("locations":"DE")"), std::string::npos);
    Cloud->Answers["UpdateUser"] = R"({"response": "ok"})";
    EXPECT_TRUE(users->UpdateUser("Cleo", "Fox", "").IsCompletedSuccessfully());
    EXPECT_EQ(told, (std::vector<std::string>{"Ann", "Cleo"}));

    EXPECT_TRUE(users->DeleteUser().IsFaulted());
    EXPECT_EQ(Cloud->Cleared, 1);
}

TEST_F(CachedRepositoriesTest, TheLeagueMayBeKnownBeforeTheProfile) {
    Cloud->Answers["GetScore"] = R"({"result": {"userId": "user", "leagueId": "gold", "player": {"id": "me"},
                                                "league": {"index": 4}}})";
    EXPECT_TRUE(std::make_shared<LeaguesRepository>()->GetPlayerLeagueInfo(LoadingMode::Remote).Result());
}

TEST_F(CachedRepositoriesTest, AGameCountsForTheTournamentsOfItsKind) {
    const auto tournaments = std::make_shared<TournamentsRepository>();
    EXPECT_FALSE(tournaments->RegisterPlayerInTournaments(GameId::Draw, GameMode::Online).Result());
    Cloud->Answers["RegisterUser"] = "{}";
    EXPECT_TRUE(tournaments->RegisterPlayerInTournaments(GameId::Draw, GameMode::Solo).Result());
    EXPECT_NE(Cloud->Asked.back().find(R"(["daily","monthly"])"), std::string::npos);
    EXPECT_FALSE(tournaments->RegisterPlayerInTournaments(GameId::None, GameMode::Online).Result());

    Cloud->Answers["SendGameResult"] = R"({"response": "ok"})";
    const GameResult result{
        .PlayedGame = GameId::AllFives, .GameMode = GameMode::Lobby, .GameDuration = TimeSpan::FromSeconds(90.9)};
    Cloud->Asked.clear();
    EXPECT_TRUE(std::make_shared<GameStatisticsRepository>()->PostGameResult(result, TaskFromResult(true)).Result());
    EXPECT_NE(Cloud->Asked.front().find(R"("gameType":"all_fives","rounds":0,"roundsWins":0,"gameDuration":90)"),
              std::string::npos);
    EXPECT_NE(Cloud->Asked.front().find("league_all_fives"), std::string::npos);
    EXPECT_TRUE(Cloud->Asked.back().starts_with("GetInfo")) << "who plays waits less for the mini games";
}

TEST_F(CachedRepositoriesTest, AResultArrivesWhenTheCloudIsBack) {
    const auto post = [](GameId game) {
        const auto statistics = std::make_shared<GameStatisticsRepository>();
        return statistics->PostGameResult({.PlayedGame = game}, TaskFromResult(true)).Result();
    };
    const auto countSent = [&](const std::string& game) {
        return std::ranges::count_if(Cloud->Asked,
                                     [&](auto& asked) { return asked.find("\"" + game + "\"") != std::string::npos; });
    };
    EXPECT_FALSE(post(GameId::Draw));
    EXPECT_FALSE(post(GameId::Block));
    Cloud->Asked.clear();
    Singletons::Set<GameResultsOutbox>(std::make_shared<GameResultsOutbox>());  // as if the game had been closed
    Cloud->Answers["SendGameResult"] = R"({"response": "ok"})";
    std::make_shared<GameStatisticsRepository>()->GetGameStatistics(LoadingMode::Remote, "").Forget();
    EXPECT_EQ(countSent("draw"), 1);
    EXPECT_EQ(countSent("block"), 1);

    Cloud->Answers.erase("SendGameResult");
    EXPECT_FALSE(post(GameId::AllFives));
    Cloud->Answers["SendGameResult"] = R"({"response": "ok"})";
    FrameLoop::Instance().RunFor(90);
    EXPECT_EQ(countSent("all_fives"), 2) << "the attempt and the one that arrived";
}

TEST_F(CachedRepositoriesTest, WhoeverClosesARunningGameHasLeftIt) {
    const auto countSentAfterClosing = [&] {
        Cloud->Asked.clear();
        GameResultsOutbox::Instance().SendKept().Forget();
        EXPECT_TRUE(Cloud->Asked.empty()) << "the game is still running";
        Singletons::Set<GameResultsOutbox>(std::make_shared<GameResultsOutbox>());
        GameResultsOutbox::Instance().SendKept().Forget();
        return Cloud->Asked.size();
    };
    Cloud->Answers["SendGameResult"] = R"({"response": "ok"})";
    const SendGameResultForm loss{.gameType = "draw"};
    GameResultsOutbox::Instance().SetLossByLeaving(loss);
    EXPECT_EQ(countSentAfterClosing(), 1u);
    GameResultsOutbox::Instance().SetLossByLeaving(loss);
    GameResultsOutbox::Instance().SetLossByLeaving(std::nullopt);
    EXPECT_EQ(countSentAfterClosing(), 0u) << "the opponent had gone";
    GameResultsOutbox::Instance().SetLossByLeaving(loss);
    GameResultsOutbox::Instance().Send({.gameType = "draw", .rounds = 1}, TaskFromResult(true)).Forget();
    EXPECT_EQ(countSentAfterClosing(), 0u) << "it was over";
}

TEST_F(CachedRepositoriesTest, AResultThatTheCloudCannotTakeHoldsUpNoOther) {
    struct HalfBrokenCloud final : IGameResultsApi {
        Task<FirebaseResponse> SendGameResult(SendGameResultForm form, std::string) override {
            if (form.gameType == "draw") throw HttpException("broken", 500, "");
            Taken.push_back(std::move(form));
            return TaskFromResult(FirebaseResponse{"ok", ""});
        }
        std::vector<SendGameResultForm> Taken;
    };
    auto& outbox = GameResultsOutbox::Instance();
    outbox.Send({.gameType = "draw"}, TaskFromResult(true)).Forget();
    outbox.Send({.gameType = "block", .gameDuration = 25 * 3600}, TaskFromResult(true)).Forget();
    const auto cloud = std::make_shared<HalfBrokenCloud>();
    DominoesCloudServices::Instance().GameResults = cloud;
    outbox.SendKept().Forget();
    ASSERT_EQ(cloud->Taken.size(), 1u);
    EXPECT_EQ(cloud->Taken[0].gameDuration, 24 * 3600);
}

TEST_F(CachedRepositoriesTest, WhatIsReadWithoutAConnectionStaysReadAndItsPrizesArrive) {
    const auto inbox = std::make_shared<InboxRepository>();
    const auto balance = std::make_shared<BalanceRepository>();
    int64_t shown = 0;
    balance->OnPlayerBalanceChanged().Subscribe(
        Bind([&](const PlayerBalance& purse) { shown = purse.GetCurrencyAmount(CurrencyId::Chips); }));
    const auto count = [&](LoadingMode mode) { return inbox->GetInboxMessages(mode).Result().size(); };
    const auto timesAsked = [&](const std::string& what) {
        return std::ranges::count_if(Cloud->Asked, [&](const auto& asked) { return asked.starts_with(what); });
    };
    Cloud->Answers["GetWallet"] = R"({"result": {"wallet": [{"currencyId": "chips", "amount": 1500}]}})";
    Cloud->Answers["GetMessages"] = R"({"result": {"userId": "user", "messages": [
        {"id": "a", "payload": {"award": [{"contentType": "currency", "currencyId": "chips", "amount": 500}]}},
        {"id": "b"}]}})";
    EXPECT_EQ(count(LoadingMode::Local), 0u);
    balance->RefreshPlayerBalance();
    EXPECT_EQ(shown, 1000) << "the prize is still to be given";
    EXPECT_EQ(count(LoadingMode::Remote), 2u);
    EXPECT_EQ(timesAsked("GetMessages"), 1);

    EXPECT_TRUE(inbox->ReadMessage("a").IsFaulted());
    EXPECT_EQ(shown, 1500);
    EXPECT_TRUE(inbox->ReadAllMessages().IsFaulted());
    EXPECT_EQ(count(LoadingMode::Remote), 0u) << "the cloud doesn't know yet";
    Cloud->Answers["MarkMessagesAsRead"] = "{}";
    Cloud->Answers["GetMessages"] = R"({"result": {"userId": "user", "messages": [{"id": "c"}]}})";
    const auto tries = timesAsked("MarkMessagesAsRead");
    for (int i = 0; i < 2; ++i) EXPECT_EQ(count(LoadingMode::Remote), 1u);
    EXPECT_EQ(timesAsked("MarkMessagesAsRead") - tries, 1) << "told once";
}

TEST_F(CachedRepositoriesTest, APrizeIsInThePurseOnceItsOwnMessageIsRead) {
    const auto inbox = std::make_shared<InboxRepository>();
    const auto balance = std::make_shared<BalanceRepository>();
    const auto tell = [&](int chips, const std::string& unread) {
        Cloud->Answers["GetWallet"] =
            fmt::format(R"({{"result": {{"wallet": [{{"currencyId": "chips", "amount": {}}}]}}}})", chips);
        Cloud->Answers["GetMessages"] = fmt::format(R"({{"result": {{"userId": "user", "messages": [{}]}}}})", unread);
    };
    const auto message = [](const char* id, int prize) {
        return fmt::format(R"({{"id": "{}", "payload": {{"award": [{{"contentType": "currency", "currencyId": "chips",
                                                                  "amount": {}}}]}}}})",
                           id, prize);
    };
    const auto shown = [&] { return balance->GetPlayerBalance().GetCurrencyAmount(CurrencyId::Chips); };
    const auto read = [&] {
        const auto unread = inbox->GetInboxMessages(LoadingMode::Local).Result();
        if (unread.empty()) return std::string("none");
        inbox->ReadMessage(unread.front().Id).Forget();
        return unread.front().Id;
    };
    Cloud->Answers["MarkMessagesAsRead"] = "{}";
    tell(1500, message("first", 500));
    balance->RefreshPlayerBalance();
    EXPECT_EQ(shown(), 1000);
    EXPECT_EQ(inbox->GetInboxMessages(LoadingMode::Remote).Result().size(), 1u);

    tell(1800, message("second", 300) + "," + message("first", 500));
    KeptAnswers::About(CloudTopic::Inbox).Change();  // a tournament has ended
    balance->RefreshPlayerBalance();
    EXPECT_EQ(shown(), 1000);
    EXPECT_EQ(read(), "first");
    EXPECT_EQ(shown(), 1500);
    tell(1800, message("second", 300));
    balance->RefreshPlayerBalance();
    EXPECT_EQ(shown(), 1500);
    EXPECT_EQ(read(), "second");
    EXPECT_EQ(shown(), 1800);
    EXPECT_EQ(read(), "none");
}

}  // namespace
}  // namespace Tavrinomek::Common
