#include <csignal>
#include <cstdlib>
#include <thread>

#include <gmock/gmock.h>

#include "base/Random.h"
#include "cloud/CloudForms.h"
#include "cloud/CloudProtocol.h"
#include "cloud/CloudResponses.h"
#include "core/Collections.h"
#include "platform/device/DataFolder.h"
#include "server/cloud/CloudDatabase.h"
#include "server/cloud/CloudFunctions.h"

namespace Tavrinomek::Common {
namespace {

// Asks the functions without a server between.
struct RobustCloudTest : testing::Test {
    RobustCloudTest() {
        AddCloudFunctions(router, {.Folder = folder, .Now = [this] { return ++now; }});
    }
    ~RobustCloudTest() override { unsetenv(Shared); }

    HttpRouter::Response Ask(const std::string& path, const std::string& token, const std::string& body) {
        return router.Answer({path == CloudPaths::HealthCheck ? "GET" : "POST", path, {{"gametoken", token}}, body});
    }
    AuthorizationResponse SignIn(const std::string& device) {
        return FromJson<AuthorizationResponse>(
            Ask(CloudPaths::CreateUser, "", R"({"deviceId":")" + device + "\"}").Body);
    }

    // A killed process and the one that looks for its traces share a folder.
    static std::filesystem::path FindFolder() {
        if (!std::getenv(Shared)) setenv(Shared, (DataFolder::Path() / "cloud").c_str(), true);
        return std::getenv(Shared);
    }

    static constexpr const char* Shared = "TK_TEST_CLOUD";
    const std::filesystem::path folder = FindFolder();
    int64_t now = 1'735'776'000;  // nobody asks too often
    HttpRouter router;
};

TEST_F(RobustCloudTest, AKilledServerLeavesEveryWalletEqualToItsHistory) {
    testing::FLAGS_gtest_death_test_style = "threadsafe";
    const auto buyUntilKilled = [&] {
        const auto ann = SignIn("ann");
        std::atomic<int> answered = 0;
        std::thread killer([&] {
            while (answered < 500) std::this_thread::yield();
            std::raise(SIGKILL);
        });
        while (true) {
            Ask(CloudPaths::SpendMoney, ann.gameToken, R"({"data":{"currencyId":"chips","amount":1}})");
            ++answered;
        }
    };
    EXPECT_EXIT(buyUntilKilled(), testing::KilledBySignal(SIGKILL), "");

    CloudDatabase left(folder, 0);
    const auto balances = left.Balances.Select();
    ASSERT_EQ(balances.size(), 2u);
    EXPECT_LE(balances[0].Amount, 500);
    for (const auto& balance : balances) {
        int64_t booked = 0;
        for (const auto& booking : left.Bookings.SelectOf(balance.UserId))
            if (booking.CurrencyId == balance.CurrencyId) booked += booking.Amount;
        EXPECT_EQ(booked, balance.Amount) << balance.CurrencyId;
    }
}

std::string Draw(std::initializer_list<std::string> words) { return GetRandomElement(words); }

std::string RandomBytes() {
    std::string bytes(size_t(Random::Instance().Range(0, 200)), '\0');
    for (char& byte : bytes) byte = char(Random::Instance().Range(0, 256));
    return bytes;
}

// Of the kind that the functions read, with ids of others and values that no game sends.
std::string RandomForm(const std::string& idOfOther, int depth = 0) {
    std::string form;
    for (int left = Random::Instance().Range(0, 7); left > 0; --left) {
        const std::string key = Draw({"data",        "playerId",   "userId",        "deviceId",
                                      "displayName", "itemId",     "currencyId",    "amount",
                                      "miniGameId",  "prizeId",    "groupId",       "season",
                                      "leagueId",    "limit",      "leaderboardId", "tournamentsClassParticipation",
                                      "messageIds",  "gameType",   "rounds",        "roundsWins",
                                      "gameScore",   "globalUser", "gameClient",    "import"});
        const std::string value = Draw({"null",
                                        "true",
                                        "-1",
                                        "0",
                                        "7",
                                        "1e300",
                                        "9223372036854775807",
                                        "1.5",
                                        "\"\"",
                                        "\"chips\"",
                                        "\"daily\"",
                                        "[\"daily\",\"league_draw\"]",
                                        "\"daily-20089\"",
                                        "\"monthly--5\"",
                                        "\"0-0-0\"",
                                        "\"99999999999-1-1\"",
                                        "\"draw\"",
                                        "\"jackpot\"",
                                        "\"jp-100\"",
                                        "\"shop-dominoes-Wood\"",
                                        "\"' OR 1=1; DROP TABLE USERS; --\"",
                                        "\"\\u0000\\ud83d\\ude00\"",
                                        "[[[{}]]]",
                                        '"' + idOfOther + '"',
                                        '"' + std::string(1001, 'x') + '"',
                                        depth < 3 ? "{}" : "[]"});
        form +=
            (form.empty() ? "\"" : ",\"") + key + "\":" + (value == "{}" ? RandomForm(idOfOther, depth + 1) : value);
    }
    return "{" + form + "}";
}

TEST_F(RobustCloudTest, NothingThatComesInBreaksAFunctionOrTouchesOthers) {
    const std::string paths[] = {
        CloudPaths::CreateUser,         CloudPaths::HealthCheck,     CloudPaths::UpdateUser,
        CloudPaths::SendGameResult,     CloudPaths::GetInventory,    CloudPaths::GetStats,
        CloudPaths::DeleteUser,         CloudPaths::GetPlayer,       CloudPaths::GetShopItems,
        CloudPaths::BuyShopItem,        CloudPaths::GetMessages,     CloudPaths::MarkMessagesAsRead,
        CloudPaths::GetLeagueScore,     CloudPaths::GetLeagueResult, CloudPaths::GetWallet,
        CloudPaths::SpendMoney,         CloudPaths::GetMiniGames,    CloudPaths::PlayMiniGame,
        CloudPaths::GetLeaderboard,     CloudPaths::JoinTournaments, CloudPaths::GetTournaments,
        CloudPaths::GetTournamentResult};
    const auto ann = SignIn("ann");
    const auto all = [&] {
        std::string answers;
        for (const char* path : {CloudPaths::GetPlayer, CloudPaths::GetWallet, CloudPaths::GetInventory,
                                 CloudPaths::GetStats, CloudPaths::GetMessages})
            answers += Ask(path, ann.gameToken, R"({"data":{}})").Body;
        return answers;
    };
    const std::string before = all();
    std::map<unsigned, int> statuses;
    for (int round = 0; round < 100; ++round) {
        const auto eve = SignIn("eve");
        for (const auto& path : paths) {
            const std::string form = RandomForm(Draw({ann.playerId, ann.userId}));
            const std::string body = Draw({form, "{\"data\":" + form + "}", "{\"data\":" + form + "}", RandomBytes()});
            const auto answer = Ask(path, Draw({eve.gameToken, eve.gameToken, ann.userId}), body);
            ++statuses[answer.Status];
            EXPECT_LT(answer.Status, 500u) << path << ' ' << body;
        }
    }
    EXPECT_GT(statuses[200], 200) << "not everything is refused";
    EXPECT_EQ(all(), before);
}

}  // namespace
}  // namespace Tavrinomek::Common
