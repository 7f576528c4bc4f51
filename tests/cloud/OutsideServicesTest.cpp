#include <gmock/gmock.h>

#include "base/Files.h"
#include "cloud/FacebookService.h"
#include "cloud/FirebaseService.h"
#include "platform/device/DataFolder.h"
#include "platform/device/OpenedLink.h"
#include "tests/base/Waiting.h"

namespace Tavrinomek::Common {
namespace {

using testing::IsEmpty;

// A file that does not exist reads as empty text, so "" also means that no event has been written
// yet.
std::string ReadEvents() { return ReadFile(DataFolder::Path() / "events").value_or(""); }

std::shared_ptr<FirebaseService> MakeFirebase(ServiceBehaviour behaviour = {}) {
    return std::make_shared<FirebaseService>(
        std::make_shared<DesktopPlatform>(DesktopPlatform::Settings{behaviour, "events"}));
}

TEST(FirebaseService, EventsWaitForThePlatform) {
    const auto firebase = MakeFirebase();
    firebase->LogEvent("first", {{"a", "1"}});
    firebase->LogEvent("second", {});
    EXPECT_EQ(ReadEvents(), "");
    const auto start = firebase->Initialize();
    // The second call comes while the first start may still be running. Once it is complete, the
    // first has to be complete too.
    EXPECT_TRUE(Complete(firebase->Initialize()).IsCompletedSuccessfully() && start.IsCompleted());
    firebase->LogEvent("third", {});
    EXPECT_EQ(ReadEvents(), "{\"event\":\"first\",\"a\":\"1\"}\n{\"event\":\"second\"}\n{\"event\":\"third\"}\n");
}

TEST(FirebaseService, APlatformInTroubleHoldsNobodyUp) {
    // Each service made below reads this same file, so its content has to be in place before the
    // config is asked for.
    const auto writeConfig = [](const char* text) { ReplaceFile(DataFolder::Path() / "remote-config.json", text); };
    writeConfig(R"({"app_default_game_info_enabled": "0"})");
    struct Case {
        ServiceBehaviour Behaviour;
        std::string GameInfo;  // the player's own value, before the one that comes with the game
        bool HasLink;
    };
    const Case cases[] = {{{}, "0", true}, {{.Refuses = true}, "", false}, {{.Fails = true}, "", false}};
    for (const auto& one : cases) {
        const auto firebase = MakeFirebase(one.Behaviour);
        EXPECT_EQ(Await(firebase->GetRemoteConfig())["app_default_game_info_enabled"], one.GameInfo);
        EXPECT_EQ(Await(firebase->CreateDynamicLinkAsync({"https://example.org"})).has_value(), one.HasLink);
        EXPECT_TRUE(Complete(firebase->InitializeRemoteNotifications()).IsCompletedSuccessfully());
    }

    // The platform takes 11 seconds for each answer. The config is asked for after the start and
    // has to be there 10.1 seconds later, before the platform could have answered, so it is empty.
    const auto slow = MakeFirebase({.AnswersAfter = 11});
    const auto start = slow->Initialize();
    FrameLoop::Instance().RunFor(11.1);
    ASSERT_TRUE(start.IsCompleted());
    const auto config = slow->GetRemoteConfig();
    FrameLoop::Instance().RunFor(10.1);
    EXPECT_THAT(config.Result(), IsEmpty());

    // Text that is not valid JSON gives an empty config, just as a missing answer does.
    writeConfig("{");
    EXPECT_THAT(Await(MakeFirebase()->GetRemoteConfig()), IsEmpty());
}

TEST(FirebaseService, BringsTheLinksThatOpenTheGame) {
    const auto firebase = MakeFirebase();
    std::vector<std::string> links;
    firebase->OnReceiveDynamicLink().Subscribe(Bind([&](const std::string& link) { links.push_back(link); }));
    // This link is left before the service starts, so the start itself has to bring it to the
    // subscriber.
    OpenedLink::Leave(DataFolder::Path(), "https://example.org/?a=1");
    EXPECT_TRUE(Complete(firebase->Initialize()).IsCompletedSuccessfully());
    FrameLoop::Instance().RunFor(0.1);
    EXPECT_EQ(firebase->LastReceivedDynamicLink(), "https://example.org/?a=1");

    // From a second start of the game.
    for (const char* link : {"file:///etc/passwd", "https://example.org/?a=2"}) {
        // Each link gets 1.1 seconds of frames to be noticed before the next is left. The file
        // link is dropped, and only web links reach the subscriber.
        OpenedLink::Leave(DataFolder::Path(), link);
        FrameLoop::Instance().RunFor(1.1);
    }
    EXPECT_THAT(links, testing::ElementsAre("https://example.org/?a=1", "https://example.org/?a=2"));
}

TEST(FacebookService, LogsInOnlyWhoHasAnAccountAndNeverFails) {
    struct Case {
        AccountOfSettings::Settings Settings;
        std::string UserId;
    };
    const SocialAccount ann{"7", "Ann", "https://example.org/ann.png"};
    // Without an account the login gives an empty id, with Ann's it gives "7", and with a failing
    // platform it is empty again although the account is there.
    const Case cases[] = {{{}, ""}, {{{}, ann}, "7"}, {{{.Fails = true}, ann}, ""}};
    for (const auto& one : cases) {
        const auto facebook = std::make_shared<FacebookService>(std::make_shared<AccountOfSettings>(one.Settings));
        EXPECT_EQ(Await(facebook->GetMyFacebookProfile()).Id, "");
        EXPECT_EQ(Await(facebook->Login()).UserId, one.UserId);
        EXPECT_EQ(Await(facebook->GetMyFacebookProfile()).Id, one.UserId);
        facebook->Logout();
        EXPECT_FALSE(facebook->IsLoggedIn());
    }
}

TEST(FacebookService, EventsWaitForTheNetwork) {
    const auto facebook = std::make_shared<FacebookService>(
        std::make_shared<AccountOfSettings>(AccountOfSettings::Settings{.File = "events"}));
    facebook->LogEvent("first", {});
    EXPECT_EQ(ReadEvents(), "");
    // The second start also reports success, but must not write the waiting event again.
    for (int i = 0; i < 2; ++i) EXPECT_TRUE(Await(facebook->Initialize()));
    EXPECT_EQ(ReadEvents(), "{\"event\":\"first\"}\n");
}

}  // namespace
}  // namespace Tavrinomek::Common
