#include <fstream>

#include <gtest/gtest.h>

#include "platform/device/DataFolder.h"
#include "server/Limits.h"
#include "server/rooms/RoomService.h"

namespace Tavrinomek::Common {
namespace {

using namespace Engine;

struct Connection final : RoomConnection {
    void Send(Message message) override { Heard.push_back(message->substr(0, message->find_first_of(":\n"))); }
    void ExpectBytes(size_t) override {}
    void Close() override { IsClosed = true; }
    const std::string& Address() const override { return Home; }
    std::chrono::milliseconds Idleness() const override { return SinceMessage; }

    std::string Home = "10.0.0.1";
    std::vector<std::string> Heard;  // the kinds of message
    std::chrono::seconds SinceMessage{0};
    bool IsClosed = false;
};

struct RoomOfTwo {
    RoomOfTwo() {
        From(Ann, LoginMessage{"1", "ann", "key"});
        From(Ann, CreateRoomMessage{1, "home", 2});
        From(Bob, LoginMessage{"1", "bob", "key"});
        From(Bob, JoinRoomMessage{1, "home"});
        Ann.Heard.clear();
    }

    template <class Message>
    void From(Connection& client, const Message& message) {
        Service.Receive(client, EncodeMessage(message));
    }

    RoomService Service;
    Connection Ann;
    Connection Bob;
};

TEST(RoomLimits, WhoeverBreaksARuleIsClosedAndTheOthersJustSeeThemLeave) {
    const RoomProperties heavy{{"a", std::string(5'000, 'x')}, {"b", std::string(3'200, 'x')}};
    RoomProperties many;
    for (int key = 0; key < 17; ++key) many[std::to_string(key)] = key;
    const std::string longName(129, 'x');
    const std::pair<const char*, std::string> cases[] = {
        {"no JSON", "\x01\xff{"},
        {"nothing", ""},
        {"no object", "[1]"},
        {"an unknown kind", R"({"steal":{}})"},
        {"a field of another type", R"({"raise":{"Code":"1"}})"},
        {"a code that is no byte", R"({"raise":{"Code":256}})"},
        {"a property of an unknown type", R"({"profile":{"Properties":{"a":[1]}}})"},
        {"a number of more than 32 bits", R"({"profile":{"Properties":{"a":4294967296}}})"},
        {"a second login", EncodeMessage(LoginMessage{"1", "bob", "key"})},
        {"a long nickname", EncodeMessage(ProfileMessage{longName})},
        {"heavy properties", EncodeMessage(ProfileMessage{"bob", heavy})},
        {"many properties", EncodeMessage(ProfileMessage{"bob", many})},
        {"a long event", EncodeMessage(RaiseEventMessage{1, false, std::string(32 * 1024 + 1, 'x')})},
        {"a room for a crowd", EncodeMessage(CreateRoomMessage{.Name = "stage", .Capacity = 9})},
        {"deep lists", R"({"profile":)" + std::string(30'000, '[')},
    };
    for (const auto& [name, message] : cases) {
        SCOPED_TRACE(name);
        RoomOfTwo room;
        room.Service.Receive(room.Bob, message);
        EXPECT_TRUE(room.Bob.IsClosed);
        EXPECT_FALSE(room.Ann.IsClosed);
        EXPECT_EQ(room.Ann.Heard, std::vector<std::string>{R"({"left")"});
    }
}

TEST(RoomLimits, NothingGoesBeforeTheLogin) {
    RoomOfTwo room;
    Connection stranger;
    room.From(stranger, LoginMessage{"1", "", "key"});
    EXPECT_FALSE(stranger.IsClosed);
    EXPECT_EQ(std::exchange(stranger.Heard, {}), std::vector<std::string>{R"({"refused")"});
    room.From(stranger, JoinRoomMessage{1, "home"});
    EXPECT_TRUE(stranger.IsClosed);
    EXPECT_TRUE(stranger.Heard.empty());
}

TEST(RoomLimits, ARoomRemembersOnlySoMuch) {
    RoomOfTwo room;
    const auto countUntilClosed = [&](Connection& client, const std::string& payload) {
        size_t count = 0;
        for (; !client.IsClosed && count < 20'000; ++count) room.From(client, RaiseEventMessage{1, true, payload});
        return count;
    };
    EXPECT_EQ(countUntilClosed(room.Ann, ""), RoomLimits::CachedEvents + 1);
    EXPECT_FALSE(room.Bob.IsClosed);
    room.From(room.Bob, ClearEventsMessage{1});
    EXPECT_EQ(countUntilClosed(room.Bob, std::string(32 * 1024, 'x')), RoomLimits::CachedBytes / (32 * 1024))
        << "heads included";
}

// Otherwise the next move of the other player would cost them the connection, or be missing when they come back.
TEST(RoomLimits, WhoeverFillsTheMemoryOfARoomPaysForIt) {
    for (const bool comesBack : {false, true}) {
        SCOPED_TRACE(comesBack);
        RoomOfTwo room;
        room.From(room.Ann, RaiseEventMessage{1, true, "ann's move"});
        for (size_t count = 1; count < RoomLimits::CachedEvents; ++count) {
            room.From(room.Bob, RaiseEventMessage{1, true});
            if (comesBack && count == RoomLimits::CachedEvents / 2 - 100) {
                room.Service.Forget(room.Bob);
                room.From(room.Bob, LoginMessage{"1", "bob by another name", "key"});
                room.From(room.Bob, JoinRoomMessage{1, "home"});
            }
        }
        EXPECT_FALSE(room.Bob.IsClosed);
        room.From(room.Ann, RaiseEventMessage{1, true, "her next one"});
        EXPECT_FALSE(room.Ann.IsClosed);
        EXPECT_TRUE(room.Bob.IsClosed);

        Connection carol;
        room.From(carol, LoginMessage{"1", "carol", "key"});
        room.From(carol, JoinRoomMessage{1, "home"});
        const auto eventCount = std::count(carol.Heard.begin(), carol.Heard.end(), R"({"event")");
        EXPECT_EQ(eventCount, comesBack ? RoomLimits::CachedEvents / 2 - 98 : 2) << "both moves are there";
    }
}

// By new ids, or by the same ones over and over.
TEST(RoomLimits, SoManyLoginsMakeNobodyForgotten) {
    RoomOfTwo room;
    Connection carol;
    room.From(carol, LoginMessage{"1", "carol", "key"});
    room.Service.Forget(carol);
    for (int i = 0; i <= LoginLimits::RememberedIds; ++i) {
        Connection passerBy;
        room.From(passerBy, LoginMessage{"1", std::to_string(i % 2'000), "key"});
        room.Service.Forget(passerBy);
        ASSERT_EQ(passerBy.Heard, std::vector<std::string>{R"({"welcome")"});
    }
    for (const char* name : {"bob", "carol"}) {
        Connection eve;
        room.From(eve, LoginMessage{"1", name, "eve's key"});
        EXPECT_EQ(eve.Heard, std::vector<std::string>{R"({"refused")"}) << name;
    }
    EXPECT_FALSE(room.Bob.IsClosed);
}

TEST(RoomLimits, ADamagedFileOfKeysKeepsNobodyOut) {
    const auto folder = DataFolder::Path() / "rooms";
    std::filesystem::create_directories(folder);
    const auto damage = [&] { std::ofstream(folder / "Rooms.db") << std::string(20'000, 'x'); };
    damage();
    LoginKeys keys(folder);
    for (const bool isOpen : {false, true}) {
        SCOPED_TRACE(isOpen);
        if (isOpen) damage();
        EXPECT_TRUE(keys.Accept("ann", "key", ""));
        EXPECT_TRUE(keys.Accept("ann", "key", ""));
        EXPECT_FALSE(keys.Accept("ann", "another", ""));
    }
}

// The rooms of one address pay, and there the fuller ones.
TEST(RoomLimits, AllRoomsTogetherRememberOnlySoMuch) {
    RoomOfTwo room;
    room.From(room.Ann, RaiseEventMessage{1, true, "a move"});
    std::deque<Connection> strangers;
    const auto fill = [&](size_t events) {
        Connection& stranger = strangers.emplace_back();
        stranger.Home = "10.0.0.2";
        room.From(stranger, LoginMessage{"1", std::to_string(strangers.size()), "key"});
        room.From(stranger, CreateRoomMessage{1, std::to_string(strangers.size()), 2});
        for (; events > 0; --events) room.From(stranger, RaiseEventMessage{1, true, std::string(32 * 1024, 'x')});
    };
    fill(0);
    for (size_t bytes = 0; bytes < CacheLimits::BytesOfAllRooms; bytes += 7 * 32 * 1024) fill(7);
    const auto closed = std::ranges::count(strangers, true, &Connection::IsClosed);
    EXPECT_GT(closed, 100);
    EXPECT_FALSE(strangers.front().IsClosed);
    EXPECT_FALSE(room.Ann.IsClosed);
    EXPECT_FALSE(room.Bob.IsClosed);
    room.From(room.Ann, RaiseEventMessage{1, true, "another one"});
    EXPECT_FALSE(room.Ann.IsClosed);
}

TEST(RoomLimits, StrangersAreSentToARoomUntilSomebodyHasLeftItAndLastToWhoeverHasLongBeenWaiting) {
    RoomService service;
    std::array<Connection, 4> players;
    const auto say = [&](Connection& player, const auto& message) { service.Receive(player, EncodeMessage(message)); };
    for (size_t i = 0; i < players.size(); ++i) say(players[i], LoginMessage{"1", std::to_string(i), "key"});
    for (size_t i = 0; i < 3; ++i) say(players[i], CreateRoomMessage{1, std::to_string(i), 2});
    players[0].SinceMessage = std::chrono::seconds(20);
    std::vector<ptrdiff_t> met;
    for (int time = 0; time < 4; ++time) {
        for (Connection& player : players) player.Heard.clear();
        say(players[3], JoinRandomRoomMessage{2, {}, 2});
        const std::vector<std::string> visit{R"({"entered")"};
        met.push_back(std::ranges::find(players, visit, &Connection::Heard) - players.begin());
        say(players[3], LeaveRoomMessage());
    }
    EXPECT_EQ(met, (std::vector<ptrdiff_t>{1, 2, 0, 4}));
}

TEST(RoomLimits, ASearchFindsARoomExactlyWhileItWaitsForStrangers) {
    const RoomFlagsMessage closed{false, true};
    const RoomFlagsMessage private_{true, false};
    const RoomFlagsMessage open{true, true};
    struct Case {
        const char* Name;
        std::vector<RoomFlagsMessage> Flags;
        bool HasGuest;
        bool IsFound;
    };
    const Case cases[] = {
        {"new", {}, false, true},
        {"closed", {closed}, false, false},
        {"opened again", {closed, open}, false, true},
        {"private", {private_}, false, false},
        {"no longer private", {private_, open}, false, true},
        {"full", {}, true, false},
    };
    for (const auto& [name, flags, hasGuest, isFound] : cases) {
        for (const bool isRestarted : {false, true}) {
            SCOPED_TRACE(std::string(name) + (isRestarted ? ", after a restart" : ""));
            RoomOfTwo room;
            if (!hasGuest) {
                room.From(room.Ann, CreateRoomMessage{2, "another", 2});
                room.From(room.Bob, LeaveRoomMessage());
            }
            for (const auto& message : flags) room.From(room.Ann, message);
            RoomService later;
            later.Restore(room.Service.SaveRooms());
            for (Connection* player : {&room.Ann, &room.Bob}) later.Restore(*player, *room.Service.Save(*player));
            RoomService& service = isRestarted ? later : room.Service;

            Connection seeker;
            service.Receive(seeker, EncodeMessage(LoginMessage{"1", "seeker", "key"}));
            service.Receive(seeker, EncodeMessage(JoinRandomRoomMessage{1, {}, 2}));
            EXPECT_EQ(seeker.Heard.back(), isFound ? R"({"joined")" : R"({"refused")");
        }
    }
}

// Hosts at one address who begin no game by themselves.
struct Trap {
    explicit Trap(size_t count) : Hosts(count) {
        for (size_t i = 0; i < count; ++i) {
            LogIn(Hosts[i], "10.0.0.9", "host " + std::to_string(i));
            From(Hosts[i], CreateRoomMessage{1, std::to_string(i), 2});
        }
    }

    template <class Message>
    void From(Connection& client, const Message& message) {
        Service.Receive(client, EncodeMessage(message));
    }
    void LogIn(Connection& client, const std::string& address, const std::string& name) {
        client.Home = address;
        From(client, LoginMessage{"1", name, "key"});
    }
    bool Catches(Connection& seeker) {
        From(seeker, JoinRandomRoomMessage{1, {}, 2});
        return seeker.Heard.back() == R"({"joined")";
    }

    RoomService Service;
    std::deque<Connection> Hosts;
};

TEST(RoomLimits, NobodyIsLedToAnAddressWhereSomebodyWaitsInVain) {
    Trap trap(5);
    Connection ann;
    Connection bob;
    Connection neighbour;
    trap.LogIn(ann, "10.0.0.1", "ann");
    trap.LogIn(bob, "10.0.0.2", "bob");
    trap.LogIn(neighbour, "10.0.0.9", "neighbour");
    EXPECT_TRUE(trap.Catches(ann));
    ann.SinceMessage = std::chrono::seconds(1);
    EXPECT_FALSE(trap.Catches(bob));
    EXPECT_TRUE(trap.Catches(neighbour));
    trap.From(trap.Hosts[0], RoomFlagsMessage{false, false});
    EXPECT_TRUE(trap.Catches(bob)) << "the game has begun, though its guest is silent";
}

// Two whose connection breaks as they meet find each other again.
TEST(RoomLimits, WhoeverHasLeftAHostIsLedThereAgainOnlyIfThatOneWasCutOff) {
    for (const bool wasCutOff : {false, true}) {
        Trap trap(2);
        Connection ann;
        trap.LogIn(ann, "10.0.0.2", "ann");
        EXPECT_TRUE(trap.Catches(ann));
        trap.Service.SetAway(trap.Hosts[0], wasCutOff);
        EXPECT_EQ(trap.Catches(ann), wasCutOff);
    }
}

// Otherwise strangers could see to it that honest players are never found.
TEST(RoomLimits, NoVisitorBringsAHostIntoDisrepute) {
    Trap home(1);
    std::deque<Connection> strangers(10);
    for (Connection& stranger : strangers) {
        const std::string name = std::to_string(&stranger - &strangers.front());
        home.LogIn(stranger, "10.0.1." + name, name);
        EXPECT_TRUE(home.Catches(stranger)) << "though the one before has left without a word";
        home.From(stranger, LeaveRoomMessage());
        home.From(home.Hosts[0], CreateRoomMessage{1, "another after " + name, 2});
    }
}

TEST(RoomLimits, OfOneAddressOnlyAFewRoomsWaitForStrangers) {
    Trap trap(100);
    std::deque<Connection> seekers(20);
    for (size_t i = 0; i < seekers.size(); ++i) trap.LogIn(seekers[i], "10.0.0.9", std::to_string(i));
    EXPECT_EQ(std::ranges::count_if(seekers, [&](Connection& seeker) { return trap.Catches(seeker); }),
              AddressLimits::OpenRooms);
}

TEST(RoomLimits, AmongTooManyIdsTheOneUnusedForLongestIsForgotten) {
    const auto folder = DataFolder::Path() / "rooms";
    EXPECT_TRUE(LoginKeys(folder).Accept("id 1", "key", ""));
    SqlDatabase file;
    file.Connect(folder / "Rooms.db");
    file.Execute(
        "WITH RECURSIVE USES(N) AS (SELECT 2 UNION ALL SELECT N + 1 FROM USES WHERE N < ?) "
        "INSERT INTO KEYS SELECT N, 'id ' || N, 'key' FROM USES",
        {LoginLimits::RememberedIds});

    LoginKeys keys(folder);
    EXPECT_TRUE(keys.Accept("id 1", "key", ""));
    EXPECT_TRUE(keys.Accept("a new one", "key", ""));
    EXPECT_FALSE(keys.Accept("id 1", "another key", ""));
    EXPECT_FALSE(keys.Accept("id 3", "another key", ""));
    EXPECT_TRUE(keys.Accept("id 2", "another key", ""));
}

TEST(RoomLimits, NobodyWaitsAtTheDoorWhileAnotherProgramHasTheKeys) {
    const auto folder = DataFolder::Path() / "rooms";
    LoginKeys keys(folder);
    EXPECT_TRUE(keys.Accept("ann", "key", ""));
    SqlDatabase other;
    other.Connect(folder / "Rooms.db");
    other.Execute("BEGIN IMMEDIATE");
    EXPECT_TRUE(keys.Accept("ann", "key", ""));
    EXPECT_FALSE(keys.Accept("ann", "another", ""));
    EXPECT_TRUE(keys.Accept("bob", "key", ""));
}

TEST(RoomLimits, AShortMessageCountsForItsWorkAndForAllThatTheOthersMustRead) {
    RoomOfTwo room;
    const auto costOf = [&](const auto& message) { return room.Service.Receive(room.Bob, EncodeMessage(message)); };
    EXPECT_LT(costOf(RaiseEventMessage{1, false, "a move"}), PaceLimits::LeastBytes);
    room.From(room.Bob, ProfileMessage{"bob", {{"a", std::string(8'000, 'x')}}});
    EXPECT_GT(costOf(JoinRoomMessage{2, "home"}), 8'000 + PaceLimits::BytesOfRequest);

    const JoinRandomRoomMessage search{3, {{"GameId", "draw"}}, 2};
    room.From(room.Ann, LeaveRoomMessage());
    const size_t withoutRooms = costOf(search);
    room.From(room.Ann, CreateRoomMessage{4, "open", 2, true, {}});
    EXPECT_GT(costOf(search), withoutRooms);
}

TEST(RoomLimits, AnEmptyRoomIsForgotten) {
    RoomOfTwo room;
    room.Service.Forget(room.Ann);
    EXPECT_EQ(room.Service.RoomCount(), 1u);
    room.Service.Forget(room.Bob);
    EXPECT_EQ(room.Service.RoomCount(), 0u);
}

}  // namespace
}  // namespace Tavrinomek::Common
