/*
 * Plays a websocket server on a second thread while the test's own thread runs a RoomClient
 * against it. Host takes the client through its first two messages, after which each test sends
 * the room state and whatever should be held back, refused or cut short. The client lives in an
 * inner block, so it is gone before the server thread is joined. That order matters, because the
 * server may be waiting for the connection to end.
 */
#include <future>
#include <thread>

#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/write.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/websocket/stream.hpp>
#include <gtest/gtest.h>

#include "base/Log.h"
#include "platform/rooms/RoomClient.h"
#include "platform/rooms/RoomMessages.h"
#include "tests/base/Waiting.h"

namespace Engine {
namespace {

namespace asio = boost::asio;
using asio::ip::tcp;

// Lets one client in, and answers its search for a room with anything.
class Host {
public:
    // Each step blocks until the client has done its part: connection, websocket handshake, first
    // message, then, after the welcome, the second. When the constructor returns, the client is
    // waiting for the answer to its JoinRoom call.
    explicit Host(tcp::acceptor& acceptor) : _client(acceptor.accept()) {
        _client.accept();
        _client.binary(true);
        ReadMessage();
        Write(EncodeMessage(WelcomeMessage()));
        ReadMessage();
    }

    bool Write(const std::string& message) {
        _client.write(asio::buffer(message), _end);
        return !_end;
    }
    // Goes past the websocket layer straight to the socket, so the bytes must already be complete
    // frames.
    bool WriteFrames(const std::string& frames) {
        asio::write(_client.next_layer(), asio::buffer(frames), _end);
        return !_end;
    }
    void WaitForEnd() {
        while (!_end) ReadMessage();
    }

private:
    // Skips text messages, so that none of them passes for the binary message being waited for.
    // The content is not looked at.
    void ReadMessage() {
        do _client.read(_received, _end);
        while (!_end && _client.got_text());
    }

