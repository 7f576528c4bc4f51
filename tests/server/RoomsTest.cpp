#include <filesystem>

#include <gtest/gtest.h>

#include "platform/web/Http.h"
#include "tests/server/Players.h"
#include "tests/server/TestServer.h"

namespace Tavrinomek::Common {
namespace {

using namespace Engine;
using News = std::vector<std::string>;

class RoomsTest : public testing::Test {
protected:
    ServerAddress Address() const { return _server->Address(); }

    std::shared_ptr<Server> _server = StartTestServer({.Address = {.Port = 0}});
    Player _ann{"ann", Address()};
    Player _bob{"bob", Address()};
    Player _eve{"eve", Address()};
};

TEST_F(RoomsTest, WhoeverComesLaterHearsTheWholeGameInOrder) {
    Meet(_ann, _bob);
    _ann.Say("deal", true);
    _ann.Say("good luck");
    EXPECT_EQ(_bob.HearUntil("ann*: good luck"), (News{"ann*: deal", "ann*: good luck"}));
    _bob.Say("bob's move", true);
    _bob.Client.LeaveRoom();
    EXPECT_EQ(_ann.HearUntil("bob left me the room"), (News{"bob: bob's move", "bob left me the room"}));

    EXPECT_EQ(Await(_bob.Client.JoinRoom("home")), RoomAnswer::Done);
    _ann.HearUntil("bob entered");
    EXPECT_EQ(_bob.Client.Me()->Number, 3);
    _ann.Client.ClearCachedEvents(1);
    _ann.Say("deal again", true);
    EXPECT_EQ(_bob.HearUntil("ann*: deal again"),
              (News{"out", "joined home", "ann*: deal", "bob: bob's move", "ann*: deal again"}));

    _ann.Client.Disconnect();
    EXPECT_EQ(_bob.HearUntil("ann left me the room"), News{"ann left me the room"});
    ASSERT_EQ(_eve.Connect(), RoomAnswer::Done);
    ASSERT_EQ(Await(_eve.Client.JoinRoom("home")), RoomAnswer::Done);
    EXPECT_EQ(_eve.HearUntil("ann*: deal again"), (News{"joined home", "ann*: deal again"}));
}

TEST_F(RoomsTest, FindsTheOldestRoomThatFits) {
    struct Case {
        const char* Name;
        bool IsVisible;
        RoomProperties Properties;
        uint8_t Capacity = 2;
    };
    const RoomProperties wanted{{"GameId", "draw"}, {"MaxScore", 100}};
    const std::vector<Case> rooms{{"hidden", false, wanted},
                                  {"other game", true, {{"GameId", "block"}, {"MaxScore", 100}}},
                                  {"other type", true, {{"GameId", "draw"}, {"MaxScore", int64_t(100)}}},
                                  {"closed", true, wanted},
                                  {"for three", true, wanted, 3},
                                  {"fits", true, {{"GameId", "draw"}, {"MaxScore", 100}, {"InviteLink", ""}}},
                                  {"younger", true, wanted}};
    std::deque<Player> hosts;
    for (const auto& room : rooms) {
        Player& host = hosts.emplace_back(room.Name, Address());
        ASSERT_EQ(host.Connect(), RoomAnswer::Done);
        const Room made{
            .Name = room.Name, .Capacity = room.Capacity, .IsVisible = room.IsVisible, .Properties = room.Properties};
        ASSERT_EQ(Await(host.Client.CreateRoom(made)), RoomAnswer::Done);
        if (host.Name == "closed") host.Client.SetRoomOpen(false);
    }
    ASSERT_EQ(_ann.Connect(), RoomAnswer::Done);
    ASSERT_EQ(Await(_ann.Client.JoinRandomRoom(wanted, 2)), RoomAnswer::Done);
    EXPECT_EQ(_ann.Client.CurrentRoom()->Name, "fits");
    EXPECT_EQ(_ann.Client.CurrentRoom()->Properties, rooms[5].Properties);

    ASSERT_EQ(_bob.Connect(), RoomAnswer::Done);
    EXPECT_EQ(Await(_bob.Client.JoinRoom("fits")), RoomAnswer::RoomFull);
    EXPECT_EQ(Await(_bob.Client.JoinRoom("closed")), RoomAnswer::RoomClosed);
    EXPECT_EQ(Await(_bob.Client.JoinRoom("nowhere")), RoomAnswer::NoSuchRoom);
    EXPECT_EQ(Await(_bob.Client.CreateRoom({.Name = "fits", .Capacity = 2})), RoomAnswer::NameTaken);
    EXPECT_EQ(Await(_bob.Client.JoinRoom("hidden")), RoomAnswer::Done);

    ASSERT_EQ(_eve.Connect("another version"), RoomAnswer::Done);
    EXPECT_EQ(Await(_eve.Client.JoinRandomRoom({}, 2)), RoomAnswer::NoSuchRoom);
    EXPECT_EQ(Await(_eve.Client.CreateRoom({.Name = "fits", .Capacity = 2})), RoomAnswer::Done);
}

TEST_F(RoomsTest, TwoWhoReturnToTheirRoomAtTheSameMomentMeetThere) {
    for (Player* player : {&_ann, &_bob}) {
        ASSERT_EQ(player->Connect(), RoomAnswer::Done);
        ASSERT_EQ(Await(player->Client.JoinRoom("home")), RoomAnswer::NoSuchRoom);
    }
    EXPECT_EQ(Await(_ann.Client.CreateRoom({.Name = "home", .Capacity = 2})), RoomAnswer::Done);
    EXPECT_EQ(Await(_bob.Client.CreateRoom({.Name = "home", .Capacity = 2})), RoomAnswer::Done);
    EXPECT_EQ(_bob.Client.CurrentRoom()->Players.size(), 2u);
}

TEST_F(RoomsTest, ANameThatIsChosenOnTheWayIntoTheRoomCounts) {
    ASSERT_EQ(_ann.Connect(), RoomAnswer::Done);
    const auto created = _ann.Client.CreateRoom({.Name = "home", .Capacity = 2});
    _ann.Client.SetNickname("Annie");
    ASSERT_EQ(Await(created), RoomAnswer::Done);
    EXPECT_EQ(_ann.Client.Me()->Nickname, "Annie");
    _ann.HearUntil("ann is Annie");
}

TEST_F(RoomsTest, OnlyTheMasterClosesTheRoomAndAllHearItBeforeWhatFollows) {
    Meet(_ann, _bob);
    _bob.Client.SetRoomOpen(false);
    _bob.Client.SetNickname("Bobby");
    _ann.HearUntil("bob is Bobby");
    EXPECT_TRUE(_ann.Client.CurrentRoom()->IsOpen);
    _ann.Client.SetRoomOpen(false);
    _ann.Say("start");
    EXPECT_EQ(_bob.HearUntil("ann*: start"), (News{"bob is Bobby", "closed", "ann*: start"}));
    _bob.Say("ready");
    EXPECT_EQ(_ann.HearUntil("bob: ready"), News{"bob: ready"}) << "the master gets no echo";
}

TEST_F(RoomsTest, AnIdBelongsToItsKeyAndReplacesItsDeadConnection) {
    Meet(_ann, _bob);
    Player again{"bob", Address()};
    EXPECT_EQ(again.Connect("1", "a guess"), RoomAnswer::LoginRefused);
    EXPECT_EQ(again.Client.State(), RoomClientState::Disconnected);
    EXPECT_EQ(again.Connect(), RoomAnswer::Done);
    EXPECT_EQ(_ann.HearUntil("bob left me the room"), News{"bob left me the room"});
    EXPECT_EQ(_bob.HearUntil("disconnected"), (News{"out", "disconnected"}));
    EXPECT_EQ(Await(again.Client.JoinRoom("home")), RoomAnswer::Done);
}

TEST_F(RoomsTest, EveryoneHearsThatTheServerIsGone) {
    Meet(_ann, _bob);
    ASSERT_EQ(_eve.Connect(), RoomAnswer::Done);
    _server.reset();
    const auto joined = _eve.Client.JoinRoom("home");
    FrameLoop::Instance().RunFor(35);  // it may come back
    EXPECT_EQ(_ann.HearUntil("disconnected"), (News{"the link is cut", "out", "disconnected"}));
    EXPECT_EQ(Await(joined), RoomAnswer::TimedOut);
    EXPECT_EQ(_eve.Connect(), RoomAnswer::NoServer);
}

TEST_F(RoomsTest, ALaterRequestOvertakesAnEarlierOne) {
    Meet(_ann, _bob);
    ASSERT_EQ(_eve.Connect(), RoomAnswer::Done);
    const auto first = _eve.Client.CreateRoom({.Name = "first", .Capacity = 2});
    EXPECT_FALSE(_eve.Client.IsConnectedAndReady());
    const auto second = _eve.Client.CreateRoom({.Name = "second", .Capacity = 2});
    EXPECT_EQ(Await(second), RoomAnswer::Done);
    EXPECT_EQ(first.Result(), RoomAnswer::Abandoned);
    EXPECT_EQ(_eve.HearUntil("joined second"), News{"joined second"});
    ASSERT_EQ(Await(_eve.Client.CreateRoom({.Name = "first", .Capacity = 2})), RoomAnswer::Done) << "no trace is left";
}

TEST_F(RoomsTest, AConnectionGivenUpOnTheWayEnds) {
    const auto countOpenFiles = [] {
        return std::distance(std::filesystem::directory_iterator("/proc/self/fd"),
                             std::filesystem::directory_iterator());
    };
    ASSERT_EQ(_ann.Connect(), RoomAnswer::Done);
    const auto countForOne = countOpenFiles();
    _ann.Client.Disconnect();
    for (int frames = 0; frames < 20; ++frames) {
        _ann.Client.Connect({"1", "ann", "key"}).Forget();
        for (int frame = 0; frame < frames; ++frame) FrameLoop::Instance().RunFrame(0);
        _ann.Client.Disconnect();
    }
    EXPECT_TRUE(RunUntil([&] { return countOpenFiles() <= countForOne; }));
}

TEST_F(RoomsTest, AServedPortIsLeftToItsServer) {
    ServerSettings taken;
    taken.Address = Address();
    EXPECT_EQ(Server::Start(taken), nullptr);
}

// The machine's address in the network is another one of loopback here.
TEST_F(RoomsTest, OnlyFriendsAtAPrivateTableComeInFromTheNetwork) {
    ServerSettings settings{.Address = {.Port = 0}, .FindAddressForFriends = [] { return "127.0.0.2"; }};
    settings.Functions.Add("/wallet", [](const auto&) { return HttpRouter::Response(); });
    const auto server = StartTestServer(std::move(settings));
    const ServerAddress inside = server->Address();
    const ServerAddress outside{"127.0.0.2", inside.Port};
    Player host("host", inside);
    Player other("other", inside);
    Player guest("guest", outside);
    const auto comesIn = [&] { return guest.Connect() == RoomAnswer::Done; };
    const RoomProperties draw{{"GameId", "draw"}};

    ASSERT_EQ(other.Connect(), RoomAnswer::Done);
    ASSERT_EQ(Await(other.Client.CreateRoom({.Name = "public", .Capacity = 2, .Properties = draw})), RoomAnswer::Done);
    FrameLoop::Instance().RunFor(0.5);
    EXPECT_FALSE(comesIn());
    ASSERT_EQ(host.Connect(), RoomAnswer::Done);
    ASSERT_EQ(Await(host.Client.CreateRoom({.Name = "private", .Capacity = 2, .IsVisible = false})), RoomAnswer::Done);
    EXPECT_TRUE(RunUntil(comesIn));

    EXPECT_EQ(Await(guest.Client.CreateRoom({.Name = "own", .Capacity = 2})), RoomAnswer::NoSuchRoom);
    EXPECT_EQ(Await(guest.Client.JoinRandomRoom(draw, 2)), RoomAnswer::NoSuchRoom);
    EXPECT_EQ(Await(guest.Client.JoinRoom("public")), RoomAnswer::NoSuchRoom);
    EXPECT_EQ(Await(guest.Client.CreateRoom({.Name = "public", .Capacity = 2})), RoomAnswer::NoSuchRoom);
    EXPECT_EQ(Await(guest.Client.JoinRoom("private")), RoomAnswer::Done);
    const auto ask = [](const ServerAddress& address) {
        return Await(SendHttp({.Address = address.HttpAddress() + "/wallet"})).Status;
    };
    EXPECT_EQ(ask(inside), 200);
    EXPECT_NE(ask(outside), 200);

    host.Client.LeaveRoom();
    guest.HearUntil("host left me the room");
    guest.Client.LeaveRoom();
    EXPECT_TRUE(RunUntil([&] {
        FrameLoop::Instance().RunFrame(0.05);
        return guest.Client.State() == RoomClientState::Disconnected;
    }));
    EXPECT_FALSE(comesIn());
}

}  // namespace
}  // namespace Tavrinomek::Common
