// The game's end and the server's end of the cloud functions together, as they run in one program.
#include <gmock/gmock.h>

#include "base/Clock.h"
#include "cloud/ClientData.h"
#include "cloud/DominoesAuthPassportProvider.h"
#include "cloud/DominoesCloudServices.h"
#include "core/Collections.h"
#include "core/time/CloudClock.h"
#include "core/time/Dates.h"
#include "platform/device/DataFolder.h"
#include "server/Server.h"
#include "server/cloud/CloudFunctions.h"
#include "tests/base/Waiting.h"
#include "tests/cloud/Savings.h"

namespace Tavrinomek::Common {
namespace {

using testing::Contains;
using testing::Field;
using testing::IsEmpty;
using testing::SizeIs;

constexpr int64_t Day = 24 * 60 * 60;

struct RealCloudTest : testing::Test {
    // The server has to be there first, because the game is given the address it listens on.
    RealCloudTest() {
        StartServer();
        StartGame();
    }

    void StartServer() {
        // Port 0 lets the system choose a free port at the first start. The chosen port is then
        // kept, so a server started again listens at the same address.
        ServerSettings settings{.Address = {.Port = port}};
        // The server keeps its data in a folder that outlives it, which is how a second server
        // knows the players of the first. It reads the time through this function, so a test moves
        // the server's time by changing the field.
        AddCloudFunctions(settings.Functions,
                          {.Folder = DataFolder::Path() / "server", .Now = [this] { return now.load(); }});
        server = Server::Start(std::move(settings));
        port = server->Address().Port;
    }
    void StartGame() {
        cloud.Create(std::make_shared<DefaultHostProvider>(server->Address().HttpAddress()),
                     std::make_shared<DominoesAuthPassportProvider>());
    }

    // Asks the server anew at each call instead of relying on an earlier answer. The currency has
    // to be in the wallet.
    int64_t AmountOf(const std::string& currency) {
        const auto wallet = *Await(cloud.Wallets->Get()).result->wallet;
        return std::ranges::find(wallet, currency, &MoneyData::currencyId)->amount;
    }
    std::vector<std::string> Styles() {
        return MapTo(*Await(cloud.Users->GetInventory({})).result->inventory, &UserInventoryItemData::src);
    }

    // The status by which the cloud refuses; 0 when it does as asked.
    template <class T>
    int64_t RefusalOf(const Task<T>& request) {
        // Await throws what the request failed with. Only a refusal with an HTTP status becomes a
        // number here; other exceptions go on and fail the test.
        try {
            Await(request);
            return 0;
        } catch (const HttpException& refusal) {
            return refusal.Code;
        }
    }

