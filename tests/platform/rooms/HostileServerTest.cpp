#include <future>
#include <thread>

#include <boost/asio/ip/tcp.hpp>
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

// Lets one client in, and answers its search for a room with anything, and later with the rest.
void ServeOne(tcp::acceptor& acceptor, const std::vector<std::string>& answers, std::future<void> later = {},
              const std::vector<std::string>& rest = {}) {
    boost::beast::websocket::stream<tcp::socket> client(acceptor.accept());
    client.accept();
    client.binary(true);
    boost::beast::flat_buffer received;
    boost::system::error_code end;
    const auto readMessage = [&] {
        do client.read(received, end);
        while (!end && client.got_text());
    };
    readMessage();
    client.write(asio::buffer(EncodeMessage(WelcomeMessage())), end);
    readMessage();
    for (const auto& answer : answers) client.write(asio::buffer(answer), end);
    if (later.valid()) later.wait();
    for (const auto& answer : rest) client.write(asio::buffer(answer), end);
    while (!end) readMessage();
}

// A game that stands as it did long ago invites a move that is no longer possible.
TEST(SlowServer, ShowsNoGameAsItWasLongAgo) {
    struct Listener : RoomListener {
        void OnJoinedRoom() override { News += "joined "; }
        void OnEvent(const RoomEvent& event) override { News += event.Payload + ' '; }
        std::string News;
    };
    const JoinedMessage joined{2, 1, {.Name = "table", .Capacity = 2, .Players = {{1, "ann"}}}, 2};
    const auto event = [](const char* payload) { return EncodeMessage(EventMessage{1, "bob", true, payload}); };
    asio::io_context io;
    tcp::acceptor acceptor(io, {asio::ip::address_v4::loopback(), 0});
    std::promise<void> later;
    std::thread server([&] {
        ServeOne(acceptor, {EncodeMessage(joined), event("one")}, later.get_future(), {event("two"), event("three")});
    });
    {
        Listener listener;
        RoomClient client;
        client.AddListener(listener);
        client.SetServer({"127.0.0.1", acceptor.local_endpoint().port()});
        EXPECT_EQ(Await(client.Connect({"1", "ann", "key"})), RoomAnswer::Done);
        EXPECT_EQ(Await(client.JoinRoom("table")), RoomAnswer::Done);
        for (int frame = 0; frame < 20; ++frame) FrameLoop::Instance().RunFrame(0.01);
        EXPECT_EQ(listener.News, "joined ");
        later.set_value();
        EXPECT_TRUE(RunUntil([&] { return listener.News == "joined one two three "; })) << listener.News;
    }
    server.join();
}

// A link may lead to any server.
TEST(HostileServer, IsLeftBeforeItHoldsUpTheGame) {
    const auto enter = [](int playerCount, int missedEvents = 0) {
        JoinedMessage joined{2, 1, {.Name = "table", .Capacity = 2}, missedEvents};
        for (int number = 1; number <= playerCount; ++number) joined.State.Players.push_back({number, "player"});
        return EncodeMessage(joined);
    };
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
        std::thread server([&] { ServeOne(acceptor, answers); });
        {
            RoomClient client;
            client.SetServer({"127.0.0.1", acceptor.local_endpoint().port()});
            EXPECT_EQ(Await(client.Connect({"1", "ann", "key"})), RoomAnswer::Done);
            client.JoinRoom("table").Forget();
            EXPECT_TRUE(RunUntil([&] { return client.State() == RoomClientState::Disconnected; }));
        }
        server.join();
    }
}

}  // namespace
}  // namespace Engine
