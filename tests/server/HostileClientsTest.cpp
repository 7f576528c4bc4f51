#include <csignal>
#include <filesystem>
#include <fstream>
#include <future>

#include <boost/asio/connect.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/read.hpp>
#include <boost/asio/write.hpp>
#include <boost/beast/websocket.hpp>
#include <gtest/gtest.h>
#include <netinet/tcp.h>
#include <sys/socket.h>
#include <sys/syscall.h>
#include <unistd.h>

#include "base/Random.h"
#include "base/UniqueId.h"
#include "platform/rooms/RoomMessages.h"
#include "server/Limits.h"
#include "tests/server/Players.h"
#include "tests/server/TestServer.h"

namespace Tavrinomek::Common {
namespace {

using namespace Engine;
using News = std::vector<std::string>;
namespace asio = boost::asio;
using asio::ip::tcp;
using namespace std::chrono_literals;

// A connection that does what no client of ours would. It blocks.
class RawConnection {
public:
    explicit RawConnection(const ServerAddress& server, const char* from = "127.0.0.1", bool isNarrow = false) {
        _socket.open(tcp::v4());
        const int bytes = 1'000;  // at a time; so the network keeps little of what isn't read
        if (isNarrow) {
            setsockopt(_socket.native_handle(), IPPROTO_TCP, TCP_MAXSEG, &bytes, sizeof bytes);
            _socket.set_option(asio::socket_base::receive_buffer_size(bytes));
        }
        _socket.bind({asio::ip::make_address(from), 0});
        _socket.connect({asio::ip::make_address(server.Host), server.Port});
        _socket.set_option(tcp::no_delay(true));
    }

    // As much as the server still takes.
    void Write(const std::string& bytes) {
        boost::system::error_code ended;
        asio::write(_socket, asio::buffer(bytes), ended);
    }

    std::string ReadToEnd() {
        std::string answer;
        boost::system::error_code end;
        asio::read(_socket, asio::dynamic_buffer(answer), end);
        return answer;
    }

    // Doesn't block.
    bool HasEnded() {
        std::array<char, 4096> ignored;
        boost::system::error_code failure;
        _socket.non_blocking(true);
        _socket.read_some(asio::buffer(ignored), failure);
        return failure && failure != asio::error::would_block;
    }

    // Goes on as a client of the rooms.
    void EnterRooms(const LinkMessage& link = {NewUniqueId()}) {
        _webSocket.handshake("localhost", "/rooms");
        Note(EncodeMessage(link));
    }
    void EnterRoom(const std::string& secret = NewUniqueId()) {
        EnterRooms(LinkMessage{secret});
        Send(LoginMessage{"1", "eve", "key"});
        Send(JoinRoomMessage{1, "home"});
    }
    void Note(const std::string& text) {
        boost::system::error_code ended;
        _webSocket.text(true);
        _webSocket.write(asio::buffer(text), ended);
    }
    template <class Message>
    void Send(const Message& message) {
        _webSocket.binary(true);
        _webSocket.write(asio::buffer(EncodeMessage(message)));
    }
    // All messages up to the end, or to the one that holds the text. Answers pings meanwhile.
    void ReadMessages(const std::string& last = "") {
        std::string received;
        boost::system::error_code end;
        const auto isThere = [&] { return !last.empty() && received.find(last) != std::string::npos; };
        while (!end && !isThere()) {
            auto buffer = asio::dynamic_buffer(received);
            _webSocket.read(buffer, end);
        }
    }

private:
    asio::io_context _io;
    tcp::socket _socket{_io};
    boost::beast::websocket::stream<tcp::socket&> _webSocket{_socket};
};

// A thread of this process, found by its name, that stands still for as long as this lives.
class HeldThread {
public:
    explicit HeldThread(const std::string& name) {
        if (socketpair(AF_UNIX, SOCK_STREAM, 0, Ends) != 0) throw std::runtime_error("no sockets");
        std::signal(SIGUSR1, [](int) {
            PassByte(write, Ends[0]);
            PassByte(read, Ends[0]);
            PassByte(write, Ends[0]);
        });
        for (const auto& thread : std::filesystem::directory_iterator("/proc/self/task")) {
            std::string found;
            std::ifstream(thread.path() / "comm") >> found;
            if (found == name) syscall(SYS_tgkill, getpid(), std::stoi(thread.path().filename()), SIGUSR1);
        }
        PassByte(read, Ends[1]);
    }
    ~HeldThread() {
        PassByte(write, Ends[1]);
        PassByte(read, Ends[1]);
        for (const int end : Ends) close(end);
    }

private:
    template <class Call>
    static void PassByte(Call call, int end) {
        char byte = 0;
        if (call(end, &byte, 1) != 1) std::abort();
    }

