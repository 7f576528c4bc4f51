#include <gmock/gmock.h>

#include "cloud/FirebaseService.h"
#include "cloud/HostProvider.h"
#include "platform/device/DataFolder.h"
#include "platform/device/Device.h"
#include "platform/device/OpenedLink.h"
#include "repositories/FirebaseRepository.h"
#include "repositories/HostRepository.h"
#include "repositories/HostSettingsRepository.h"
#include "tests/base/Waiting.h"
#include "tests/repositories/FakeCloud.h"

namespace Tavrinomek::Common {
namespace {

struct HostsTest : testing::Test {
    HostsTest() { FakeCloud::PutInto(services, cloud); }

    std::shared_ptr<FakeCloud> cloud = std::make_shared<FakeCloud>();
    DominoesCloudServices services;
    std::shared_ptr<DefaultHostProvider> hosts = std::make_shared<DefaultHostProvider>("http://start");
    HostSettingsRepository settings{services, hosts};
};

TEST_F(HostsTest, AnotherHostMeansSigningInAnew) {
    struct Step {
        void (HostSettingsRepository::*Set)(const std::string&);
        const char* Host;
        const char* InEffect;
        int Cleared;
    };
    const Step steps[] = {{&HostSettingsRepository::SetDefaultHost, "", "http://start", 0},
                          {&HostSettingsRepository::SetDefaultHost, "http://remote", "http://remote", 1},
                          {&HostSettingsRepository::SetActiveHost, "http://remote", "http://remote", 1},
                          {&HostSettingsRepository::SetDefaultHost, "http://other", "http://remote", 1},
                          {&HostSettingsRepository::SetActiveHost, "http://start", "http://start", 2}};
    for (const auto& step : steps) {
        (settings.*step.Set)(step.Host);
        EXPECT_EQ(hosts->GetHost(), step.InEffect);
        EXPECT_EQ(cloud->Cleared, step.Cleared);
    }
    EXPECT_TRUE(settings.GetCloudHosts()[0].IsActive);
    EXPECT_FALSE(settings.GetCloudHosts()[1].IsActive);
}

TEST_F(HostsTest, AHostIsReachableWhenItAnswers) {
    Device::Instance().HasNetwork = [] { return true; };
    const auto repository = std::make_shared<HostRepository>(services, hosts);
    EXPECT_FALSE(Await(repository->GetHostReachability()));
    cloud->Answers["CheckHost"] = "{}";
    EXPECT_TRUE(Await(repository->GetHostReachability()));
    Device::Instance().HasNetwork = [] { return false; };
    EXPECT_FALSE(Await(repository->GetHostReachability()));
}

TEST(Links, AnInvitationLeadsToTheFriendsRoom) {
    const auto repository = std::make_shared<FirebaseRepository>();
    EXPECT_TRUE(repository->LastReceivedDynamicLink().IsNone());
    std::vector<std::string> rooms;
    repository->OnReceiveDynamicLink().Subscribe(
        Bind([&](const DynamicLinkPayload& payload) { rooms.push_back(payload.LobbyRoomId); }));

    const DynamicLinkPayload invitation{{}, DynamicLinkType::LobbyInvite, "Ann's room"};
    const auto link = Await(repository->CreateDynamicLink(invitation));
    ASSERT_TRUE(link);
    for (const char* end : {" See you there", ".", ", ok?", ")", "\"", "”", "»", ">", "!!", "**", "…", ";see you"}) {
        SCOPED_TRACE(end);
        OpenedLink::Leave(DataFolder::Path(), "Come and play!\n" + *link + end);
        FrameLoop::Instance().RunFor(1.1);
        EXPECT_THAT(std::exchange(rooms, {}), testing::ElementsAre("Ann's room"));
        EXPECT_EQ(repository->LastReceivedDynamicLink().LinkType, DynamicLinkType::LobbyInvite);
        repository->FollowDynamicLink("Ann's room");
        EXPECT_TRUE(repository->LastReceivedDynamicLink().IsNone());
    }
}

}  // namespace
}  // namespace Tavrinomek::Common
