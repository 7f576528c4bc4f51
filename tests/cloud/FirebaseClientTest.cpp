/*
 * Checks the cloud client against a scripted server: signing in, asking again, giving up, and what
 * a request says about the player. The script sets the next answers for a path and records what
 * was asked there, so tests compare both the outcome and the requests sent. Signing in isn't
 * called by the tests; the first request that needs it brings it about. Waits between attempts
 * pass in frames that the tests run themselves.
 */
#include "cloud/FirebaseClient.h"

#include <gmock/gmock.h>

#include "base/Clock.h"
#include "cloud/ClientData.h"
#include "platform/device/Preferences.h"
#include "tests/cloud/ScriptedCloud.h"

namespace Tavrinomek::Common {
namespace {

using testing::AllOf;
using testing::HasSubstr;
using testing::SizeIs;

struct FirebaseClientTest : testing::Test {
    FirebaseClientTest() { Connect(); }

    // As a start of the game does it.
    void Connect() {
        // May be called again in one test to play a restart: the services are made anew, while the
        // stored sign-in stays.
        services.Create(std::make_shared<DefaultHostProvider>(cloud.Host()),
                        std::make_shared<DominoesAuthPassportProvider>());
    }

    // The status that the request for the wallet ends with, however often it is sent.
    int64_t AskForWallet() {
        const auto task = services.Wallets->Get();
        while (!task.IsCompleted()) {
            // The frames have a length, unlike those of Complete, because the waits between
            // attempts need time to pass. The yield gives other threads a chance to run.
            FrameLoop::Instance().RunFrame(0.01);
            std::this_thread::yield();
        }
        try {
            task.Result();
            // Stands for any result without an exception; it isn't read from the answer. A failure
            // other than HttpException leaves this method and fails the test.
            return 200;
        } catch (const HttpException& failure) {
            return failure.Code;
        }
    }

    std::vector<std::string> TokensOfWallet() const {
        // A request without the header would throw here, so each one recorded must have carried a
        // token.
        return MapTo(cloud.Asked(CloudPaths::GetWallet),
                     [](const auto& request) { return request.Headers.at("gametoken"); });
    }