    static inline int Ends[2];  // the thread waits at the first one
};

class HostileClientsTest : public testing::Test {
protected:
    explicit HostileClientsTest(ServerSettings settings = {.LongestSilence = 2s, .LongestPause = 60s})
        : _settings(std::move(settings)) {}

    std::unique_ptr<Server> StartServer() {
        ServerSettings settings = _settings;
        settings.Address.Port = 0;
        settings.Functions.Add("/greet", [](const HttpRouter::Request& request) {
            return HttpRouter::Response{201, request.Headers.at("lang") + " " + request.Body};
        });
        return Server::Start(std::move(settings));
    }

    void SetUp() override { Meet(_ann, _bob, 3); }

    void EnterRoom(RawConnection& eve, const std::string& secret = NewUniqueId()) {
        eve.EnterRoom(secret);
        _ann.HearUntil("eve entered");
        _bob.HearUntil("eve entered");
    }

    const ServerSettings _settings;
    std::unique_ptr<Server> _server = StartServer();
    Player _ann{"ann", _server->Address()};
    Player _bob{"bob", _server->Address()};
};

TEST_F(HostileClientsTest, NobodyElseNoticesWhatIsNoMessage) {
    std::deque<RawConnection> connections;
    const auto open = [&]() -> RawConnection& { return connections.emplace_back(_server->Address()); };
    std::string noise(100'000, '\0');
    for (char& byte : noise) byte = char(Random::Instance().Range(0, 256));

    open().Write(noise);
    open().Write("GET /rooms HTTP/1.1\r\nUpgra");
    open().Write("POST /greet HTTP/1.1\r\nContent-Length: 99999999999\r\n\r\n");
    std::string longHead = "POST /greet HTTP/1.1\r\n";
    for (int line = 0; line < 100; ++line) longHead += "a:\r\n";
    open().Write(longHead + "\r\n");
    RawConnection& noisy = open();
    noisy.EnterRooms();
    noisy.Write(noise);
    RawConnection& half = open();
    half.EnterRooms();
    half.Write("\x82\xfe\x10");
    RawConnection& huge = open();
    huge.EnterRooms();
    huge.Write(std::string("\x82\xff\x7f\xff\xff\xff\xff\xff\xff\xff", 10) + noise);

    _ann.Say("still here?");
    EXPECT_EQ(_bob.HearUntil("ann*: still here?").size(), 1u);
    for (auto& connection : connections) EXPECT_TRUE(RunUntil([&] { return connection.HasEnded(); }));
    _bob.Say("yes");
    EXPECT_EQ(_ann.HearUntil("bob: yes").size(), 1u);
}

TEST(SilentClient, IsGivenUp) {
    const auto server = StartTestServer({.Address = {.Port = 0}});
    Player ann{"ann", server->Address()};
    Player bob{"bob", server->Address()};
    Meet(ann, bob, 3);
    RawConnection eve(server->Address());
    const auto entering = std::async(std::launch::async, [&] { eve.EnterRoom(); });
    ann.HearUntil("eve entered");
    EXPECT_EQ(ann.HearInTime("eve left me the room"), (News{"eve is away", "eve left me the room"}));
}

TEST_F(HostileClientsTest, WhoeverAnswersPingsButNeverLogsInIsGivenUp) {
    RawConnection eve(_server->Address());
    eve.EnterRooms();
    eve.ReadMessages();
}

Task<bool> FindsTheRoom(RoomClient& client, std::string room) {
    co_await client.JoinRoom(room);
    co_return client.CurrentRoom() != nullptr;
}

TEST_F(HostileClientsTest, WhoeverEntersARoomFindsItAlsoWhenItIsLostInThatMoment) {
    RawConnection eve(_server->Address());
    eve.EnterRooms();
    eve.Send(LoginMessage{"1", "eve", "key"});
    eve.Send(CreateRoomMessage{1, "table", 2, true, {}});
    eve.ReadMessages("table");
    const auto isFound = FindsTheRoom(_ann.Client, "table");
    FrameLoop::Instance().RunFrame(0);
    eve.ReadMessages("ann");
    _server.reset();
    EXPECT_TRUE(Await(isFound));
}

// Waits for those whom a busy machine holds up.
struct PatientServerTest : HostileClientsTest {
    PatientServerTest()
        : HostileClientsTest({.LongestSilence = 60s, .LongestPause = 60s, .BytesPerSecond = 256 * 1024}) {}
};

TEST_F(PatientServerTest, AFloodCostsNobodyElseTheConnection) {
    RawConnection slow(_server->Address());  // hasn't read yet
    EnterRoom(slow);
    for (int i = 0; i < 1000; ++i) _ann.Say(std::string(32 * 1024, 'x'));
    const auto end = std::chrono::steady_clock::now() + std::chrono::milliseconds(700);
    RunUntil([&] { return std::chrono::steady_clock::now() > end; });
    EXPECT_EQ(_ann.Client.CurrentRoom()->Players.size(), 3u);
}

// Each of them brings one more message.
TEST_F(PatientServerTest, NobodyGetsAheadOfTheirPaceWithNewConnections) {
    RawConnection eve(_server->Address());
    EnterRoom(eve, "secret");
    std::deque<RawConnection> connections;
    for (int takeUp = 1; takeUp <= 100; ++takeUp) {
        auto& next = connections.emplace_back(_server->Address());
        next.EnterRooms({"secret", takeUp, true});
        next.Send(RaiseEventMessage{1, false, std::string(32 * 1024, 'x')});
        const auto end = std::chrono::steady_clock::now() + 5ms;
        RunUntil([&] { return std::chrono::steady_clock::now() > end; });
    }
    EXPECT_LT(_ann.News.size(), 50u);
}

// The server takes turns between them and everybody else, and ends while most are still there.
TEST_F(PatientServerTest, WhoeverComesWithACrowdIsServedToo) {
    Server::AllowManyConnections();
    for (const char* name : {"carol", "dave"}) {
        std::deque<RawConnection> crowd;
        while (crowd.size() < AddressLimits::ServedAtOnce) crowd.emplace_back(_server->Address());
        Player player(name, _server->Address());
        ASSERT_EQ(player.Connect(), RoomAnswer::Done);
        ASSERT_EQ(Await(player.Client.JoinRoom("home")), RoomAnswer::Done);
        player.Say("hello");
        EXPECT_EQ(_ann.HearUntil(player.Name + ": hello").back(), player.Name + ": hello");
        if (player.Name == "dave") _server.reset();
    }
}

// Takes everything at once.
struct HurriedServerTest : HostileClientsTest {
    HurriedServerTest() : HostileClientsTest({.LongestPause = 60s, .BytesPerSecond = 1 << 30}) {}
};

TEST_F(HurriedServerTest, AClientThatDoesNotReadIsGivenUpBeforeItFillsTheMemory) {
    for (const std::string eveIs : {"there", "away", "lying"}) {
        SCOPED_TRACE(eveIs);
        constexpr bool isNarrow = true;
        auto eve = std::make_optional<RawConnection>(_server->Address(), "127.0.0.1", isNarrow);
        EnterRoom(*eve);
        if (eveIs == "away") eve.reset();  // her place is kept
        const std::string long_(32 * 1024, 'x');
        const size_t enough = 2 * PaceLimits::UnsentBytes / long_.size();
        const auto hasEveLeft = [&] { return _ann.Client.CurrentRoom()->Players.size() == 2; };
        size_t count = 0;
        const bool isGivenUp = RunUntil([&] {
            const bool hasBobHeardAll = _bob.News.size() == count;  // Bob reads, but may be slow
            if (hasBobHeardAll && count < enough) {
                _ann.Say(long_);
                ++count;
                if (eveIs == "lying") eve->Note(std::to_string(count));  // as if she had read it
            }
            return hasEveLeft();
        });
        EXPECT_TRUE(isGivenUp);
        EXPECT_TRUE(RunUntil([&] { return _bob.News.size() == count + 1; })) << "all of it, and that eve left";
        _bob.News.clear();
    }
}

TEST_F(HostileClientsTest, ALinkGoesOnOnlyForWhoHoldsItsSecretAndCountsRight) {
    RawConnection eve(_server->Address());
    EnterRoom(eve, "secret");
    const auto isRefused = [&](const LinkMessage& link) {
        RawConnection other(_server->Address());
        other.EnterRooms(link);
        return RunUntil([&] { return other.HasEnded(); });
    };
    EXPECT_TRUE(isRefused({"a guess", 1, true}));
    EXPECT_TRUE(isRefused({"secret", 0})) << "opened twice";

    RawConnection again(_server->Address());
    again.EnterRooms({"secret", 2});
    EXPECT_TRUE(RunUntil([&] { return eve.HasEnded(); }));
    EXPECT_TRUE(isRefused({"secret", 1})) << "out of order";
    EXPECT_TRUE(isRefused({"secret", 2})) << "taken up twice";
    again.Note("0");
    again.Send(RaiseEventMessage{1, false, "still me"});
    EXPECT_EQ(_ann.HearUntil("eve: still me"), News{"eve: still me"});
    again.Note("1000000");
    EXPECT_EQ(_ann.HearUntil("eve left me the room"), News{"eve left me the room"});
}

TEST_F(HostileClientsTest, NothingCountsThatComesAfterABrokenRule) {
    RawConnection eve(_server->Address());
    EnterRoom(eve);
    auto hold = std::make_optional<HeldThread>("rooms");
    for (int count = 0; count < 2; ++count) eve.Send(LoginMessage{"1", "eve", "key"});
    eve.Send(JoinRoomMessage{1, "home"});
    hold.reset();
    EXPECT_EQ(_ann.HearUntil("eve left me the room").size(), 1u);
    _bob.Say("alone again");
    EXPECT_EQ(_ann.HearUntil("bob: alone again"), News{"bob: alone again"});
}

TEST_F(HostileClientsTest, AnAnswerThatComesTooLateLeavesNobodyInTheRoom) {
    Player eve{"eve", _server->Address()};
    ASSERT_EQ(eve.Connect(), RoomAnswer::Done);
    auto hold = std::make_optional<HeldThread>("rooms");
    const auto joined = eve.Client.JoinRoom("home");
    FrameLoop::Instance().RunFor(9.9);
    EXPECT_FALSE(joined.IsCompleted());
    FrameLoop::Instance().RunFor(0.2);
    EXPECT_EQ(joined.Result(), RoomAnswer::TimedOut);

    hold.reset();
    const auto isAboutLink = [](const std::string& news) { return news.starts_with("the link is"); };
    auto heard = _ann.HearUntil("eve left me the room");
    std::erase_if(heard, isAboutLink);
    EXPECT_EQ(heard, (News{"eve entered", "eve left me the room"}));
    EXPECT_EQ(Await(eve.Client.JoinRoom("nowhere")), RoomAnswer::NoSuchRoom);
    EXPECT_TRUE(std::ranges::all_of(eve.News, isAboutLink));
}

// The machine's address in the network is another one of loopback here.
TEST_F(HostileClientsTest, AGameHasRoomForAFewGuestsOnlyAndWhoeverSitsAtATableStays) {
    const auto server = Server::Start({.Address = {.Port = 0}, .FindAddressForFriends = [] { return "127.0.0.2"; }});
    Player host("host", server->Address());
    Player guest("guest", {"127.0.0.2", server->Address().Port});
    ASSERT_EQ(host.Connect(), RoomAnswer::Done);
    ASSERT_EQ(Await(host.Client.CreateRoom({.Name = "table", .Capacity = 2, .IsVisible = false})), RoomAnswer::Done);
    EXPECT_TRUE(RunUntil([&] { return guest.Connect() == RoomAnswer::Done; }));
    guest.Client.Disconnect();
    RawConnection invited(guest.Client.Server());
    invited.EnterRooms();
    invited.Send(LoginMessage{"1", "friend", "key"});
    invited.Send(JoinRoomMessage{1, "table"});
    invited.ReadMessages("joined");

    std::deque<RawConnection> strangers;
    const auto connect = [&]() -> RawConnection& { return strangers.emplace_back(guest.Client.Server()); };
    while (strangers.size() < 3 * GuestLimits::Connections) {
        connect();
        connect().Write("GET /rooms HTTP/1.1\r\nUpgra");
        connect().EnterRooms({"a guess", 1, true});  // is refused, and doesn't answer the goodbye
    }
    const auto countLetIn = [&] { return std::ranges::count_if(strangers, [](auto& one) { return !one.HasEnded(); }); };
    EXPECT_TRUE(RunUntil([&] { return countLetIn() == GuestLimits::Connections - 1; })) << countLetIn();
    EXPECT_FALSE(invited.HasEnded());
}

TEST_F(HostileClientsTest, CloudFunctionsAnswerOnTheSamePort) {
    const auto ask = [&](const std::string& path, const std::string& line = "Lang: de") {
        RawConnection client(_server->Address());
        client.Write("POST " + path + " HTTP/1.1\r\nConnection: close\r\n" + line + "\r\nContent-Length: 2\r\n\r\nhi");
        return client.ReadToEnd();
    };
    EXPECT_TRUE(ask("/greet?loud").starts_with("HTTP/1.1 201 Created"));
    EXPECT_TRUE(ask("/greet").ends_with("\r\n\r\nde hi"));
    EXPECT_TRUE(ask("/unknown").starts_with("HTTP/1.1 404"));
    EXPECT_TRUE(ask("/rooms").starts_with("HTTP/1.1 404"));
    EXPECT_EQ(ask("/unknown", "Origin: https://example.org"), "") << "a web page that the player looks at";
}

TEST(CloudFunctions, WhoeverCallsWithACrowdWaitsBehindItAndNobodyElseDoes) {
    std::string callers;
    ServerSettings settings{.Address = {.Port = 0}, .HasThreads = false};
    settings.Functions.Add("/call", [&](const HttpRouter::Request& request) {
        callers += request.Address.back();
        return HttpRouter::Response();
    });
    const auto server = Server::Start(std::move(settings));
    std::deque<RawConnection> connections;
    for (const char* from : {"127.0.0.5", "127.0.0.5", "127.0.0.5", "127.0.0.5", "127.0.0.6", "127.0.0.5", "127.0.0.4"})
        connections.emplace_back(server->Address(), from).Write("POST /call HTTP/1.1\r\n\r\n");
    RunUntil([&] {
        server->Work(0);
        return callers.size() == connections.size();
    });
    EXPECT_EQ(callers, "4565555");
}

TEST(CloudFunctions, WhoeverHasTooManyUnderWayGetsNoAnswerToTheNextAndNobodyElseNotices) {
    Server::AllowManyConnections();
    std::atomic<size_t> waiting = 0;
    std::atomic<bool> isBusy = true;
    ServerSettings settings{.Address = {.Port = 0}};
    settings.Functions.Add("/call", [&](const HttpRouter::Request& request) {
        const bool mustWait = isBusy && request.Address == "127.0.0.5";
        if (mustWait && !request.IsAskedAgain) ++waiting;
        return HttpRouter::Response{.ComesLater = mustWait};
    });
    const auto server = Server::Start(std::move(settings));
    std::deque<RawConnection> callers;
    const auto call = [&](const char* from) {
        callers.emplace_back(server->Address(), from).Write("POST /call HTTP/1.1\r\nConnection: close\r\n\r\n");
    };
    while (callers.size() < AddressLimits::Calls) call("127.0.0.5");
    ASSERT_TRUE(RunUntil([&] { return waiting == AddressLimits::Calls; }));
    call("127.0.0.5");
    EXPECT_EQ(callers.back().ReadToEnd(), "");
    call("127.0.0.6");
    EXPECT_TRUE(callers.back().ReadToEnd().starts_with("HTTP/1.1 200"));
    isBusy = false;
    EXPECT_TRUE(callers.front().ReadToEnd().starts_with("HTTP/1.1 200"));
}

TEST(CloudFunctions, WhoeverDoesNotReadTheirAnswersTakesNoPlaceFromTheirNeighbours) {
    Server::AllowManyConnections();
    std::atomic<size_t> answered = 0;
    ServerSettings settings{.Address = {.Port = 0}, .LongestSilence = 1h};
    settings.Functions.Add("/call", [&](const HttpRouter::Request&) {
        ++answered;
        return HttpRouter::Response{.Body = std::string(100'000, 'x')};
    });
    const auto server = Server::Start(std::move(settings));
    std::deque<RawConnection> strangers;
    const std::string call = "POST /call HTTP/1.1\r\nConnection: close\r\n\r\n";
    while (strangers.size() < AddressLimits::Calls)
        strangers.emplace_back(server->Address(), "127.0.0.5", true).Write(call);
    ASSERT_TRUE(RunUntil([&] { return answered == AddressLimits::Calls; }));
    EXPECT_TRUE(RunUntil([&] {
        RawConnection neighbour(server->Address(), "127.0.0.5");
        neighbour.Write(call);
        return neighbour.ReadToEnd().starts_with("HTTP/1.1 200");
    }));
}

}  // namespace
}  // namespace Tavrinomek::Common