    // Seconds, atomic because the server reads them from its own thread. Declared before the
    // server, they are destroyed after it, so its clock function never reads a dead field.
    std::atomic<int64_t> now = 1'767'225'600;
    uint16_t port = 0;
    std::unique_ptr<Server> server;
    DominoesCloudServices cloud;
};

TEST_F(RealCloudTest, APlayerIsThereAgainTomorrow) {
    const auto player = *Await(cloud.Players->Get({})).result;
    EXPECT_EQ(player.playerId, ClientData::PlayerId());
    EXPECT_EQ(AmountOf("chips"), 1000);
    EXPECT_EQ(AmountOf("tickets"), 3);
    EXPECT_THAT(Styles(), SizeIs(2));
    EXPECT_TRUE(Await(cloud.Users->UpdateUser({.globalUser = {.userId = player.userId, .locations = "fr"},
                                               .gameClient = {.displayName = "Zoë"}}))
                    .IsSuccess());
    // 1000 chips less 100 leave 900, so the next request for 1000 is refused. The 900 found after
    // the restart show that the refusal took nothing.
    EXPECT_EQ(Await(cloud.Wallets->SpendMoney({{}, "chips", 100}, "")).result->wallet->size(), 2);
    EXPECT_EQ(RefusalOf(cloud.Wallets->SpendMoney({{}, "chips", 1000}, "")), 400);

    server.reset();
    // With no server listening, the request has to end with a fault and not wait for one.
    EXPECT_TRUE(Complete(cloud.Wallets->Get()).IsFaulted());
    now += Day;
    StartServer();
    StartGame();
    const auto later = *Await(cloud.Players->Get({})).result;
    EXPECT_EQ(later.playerId + later.displayName + later.userCountry, player.playerId + "Zoëfr");
    EXPECT_EQ(later.avatar, player.avatar);
    EXPECT_EQ(AmountOf("chips"), 900);
    // The server's time is a day ahead of where the test began. The game has to follow it to
    // within 10 seconds, which leaves room for the time the requests take.
    EXPECT_NEAR((CloudClock::Now() - ToDateTime(now)).TotalSeconds(), 0, 10) << "the cloud's clock counts";

    EXPECT_TRUE(Await(cloud.Users->DeleteUser()).IsSuccess());
    // The account is gone, so the game signs in again by itself and gets another user id. The
    // balance is 1000 again and not the 900 of the deleted player.
    EXPECT_NE(Await(cloud.Players->Get({})).result->userId, player.userId) << "signed in anew, as somebody new";
    EXPECT_EQ(AmountOf("chips"), 1000);
}

TEST_F(RealCloudTest, StylesAreBoughtAndMiniGamesPlayed) {
    constexpr int savings = 10'000;
    // This has to come before the first request, since that one signs the player in and takes the
    // savings along. Later they would no longer count as a new player's chips.
    SaveUp(savings);
    const auto items = *Await(cloud.Shop->GetItems({{}, "googlePlay", "", 100, ""})).result->items;
    const auto cheapest = std::ranges::min_element(items, {}, [](const auto& item) { return item.price[0].amount; });
    const auto price = cheapest->price[0];
    // The purchase below only works if the savings cover the cheapest item, so the test stops here
    // if they do not.
    ASSERT_LE(price.amount, savings);
    EXPECT_TRUE(Await(cloud.Shop->BuyItem({{}, cheapest->id, price.currencyId})).IsSuccess());
    EXPECT_EQ(AmountOf(price.currencyId), savings - price.amount);
    EXPECT_THAT(Styles(), Contains(cheapest->src));
    EXPECT_EQ(RefusalOf(cloud.Shop->BuyItem({{}, "nothing", "chips"})), 400);

    const auto games = *Await(cloud.MiniGames->GetInfo({})).result;
    EXPECT_THAT(games, SizeIs(3));
    const auto jackpot = std::ranges::find(games, "jackpot", &MiniGameData::id);
    // The purchase has already changed the balance, so the prize is measured from here. The game
    // also costs one of the three tickets, which leaves 2.
    const auto chipsBefore = AmountOf("chips");
    const auto prize = *Await(cloud.MiniGames->Play({{}, "jackpot", jackpot->prizes[0].id}, "")).result;
    EXPECT_EQ(prize.amount, jackpot->prizes[0].amount);
    EXPECT_EQ(AmountOf("chips"), chipsBefore + prize.amount);
    EXPECT_EQ(AmountOf("tickets"), 2);
}

TEST_F(RealCloudTest, ResultsCountInEveryRankingAndAwardsComeIntoTheInbox) {
    const std::vector<std::string> classes = {"daily", "league_draw"};
    EXPECT_TRUE(Await(cloud.GroupedLeaderboards->RegisterUser({{}, classes})).IsSuccess());
    const SendGameResultForm game{{}, "draw", 3, 2, 120, true, 900, "", classes};
    // Both sendings carry the same key, so the result may count only once: the scores stay at 900
    // and do not become 1800.
    for (int times = 0; times < 2; ++times)  // as when the first answer gets lost
        EXPECT_TRUE(Await(cloud.GameResults->SendGameResult(game, "the same game")).IsSuccess());

    const auto stats = *Await(cloud.Users->GetStats({})).result->stats;
    EXPECT_THAT(stats, Contains(Field(&GameStatisticsData::totalScore, 900)).Times(2));
    const auto top = *Await(cloud.Leaderboard->GetLeaderboard()).result->top;
    // The answer holds the first player apart from the others, so they are joined before the
    // search.
    EXPECT_THAT(With(top.first, top.rest), Contains(Field(&LeaderboardPlayerData::userId, ClientData::UserId())));

    const auto league = *Await(cloud.Leagues->GetScore()).result;
    EXPECT_TRUE(league.IsPlayerParticipating());
    // The group, season and league come from the score answer, as the result can only be asked for
    // with them.
    const auto group = *Await(cloud.Leagues->GetResult({{}, league.groupId, league.season, league.leagueId})).result;
    EXPECT_THAT(group.result, Contains(Field(&LeaguePlayerResultData::userId, ClientData::UserId())));

    const auto tournaments = *Await(cloud.GroupedLeaderboards->GetLeaderboards()).result;
    const auto daily = std::ranges::find(tournaments, "daily", &GroupedLeaderboardData::tourneyClass);
    ASSERT_NE(daily, tournaments.end());
    EXPECT_EQ(daily->score, 900);
    EXPECT_TRUE(Await(cloud.GroupedLeaderboards->GetResult({{}, daily->id, 100})).IsSuccess());

    EXPECT_THAT(*Await(cloud.Inbox->GetMessages()).result->messages, IsEmpty());
    // Four days are enough for both the daily tournament and the league to end. Until then the
    // inbox is empty.
    now += 4 * Day;
    const auto messages = *Await(cloud.Inbox->GetMessages()).result->messages;
    EXPECT_THAT(messages, Contains(Field(&MessageData::event, "leagueEnd")));
    EXPECT_THAT(messages, Contains(Field(&MessageData::event, "tourneyEnd")));
    // Checked before the messages are marked as read, so the awards are in the wallet without
    // waiting for that.
    EXPECT_GT(AmountOf("chips"), 1000);
    EXPECT_TRUE(Await(cloud.Inbox->MarkMessagesAsRead(MapTo(messages, &MessageData::id))).IsSuccess());
    EXPECT_THAT(*Await(cloud.Inbox->GetMessages()).result->messages, IsEmpty());
}

}  // namespace
}  // namespace Tavrinomek::Common
