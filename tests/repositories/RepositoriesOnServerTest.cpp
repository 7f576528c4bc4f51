// Every repository with the real server: what it has brought once is there again without it.
#include <gtest/gtest.h>

#include "base/Singletons.h"
#include "cloud/ClientData.h"
#include "cloud/DominoesAuthPassportProvider.h"
#include "cloud/DominoesCloudServices.h"
#include "core/Collections.h"
#include "platform/device/DataFolder.h"
#include "repositories/BalanceRepository.h"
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
#include "server/Server.h"
#include "server/cloud/CloudDatabase.h"
#include "server/cloud/CloudFunctions.h"
#include "storage/database/CommonDatabase.h"
#include "tests/base/Waiting.h"

namespace Tavrinomek::Common {
namespace {

template <class Repository>
std::shared_ptr<Repository> New() {
    return std::make_shared<Repository>();
}

template <class T, class Member>
std::string ListOf(const Task<std::vector<T>>& task, Member member) {
    return fmt::format("{}", fmt::join(MapTo(Await(task), member), ", "));
}

std::unique_ptr<Server> StartServer(const std::filesystem::path& folder, uint16_t port = 0) {
    ServerSettings settings{.Address = {.Port = port}};
    AddCloudFunctions(settings.Functions, {.Folder = folder, .Now = {}});
    return Server::Start(std::move(settings));
}

void PlayOn(const Server& server) {
    DominoesCloudServices::Instance().Create(std::make_shared<DefaultHostProvider>(server.Address().HttpAddress()),
                                             std::make_shared<DominoesAuthPassportProvider>());
}

TEST(RepositoriesOnServer, KeepWhatTheServerHasSaid) {
    auto server = StartServer(DataFolder::Path() / "server");
    PlayOn(*server);
    EXPECT_TRUE(Await(New<TournamentsRepository>()->RegisterPlayerInTournaments(GameId::Draw, GameMode::Online)));
    EXPECT_TRUE(Await(New<GameStatisticsRepository>()->PostGameResult({.PlayedGame = GameId::Draw,
                                                                       .GameMode = GameMode::Online,
                                                                       .IsWin = true,
                                                                       .FinalGameScore = 200,
                                                                       .TotalRouns = 3,
                                                                       .RoundsWon = 2,
                                                                       .GameDuration = TimeSpan::FromSeconds(90)},
                                                                      TaskFromResult(true))));

    using Read = std::string (*)(LoadingMode mode);
    const std::map<std::string, Read> reads = {
        {"profile",
         [](LoadingMode mode) { return Await(New<PlayersRepository>()->GetPlayerProfile(mode, ""))->Nickname; }},
        {"balance",
         [](LoadingMode mode) {
             const auto balance = Await(New<BalanceRepository>()->GetPlayerBalance(mode));
             return std::to_string(balance.GetCurrencyAmount(CurrencyId::Chips));
         }},
        {"statistics",
         [](LoadingMode mode) {
             return ListOf(New<GameStatisticsRepository>()->GetGameStatistics(mode, ""), &GameStatistics::GamesWon);
         }},
        {"inventory",
         [](LoadingMode mode) {
             return ListOf(New<InventoryRepository>()->GetPlayerInventory(mode, ""), &PlayerInventoryItem::Amount);
         }},
        {"shop",
         [](LoadingMode mode) {
             return ListOf(New<ShopRepository>()->GetShopItems(mode, ShopItemGroup::DominoesStyles), &ShopItem::Name);
         }},
        {"mini games",
         [](LoadingMode mode) {
             return ListOf(New<MiniGamesRepository>()->GetMiniGames(mode),
                           [](const MiniGame& game) { return game.Prizes.size(); });
         }},
        {"leaderboard",
         [](LoadingMode mode) {
             return ListOf(New<LeaderboardRepository>()->GetLeaderboardPlayers(mode), &TournamentPlayer::Nickname);
         }},
        {"league",
         [](LoadingMode mode) {
             const auto league = Await(New<LeaguesRepository>()->GetPlayerLeagueInfo(mode));
             return ListOf(
                 New<LeaguesRepository>()->GetPlayerLeagueResults(league->Id, league->GroupId, league->Season, mode),
                 &LeaguePlayer::Nickname);
         }},
        {"tournament",
         [](LoadingMode mode) {
             const auto info =
                 Await(New<TournamentsRepository>()->GetPlayerTournamentInfo(mode, TournamentClass::LeagueDraw));
             return ListOf(New<TournamentsRepository>()->GetTournamentPlayers(mode, info->Tournament.Id),
                           &TournamentPlayer::Nickname);
         }},
    };
    std::map<std::string, std::string> said;
    for (const auto& [name, read] : reads) {
        said[name] = read(LoadingMode::Remote);
        EXPECT_NE(said[name], "") << name;
    }
    server.reset();
    for (const auto& [name, read] : reads) {
        EXPECT_EQ(read(LoadingMode::Local), said[name]) << name;
        EXPECT_ANY_THROW(read(LoadingMode::Remote)) << name;
    }
}

TEST(RepositoriesOnServer, AGameThatWaitsCountsForItsPlayerAndForNobodyElse) {
    const auto folder = DataFolder::Path() / "server";
    const auto server = StartServer(folder);
    const auto another = StartServer(DataFolder::Path() / "another");
    const auto closeDuringGame = [] {
        New<GameStatisticsRepository>()->SetLossByLeaving(GameResult{.PlayedGame = GameId::Draw});
        Singletons::Set<GameResultsOutbox>(std::make_shared<GameResultsOutbox>());
    };
    const auto countGamesOn = [](const Server& where) {
        PlayOn(where);
        const auto games = Await(New<GameStatisticsRepository>()->GetGameStatistics(LoadingMode::Remote, ""));
        return std::ranges::max(MapTo(games, &GameStatistics::GamesPlayed));
    };
    EXPECT_EQ(countGamesOn(*server), 0);
    closeDuringGame();
    const std::string unused = ClientData::UserId();
    CloudDatabase(folder, std::time(nullptr)).DeleteUser(unused);
    Await(New<PlayersRepository>()->GetPlayerProfile(LoadingMode::Remote, ""));
    EXPECT_NE(ClientData::UserId(), unused);
    EXPECT_EQ(countGamesOn(*server), 1) << "the account had given way to others";

    closeDuringGame();
    EXPECT_EQ(countGamesOn(*another), 0);
    EXPECT_EQ(countGamesOn(*server), 2);

    closeDuringGame();
    Complete(New<UsersRepository>()->DeleteUser());
    EXPECT_EQ(countGamesOn(*server), 0) << "of somebody new";
}

int64_t CountChipsOn(const Server& server) {
    PlayOn(server);
    return Await(New<BalanceRepository>()->GetPlayerBalance(LoadingMode::Remote)).GetCurrencyAmount(CurrencyId::Chips);
}

TEST(RepositoriesOnServer, WhatIsOwedIsPaidOnlyThere) {
    const auto server = StartServer(DataFolder::Path() / "server");
    const auto another = StartServer(DataFolder::Path() / "another");
    EXPECT_EQ(CountChipsOn(*server), 1000);
    CommonDatabase::Instance().Payments.Insert(
        {.Id = "owed", .PlayerId = ClientData::PlayerId(), .CurrencyId = "chips", .Amount = 100, .IsOwed = true});
    EXPECT_EQ(CountChipsOn(*another), 1000);
    EXPECT_EQ(CountChipsOn(*server), 900);

    PlayOn(*another);
    const auto payment = New<BalanceRepository>()->SpendPlayerBalance(CurrencyId::Chips, 100, {});
    const std::string before = ClientData::PlayerId();
    EXPECT_TRUE(RunUntil([&] {
        const auto payments = CommonDatabase::Instance().Payments.Select();
        return payment.IsCompleted() || payments.at(0).PlayerId != before;
    }));
    EXPECT_FALSE(payment.IsCompleted()) << "it was paid by nobody knows whom";
}

// Where two people use a machine, either's game may bring up its server.
TEST(RepositoriesOnServer, WhatIsOwedWaitsWhileAnotherServerHasTheAddress) {
    auto server = StartServer(DataFolder::Path() / "server");
    const uint16_t port = server->Address().Port;
    EXPECT_EQ(CountChipsOn(*server), 1000);
    CommonDatabase::Instance().Payments.Insert(
        {.Id = "owed", .PlayerId = ClientData::PlayerId(), .CurrencyId = "chips", .Amount = 100, .IsOwed = true});
    for (const auto& [folder, chips] : {std::pair("another", 1000), std::pair("server", 900)}) {
        server.reset();
        server = StartServer(DataFolder::Path() / folder, port);
        EXPECT_EQ(CountChipsOn(*server), chips) << folder;
    }
}

// The game was closed before the answer came.
TEST(RepositoriesOnServer, WhoeverGotNothingForTheirChipsPaysNoSecondTime) {
    const auto server = StartServer(DataFolder::Path() / "server");
    const auto spend = [] { Await(New<BalanceRepository>()->SpendPlayerBalance(CurrencyId::Chips, 100, {})); };
    int64_t chips = CountChipsOn(*server);
    for (const bool hasArrived : {false, true}) {
        const std::string id = hasArrived ? "arrived" : "lost on its way";
        CommonDatabase::Instance().Payments.Insert(
            {.Id = id, .PlayerId = ClientData::PlayerId(), .CurrencyId = "chips", .Amount = 100});
        if (hasArrived) Await(DominoesCloudServices::Instance().Wallets->SpendMoney({{}, "chips", 100}, id));
        EXPECT_EQ(CountChipsOn(*server), hasArrived ? chips - 100 : chips);
        chips -= 100;
        spend();
        EXPECT_EQ(CountChipsOn(*server), chips) << id;
    }
    spend();
    EXPECT_EQ(CountChipsOn(*server), chips - 100);
}

}  // namespace
}  // namespace Tavrinomek::Common
