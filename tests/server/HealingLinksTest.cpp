#include <gmock/gmock.h>

#include "platform/device/DataFolder.h"
#include "server/Server.h"
#include "tests/server/BadNetwork.h"
#include "tests/server/Players.h"

namespace Tavrinomek::Common {
namespace {

using namespace Engine;
using namespace std::chrono_literals;
using News = std::vector<std::string>;

// Ann has a bad network, Bob a good one.
class HealingLinks : public testing::Test {
protected:
    static std::unique_ptr<Server> StartServer(uint16_t port = 0) {
        return Server::Start({.Address = {.Port = port},
                              .Folder = DataFolder::Path() / "server",
                              .LongestPause = 2s,
                              .LongestAbsence = 3s});
    }

    void SetUp() override { Meet(_ann, _bob); }

    // Everything heard up to the given news, while time passes.
    static News HearInTime(Player& player, const std::string& news) {
        RunUntil([&] {
            FrameLoop::Instance().RunFrame(0.02);
            std::this_thread::sleep_for(1ms);
            return std::ranges::count(player.News, news) > 0;
        });
        return player.HearUntil(news);
    }

    std::unique_ptr<Server> _server = StartServer();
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
        auto heardByAnn = HearInTime(_ann, bobsLines.back());
        auto heardByBob = HearInTime(_bob, annsLines.back());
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
    EXPECT_EQ(HearInTime(_ann, "bob: here").back(), "bob: here");
    EXPECT_EQ(HearInTime(_bob, "ann*: where are you?").back(), "ann*: where are you?");
    _bob.Client.LeaveRoom();
    ASSERT_EQ(Await(_bob.Client.JoinRoom("home")), RoomAnswer::Done);
    EXPECT_EQ(_bob.HearUntil("ann*: deal").back(), "ann*: deal");
}

TEST_F(HealingLinks, BothSeeWhoIsAwayAndBack) {
    _network.Cut();
    EXPECT_EQ(HearInTime(_ann, "the link is cut"), News{"the link is cut"});
    EXPECT_EQ(HearInTime(_bob, "ann is away"), News{"ann is away"});
    _network.Heal();
    EXPECT_EQ(HearInTime(_ann, "the link is back"), News{"the link is back"});
    EXPECT_EQ(HearInTime(_bob, "ann is ann"), News{"ann is ann"});
}

TEST_F(HealingLinks, AFriendWhoIsCutOffKeepsTheirSeatAtAPrivateTable) {
    Player eve("eve", _server->Address());
    ASSERT_EQ(eve.Connect(), RoomAnswer::Done);
    _ann.Client.SetRoomVisible(false);
    _bob.HearUntil("open");
    const auto loseAnn = [&] {
        _network.Cut();
        HearInTime(_bob, "ann left me the room");
        EXPECT_EQ(Await(eve.Client.JoinRoom("home")), RoomAnswer::RoomFull);
        HearInTime(_ann, "disconnected");
        _network.Heal();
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
    const auto start = std::chrono::steady_clock::now();
    RunUntil([&] {
        _ann.Say("do you hear me?");
        FrameLoop::Instance().RunFrame(0.02);
        std::this_thread::sleep_for(1ms);
        return !_ann.News.empty();
    });
    EXPECT_EQ(_ann.News, News{"the link is cut"});
    EXPECT_LT(std::chrono::steady_clock::now() - start, 6s);
}

TEST_F(HealingLinks, APlaceIsKeptOnlyForAWhile) {
    _network.Cut();
    EXPECT_EQ(HearInTime(_bob, "ann left me the room"), (News{"ann is away", "ann left me the room"}));
    _network.Heal();
    EXPECT_EQ(HearInTime(_ann, "disconnected"), (News{"the link is cut", "out", "disconnected"}));
    EXPECT_EQ(_ann.Connect(), RoomAnswer::Done);
    EXPECT_EQ(Await(_ann.Client.JoinRoom("home")), RoomAnswer::Done);
}

}  // namespace
}  // namespace Tavrinomek::Common
