#include <atomic>
#include <fstream>

#include <gmock/gmock.h>

#include "cloud/CloudForms.h"
#include "cloud/CloudProtocol.h"
#include "cloud/CloudResponses.h"
#include "core/Collections.h"
#include "platform/device/DataFolder.h"
#include "platform/web/Http.h"
#include "server/Server.h"
#include "server/cloud/CloudDatabase.h"
#include "server/cloud/CloudFunctions.h"
#include "tests/base/Waiting.h"

namespace Tavrinomek::Common {
namespace {

namespace fs = std::filesystem;
using testing::ElementsAre;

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
        ServerSettings settings{.Address = {.Port = 0}};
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

    const fs::path folder = DataFolder::Path() / "cloud";
    std::atomic<int64_t> now = 1'735'689'600 + 3600;  // an hour into 2025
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
    EXPECT_THAT(Inventory(rich), testing::UnorderedElementsAre("dominoes-ClassicWhite", "application-DefaultGreen",
                                                               "dominoes-Wood", "application-NightSky"));
}

}  // namespace
}  // namespace Tavrinomek::Common