    // Declared before the services, so it exists when Connect asks for its host and is destroyed
    // after them.
    ScriptedCloud cloud;
    DominoesCloudServices services;
};

TEST_F(FirebaseClientTest, ManyRequestsShareOneSignInThatOutlivesTheGame) {
    std::vector<Task<GetWalletResponse>> wallets;
    for (int i = 0; i < 20; ++i) wallets.push_back(services.Wallets->Get());
    for (const auto& wallet : wallets) EXPECT_TRUE(Await(wallet).IsSuccess());
    EXPECT_EQ(ClientData::UserId() + ClientData::PlayerId(), "u-1p-1");

    Connect();
    // The 21st request, made after the restart, still goes out with the first token and without
    // another sign-in.
    EXPECT_EQ(AskForWallet(), 200);
    EXPECT_THAT(cloud.Asked(CloudPaths::CreateUser), SizeIs(1));
    EXPECT_EQ(TokensOfWallet(), std::vector<std::string>(21, "token 1"));

    // Must be set before Connect. The request then goes to the other host and ends with 0, while
    // the scripted server still counts 21.
    Preferences::Instance().SetText("tk-c-d-c-dhps-active-host", "http://localhost:1");
    Connect();
    EXPECT_EQ(AskForWallet(), 0);
    EXPECT_THAT(TokensOfWallet(), SizeIs(21)) << "another host is never shown the token";
}

TEST_F(FirebaseClientTest, AForgottenPlayerIsSignedInOnceMoreHoweverManyRequestsWait) {
    EXPECT_EQ(AskForWallet(), 200);
    // Each answer serves one request, after which the server answers normally again. The three
    // refusals lead to one new sign-in, the second in all, and the requests are repeated with its
    // token.
    cloud.Answer(CloudPaths::GetWallet, {{401, "{}"}, {401, "{}"}, {401, "{}"}});
    std::vector<Task<GetWalletResponse>> wallets;
    for (int i = 0; i < 3; ++i) wallets.push_back(services.Wallets->Get());
    for (const auto& wallet : wallets) EXPECT_TRUE(Await(wallet).IsSuccess());
    EXPECT_THAT(cloud.Asked(CloudPaths::CreateUser), SizeIs(2));
    EXPECT_EQ(TokensOfWallet().back(), "token 2");
}

TEST_F(FirebaseClientTest, AsksAgainOnlyWhereThatCanHelp) {
    struct Case {
        std::vector<unsigned> Answers;
        int64_t Status;
        int Sent;
        double LeastSeconds;
    };
    // A 500 or 429 is repeated after a wait, and four times 429 is final. 400 and 404 are final at
    // once. A 401 is repeated, without a wait, if it is the first answer: {401, 500} sends three
    // requests and succeeds, while {500, 401} ends with the 401 after two. Each case sends at
    // least as many requests as it has answers, so none is left over for the next.
    const Case cases[] = {{{500}, 200, 2, 1},      {{429, 429, 429, 429}, 429, 4, 14},
                          {{400}, 400, 1, 0},      {{404}, 404, 1, 0},
                          {{401, 401}, 401, 2, 0}, {{401, 500}, 200, 3, 1},
                          {{500, 401}, 401, 2, 1}};
    for (const auto& one : cases) {
        SCOPED_TRACE(testing::PrintToString(one.Answers));
        std::deque<HttpRouter::Response> answers;
        for (const unsigned status : one.Answers) answers.push_back({status, "{}"});
        cloud.Answer(CloudPaths::GetWallet, answers);
        // The server's record grows from case to case, so just the difference belongs to this one.
        const size_t sentBefore = cloud.Asked(CloudPaths::GetWallet).size();
        const double start = Clock::Instance().RealSinceStart();
        EXPECT_EQ(AskForWallet(), one.Status);
        EXPECT_EQ(cloud.Asked(CloudPaths::GetWallet).size() - sentBefore, one.Sent);
        EXPECT_GE(Clock::Instance().RealSinceStart() - start, one.LeastSeconds);
    }
}

TEST_F(FirebaseClientTest, WhoeverWantsSomethingHearsOfItWithinTwelveSeconds) {
    // Enough failures that no attempt within the twelve seconds succeeds.
    cloud.Answer(CloudPaths::SendGameResult, std::deque<HttpRouter::Response>(9, {500, ""}));
    const double start = Clock::Instance().RealSinceStart();
    const auto wish = services.GameResults->SendGameResult({}, "wish");
    while (!wish.IsCompleted()) {
        FrameLoop::Instance().RunFrame(0.01);
        std::this_thread::yield();
    }
    EXPECT_TRUE(wish.IsFaulted());
    EXPECT_NEAR(Clock::Instance().RealSinceStart() - start, 12, 0.1);
}

// Asking again for the sign-in would wait for the sign-in.
TEST_F(FirebaseClientTest, AFailedSignInFailsWhoeverWaitsAndIsTriedAgainByTheNext) {
    // Three answers fail by their status and three come with 200 but no usable player. The last
    // has a user id and no player id, and even that must not leave a player stored.
    const HttpRouter::Response trouble[] = {{401, "{}"}, {429, "{}"}, {500, "{}"},
                                            {200, ""},   {200, "[]"}, {200, R"({"response":"ok","userId":"u-1"})"}};
    for (const auto& answer : trouble) {
        cloud.Answer(CloudPaths::CreateUser, {answer});
        const auto first = services.Wallets->Get();
        const auto second = services.Wallets->Get();
        EXPECT_TRUE(Complete(first).IsFaulted() && Complete(second).IsFaulted()) << answer.Status << answer.Body;
    }
    // One sign-in for each pair of requests: the second waits for that of the first and fails with
    // it. No wallet is asked for without a sign-in.
    EXPECT_THAT(cloud.Asked(CloudPaths::CreateUser), SizeIs(std::size(trouble)));
    EXPECT_THAT(cloud.Asked(CloudPaths::GetWallet), SizeIs(0));
    EXPECT_FALSE(ClientData::HasPlayerId());
    EXPECT_EQ(AskForWallet(), 200);
}

TEST_F(FirebaseClientTest, TheWelcomePageOfAHotelIsNoAnswer) {
    // Status 200 alone doesn't make a purchase: a body that isn't the expected JSON must fail the
    // task.
    const HttpRouter::Response page{200, "<html>Welcome</html>"};
    cloud.Answer(CloudPaths::BuyShopItem, {page});
    EXPECT_TRUE(Complete(services.Shop->BuyItem({})).IsFaulted());
}

TEST_F(FirebaseClientTest, AServerThatIsGoneFailsAtOnceAndIsFoundWhenItIsBack) {
    EXPECT_EQ(AskForWallet(), 200);
    cloud.Stop();
    EXPECT_EQ(AskForWallet(), 0);
    cloud.StartAgain();
    EXPECT_EQ(AskForWallet(), 200);
    // The sign-in survives the outage; being out of reach isn't taken for being forgotten.
    EXPECT_THAT(cloud.Asked(CloudPaths::CreateUser), SizeIs(1));
}

TEST_F(FirebaseClientTest, SaysWhoAsksAndAboutWhom) {
    services.Client->SetLanguage("de");
    Await(services.Players->Get({}));
    // A player id given by the caller is kept, while the call before, without one, is filled in
    // with the player's own, p-1.
    Await(services.Players->Get({.playerId = "p-2"}));
    Await(services.Shop->GetItems({{}, "googlePlay", "", 100, ""}));
    const auto players = cloud.Asked(CloudPaths::GetPlayer);
    EXPECT_EQ(players[0].Body, R"({"data":{"playerId":"p-1","userId":null,"gametoken":"token 1","lang":"de"}})");
    EXPECT_THAT(players[1].Body, HasSubstr(R"("playerId":"p-2")"));
    EXPECT_EQ(players[1].Headers.at("lang"), "de");
    const auto items = cloud.Asked(CloudPaths::GetShopItems).at(0);
    // For the shop the player is named in the query and is null in the body.
    EXPECT_EQ(items.Target, "/shop-getItems?playerId=p-1");
    EXPECT_THAT(items.Body, AllOf(HasSubstr(R"("playerId":null)"), HasSubstr(R"("group":null)")));

    // Game results carry the user and the token but no player, and aren't wrapped in "data" as the
    // player request is.
    Complete(services.GameResults->SendGameResult({.gameType = "draw"}, ""));
    EXPECT_THAT(
        cloud.Asked(CloudPaths::SendGameResult).at(0).Body,
        testing::StartsWith(R"({"playerId":null,"userId":"u-1","gametoken":"token 1","lang":null,"gameType":"draw")"));

    EXPECT_TRUE(Complete(services.Host->CheckHostReachability()).IsCompletedSuccessfully());
    const auto check = cloud.Asked(CloudPaths::HealthCheck).at(0);
    EXPECT_EQ(check.Method, "GET");
    EXPECT_FALSE(check.Headers.contains("gametoken"));
}

}  // namespace
}  // namespace Tavrinomek::Common
