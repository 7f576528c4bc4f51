#include <gmock/gmock.h>

#include "platform/device/DataFolder.h"
#include "tests/server/BadNetwork.h"
#include "tests/server/Players.h"
#include "tests/server/TestServer.h"

namespace Tavrinomek::Common {
namespace {

using namespace Engine;
using News = std::vector<std::string>;

// Ann has a bad network, Bob a good one.
class HealingLinks : public testing::Test {
protected:
    static std::shared_ptr<Server> StartServer(uint16_t port = 0) {
        return StartTestServer({.Address = {.Port = port}, .Folder = DataFolder::Path() / "server"});
    }

    void SetUp() override { Meet(_ann, _bob); }

    std::shared_ptr<Server> _server = StartServer();
    BadNetwork _network{_server->Address()};
    Player _ann{"ann", _network.Address()};
    Player _bob{"bob", _server->Address()};
};

TEST_F(HealingLinks, NothingIsLostAndNothingComesTwice) {
    const std::pair<const char*, std::function<void()>> cases[] = {
        {"an outage", [&] { _network.Cut(); }},
        {"another address", [&] { _network.ChangeAddress(); }},
        {"the connection is reset", [&] { _network.Reset(); }},
        {"another address after an outage", [&] { _network.Cut(), _network.ChangeAddress(); }},
    };
    for (const auto& [what, happens] : cases) {
        SCOPED_TRACE(what);
        _ann.Say("before");
        _bob.Say("before");
        happens();
        News annsLines{"ann*: before"};
        News bobsLines{"bob: before"};
        for (int line = 0; line < 30; ++line) {
            const std::string text = std::to_string(line);
            _ann.Say(text);
            _bob.Say(text);
            annsLines.push_back("ann*: " + text);
            bobsLines.push_back("bob: " + text);
            if (line % 10 == 0) FrameLoop::Instance().RunFor(1);
        }
        _network.Heal();
        const auto isNotice = [](const std::string& news) { return news.find(" is ") != std::string::npos; };
        auto heardByAnn = _ann.HearInTime(bobsLines.back());
        auto heardByBob = _bob.HearInTime(annsLines.back());
        std::erase_if(heardByAnn, isNotice);
        std::erase_if(heardByBob, isNotice);
        EXPECT_EQ(heardByAnn, bobsLines);
        EXPECT_EQ(heardByBob, annsLines);
    }
}

TEST_F(HealingLinks, ARoomOutlivesARestartOfTheServer) {
    _ann.Say("deal", true);
    _bob.HearUntil("ann*: deal");
    const uint16_t port = _server->Address().Port;
    _server.reset();
    _ann.Say("where are you?");
    _bob.Say("here");
    _server = StartServer(port);
    EXPECT_EQ(_ann.HearInTime("bob: here").back(), "bob: here");
    EXPECT_EQ(_bob.HearInTime("ann*: where are you?").back(), "ann*: where are you?");
    _bob.Client.LeaveRoom();
    ASSERT_EQ(Await(_bob.Client.JoinRoom("home")), RoomAnswer::Done);
    EXPECT_EQ(_bob.HearUntil("ann*: deal").back(), "ann*: deal");
}

TEST_F(HealingLinks, BothSeeWhoIsAwayAndBack) {
    _network.Cut();
    EXPECT_EQ(_ann.HearInTime("the link is cut"), News{"the link is cut"});
    EXPECT_EQ(_bob.HearInTime("ann is away"), News{"ann is away"});
    _network.Heal();
    EXPECT_EQ(_ann.HearInTime("the link is back"), News{"the link is back"});
    EXPECT_EQ(_bob.HearInTime("ann is ann"), News{"ann is ann"});
}

TEST_F(HealingLinks, AFriendWhoIsCutOffKeepsTheirSeatAtAPrivateTable) {
    Player eve("eve", _server->Address());
    ASSERT_EQ(eve.Connect(), RoomAnswer::Done);
    _ann.Client.SetRoomVisible(false);
    _bob.HearUntil("open");
    const auto loseAnn = [&] {
        _network.Cut();
        _bob.HearInTime("ann left me the room");
        EXPECT_EQ(Await(eve.Client.JoinRoom("home")), RoomAnswer::RoomFull);
        _network.Heal();
        _ann.HearInTime("disconnected");
    };
    loseAnn();
    ASSERT_EQ(_ann.Connect(), RoomAnswer::Done);
    EXPECT_EQ(Await(_ann.Client.JoinRoom("home")), RoomAnswer::Done);
    loseAnn();
    _bob.Client.SetRoomOpen(true);  // invites somebody else
    EXPECT_TRUE(RunUntil([&] { return Await(eve.Client.JoinRoom("home")) == RoomAnswer::Done; }));
}

TEST_F(HealingLinks, WhoeverTalksOnNoticesAnOutageAsSoon) {
    _network.Cut();
    const double start = Clock::Instance().RealSinceStart();
    PassTimeUntil([&] {
        _ann.Say("do you hear me?");
        return !_ann.News.empty();
    });
    EXPECT_EQ(_ann.News, News{"the link is cut"});
    EXPECT_LT(Clock::Instance().RealSinceStart() - start, 6);
}

TEST_F(HealingLinks, APlaceIsKeptOnlyForAWhile) {
    _network.Cut();
    EXPECT_EQ(_bob.HearInTime("ann left me the room"), (News{"ann is away", "ann left me the room"}));
    _network.Heal();
    EXPECT_EQ(_ann.HearInTime("disconnected"), (News{"the link is cut", "out", "disconnected"}));
    EXPECT_EQ(_ann.Connect(), RoomAnswer::Done);
    EXPECT_EQ(Await(_ann.Client.JoinRoom("home")), RoomAnswer::Done);
}

}  // namespace
}  // namespace Tavrinomek::Common