    boost::beast::websocket::stream<tcp::socket> _client;
    boost::beast::flat_buffer _received;
    boost::system::error_code _end;
};

// A game that stands as it did long ago invites a move that is no longer possible.
TEST(SlowServer, ShowsNoGameAsItWasLongAgo) {
    struct Listener : RoomListener {
        void OnJoinedRoom() override { News += "joined "; }
        void OnEvent(const RoomEvent& event) override { News += event.Payload + ' '; }
        std::string News;
    };
    // The last 2 announces two missed events. "one" and "two" make up that number, and "three" is
    // an event after them.
    const JoinedMessage joined{2, 1, {.Name = "table", .Capacity = 2, .Players = {{1, "ann"}}}, 2};
    const auto event = [](const char* payload) { return EncodeMessage(EventMessage{1, "bob", true, payload}); };
    asio::io_context io;
    tcp::acceptor acceptor(io, {asio::ip::address_v4::loopback(), 0});
    std::promise<void> later;
    std::thread server([&] {
        Host host(acceptor);
        for (const auto& message : {EncodeMessage(joined), event("one")}) host.Write(message);
        // Holds the second missed event back until the test has seen what the client does with
        // just the first.
        later.get_future().wait();
        for (const auto& message : {event("two"), event("three")}) host.Write(message);
        host.WaitForEnd();
    });
    {
        Listener listener;
        RoomClient client;
        client.AddListener(listener);
        client.SetServer({"127.0.0.1", acceptor.local_endpoint().port()});
        EXPECT_EQ(Await(client.Connect({"1", "ann", "key"})), RoomAnswer::Done);
        const auto entering = client.JoinRoom("table");
        EXPECT_TRUE(RunUntil([&] { return client.CurrentRoom() != nullptr; }));
        for (int frame = 0; frame < 20; ++frame) FrameLoop::Instance().RunFrame(0.01);
        // The room is already known, but "one" is kept back and the join stays open until the
        // second missed event has come. Then the events are told in order.
        EXPECT_EQ(listener.News, "joined ");
        EXPECT_FALSE(entering.IsCompleted());
        later.set_value();
        EXPECT_EQ(Await(entering), RoomAnswer::Done);
        EXPECT_TRUE(RunUntil([&] { return listener.News == "joined one two three "; })) << listener.News;
    }
    server.join();
}

// A link may lead to any server.
TEST(HostileServer, IsLeftBeforeItHoldsUpTheGame) {
    // Seats stay at 2 whatever the player count, so enter(3) already describes an impossible room,
    // while enter(2) is a full but proper one.
    const auto enter = [](int playerCount, int missedEvents = 0) {
        JoinedMessage joined{2, 1, {.Name = "table", .Capacity = 2}, missedEvents};
        for (int number = 1; number <= playerCount; ++number) joined.State.Players.push_back({number, "player"});
        return EncodeMessage(joined);
    };
    // Three of these make 600,000 characters of names. The fourth announced event never comes, so
    // the client has to leave while it is still collecting.
    const std::string missed = EncodeMessage(EventMessage{1, std::string(200'000, 'e')});
    const std::pair<const char*, std::vector<std::string>> cases[] = {
        {"more players than seats", {enter(3)}},
        {"60,000 players", {enter(60'000)}},
        {"millions of events that were missed", {enter(2, 5'000'000)}},
        {"large names of who caused them", {enter(2, 4), missed, missed, missed}},
        {"one more comes in", {enter(2), EncodeMessage(PlayerEnteredMessage{{3, "third"}})}},
        {"a message of 15 MB", {enter(2), EncodeMessage(EventMessage{1, "eve", true, std::string(15'000'000, 'x')})}},
    };
    const LogCapture log;
    for (const auto& [what, answers] : cases) {
        SCOPED_TRACE(what);
        asio::io_context io;
        tcp::acceptor acceptor(io, {asio::ip::address_v4::loopback(), 0});
        std::thread server([&] {
            Host host(acceptor);
            for (const auto& answer : answers) host.Write(answer);
            host.WaitForEnd();
        });
        {
            RoomClient client;
            client.SetServer({"127.0.0.1", acceptor.local_endpoint().port()});
            EXPECT_EQ(Await(client.Connect({"1", "ann", "key"})), RoomAnswer::Done);
            // The answer to the join is of no interest here; what counts is that the client ends
            // the connection by itself.
            client.JoinRoom("table").Forget();
            EXPECT_TRUE(RunUntil([&] { return client.State() == RoomClientState::Disconnected; }));
        }
        server.join();
    }
}

TEST(HostileServer, IsLeftWhileItFloodsTheGame) {
    constexpr int flood = 500;
    // Written by the server thread and read here only after join(), so the two never touch it at
    // the same time.
    int received = 0;
    asio::io_context io;
    tcp::acceptor acceptor(io, {asio::ip::address_v4::loopback(), 0});
    std::thread server([&] {
        Host host(acceptor);
        host.Write(EncodeMessage(JoinedMessage{2, 1, {.Name = "table", .Capacity = 2, .Players = {{1, "ann"}}}}));
        const std::string message = EncodeMessage(PlayerLeftMessage{9});
        // Each frame is the byte for a whole binary message, one length byte and the message. A
        // single length byte is enough only below 126 bytes. 500 such blocks are at least 30 MB.
        std::string frames;  // together, so that they take longer to read than to send
        while (frames.size() < 60'000) frames.append("\x82").append(1, char(message.size())).append(message);
        while (received < flood && host.WriteFrames(frames)) ++received;
    });
    {
        RoomClient client;
        client.SetServer({"127.0.0.1", acceptor.local_endpoint().port()});
        EXPECT_EQ(Await(client.Connect({"1", "ann", "key"})), RoomAnswer::Done);
        EXPECT_EQ(Await(client.JoinRoom("table")), RoomAnswer::Done);
    }
    server.join();
    // The client's destruction must make a write fail before all 500 blocks are through; otherwise
    // it would have read the flood to its end.
    EXPECT_LT(received, flood);
}

}  // namespace
}  // namespace Engine
