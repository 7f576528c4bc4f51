/*
 * Checks when a RoomClient answers and when it calls its listeners, offline and against servers
 * that are absent or silent. The client's calls only set things going; listeners hear of them in a
 * later frame, which the tests run by hand. Listener writes down what it hears, and Take() empties
 * that list, so each check sees what came since the one before.
 */
#include "platform/rooms/RoomClient.h"

#include <boost/asio/ip/tcp.hpp>
#include <gtest/gtest.h>

#include "base/FrameLoop.h"
#include "base/Log.h"

namespace Engine {
namespace {

// Notes each call; `Then` runs inside the one named last.
struct Listener : RoomListener {
    explicit Listener(RoomClient& client) : Client(client) { Client.AddListener(*this); }
    ~Listener() { Client.RemoveListener(*this); }

    void OnReady() override { Note("ready"); }
    void OnDisconnected(RoomAnswer why) override { Note(fmt::format("disconnected {}", int(why))); }
    void OnJoinedRoom() override { Note("joined " + Client.CurrentRoom()->Name); }
    void OnLeftRoom() override { Note("left"); }
    void OnPlayerChanged(const RoomPlayer& player) override { Note("changed " + player.Nickname); }

    void Note(std::string call) {
        Calls.push_back(std::move(call));
        // Then is emptied before it runs, so it runs once, even if it throws or leads to another
        // note.
        if (Then) std::exchange(Then, nullptr)();
    }
    std::vector<std::string> Take() { return std::exchange(Calls, {}); }

    RoomClient& Client;
    std::vector<std::string> Calls;
    std::function<void()> Then;
};

using Calls = std::vector<std::string>;

class RoomClientTest : public testing::Test {
protected:
    void Frame() { FrameLoop::Instance().RunFrame(0.1); }

    // Must stand before the listener, which signs on in its constructor and signs off in its
    // destructor and so needs a living client at both ends.
    RoomClient _client;
    Listener _listener{_client};
};

TEST_F(RoomClientTest, IsAloneInItsRoomWithoutAServer) {
    _client.SetNickname("Ann");
    _client.GoOffline();
    EXPECT_FALSE(_client.IsConnectedAndReady());
    // The room may be asked for before "ready" has been told; the next frame brings both, in that
    // order.
    const auto created = _client.CreateRoom({.Name = "home", .Capacity = 2, .Properties = {{"MaxScore", 100}}});
    EXPECT_EQ(_client.CurrentRoom(), nullptr);
    EXPECT_TRUE(_listener.Take().empty()) << "nothing calls back inside a call";
    Frame();
    EXPECT_EQ(created.Result(), RoomAnswer::Done);
    EXPECT_EQ(_listener.Take(), (Calls{"ready", "joined home"}));
    ASSERT_TRUE(_client.Me());
    EXPECT_EQ(_client.Me()->Nickname, "Ann");
    EXPECT_TRUE(_client.IsMaster());
    EXPECT_EQ(_client.JoinRoom("another").Result(), RoomAnswer::NoSuchRoom);

    _client.Disconnect();
    // The room is gone as soon as Disconnect() returns, while the listener hears of it a frame
    // later.
    EXPECT_EQ(_client.CurrentRoom(), nullptr);
    EXPECT_TRUE(_client.IsMaster());
    Frame();
    EXPECT_EQ(_listener.Take(), (Calls{"left", "disconnected 1"}));
}

TEST_F(RoomClientTest, TellsOnlyThoseWhoListenedAndStillDo) {
    const LogCapture log;
    auto leaving = std::make_unique<Listener>(_client);
    Listener staying(_client);
    // The first listener destroys the second in the middle of the round and then throws. The third
    // must still be told, and the exception ends up in the log.
    _listener.Then = [&] {
        leaving.reset();
        throw std::runtime_error("a broken screen");
    };
    _client.GoOffline();
    // Signs on after GoOffline() but before the frame that tells of it, and so hears nothing: the
    // listeners are those of the moment when it happened.
    Listener late(_client);
    Frame();
    EXPECT_EQ(staying.Take(), Calls{"ready"});
    EXPECT_EQ(late.Take(), Calls());
    EXPECT_TRUE(log.Contains("a broken screen"));
}

TEST_F(RoomClientTest, SaysNothingMoreOfARoomThatAListenerLeft) {
    Listener second(_client);
    _client.GoOffline();
    _client.CreateRoom({.Name = "home", .Capacity = 2}).Forget();
    Frame();
    _listener.Take();
    second.Take();
    _listener.Then = [&] { _client.LeaveRoom(); };
    _client.SetNickname("Bob");
    Frame();
    EXPECT_EQ(_listener.Take(), (Calls{"changed Bob", "left"}));
    // The first listener leaves the room before the second has heard of the new name, so that news
    // is dropped for the second and only "left" reaches it.
    EXPECT_EQ(second.Take(), Calls{"left"});
}

TEST_F(RoomClientTest, AnswersAtOnceWhenThereIsNoServer) {
    const LogCapture log;
    _client.SetServer({"127.0.0.1", 1});
    const auto connected = _client.Connect({"1", "ann", "key"});
    const auto joined = _client.JoinRoom("home");
    // Frames of length 0 let no game time pass, so the answer comes from the failed connection and
    // not from a time limit.
    for (int frame = 0; frame < 100 && !connected.IsCompleted(); ++frame) FrameLoop::Instance().RunFrame(0);
    EXPECT_EQ(connected.Result(), RoomAnswer::NoServer);
    EXPECT_EQ(joined.Result(), RoomAnswer::NotConnected);
    EXPECT_EQ(_listener.Take(), Calls{"disconnected 3"});
    EXPECT_TRUE(log.Contains("127.0.0.1:1"));
}

TEST_F(RoomClientTest, DoesNotWaitForAServerThatSaysNothing) {
    boost::asio::io_context io;
    // Listens but never accepts: the system may complete the connection, yet nobody answers the
    // handshake.
    const boost::asio::ip::tcp::acceptor deaf(io, {boost::asio::ip::address_v4::loopback(), 0});
    _client.SetServer({"127.0.0.1", deaf.local_endpoint().port()});
    const auto connected = _client.Connect({"1", "ann", "key"});
    FrameLoop::Instance().RunFrame(60);  // the process was stopped, and nobody could answer
    // The frame of 60 seconds hardly counts towards the limit: the client still waits 8.9 seconds
    // after it and gives up before 9.1.
    FrameLoop::Instance().RunFor(8.9);
    EXPECT_FALSE(connected.IsCompleted());
    FrameLoop::Instance().RunFor(0.2);
    EXPECT_EQ(connected.Result(), RoomAnswer::TimedOut);
    EXPECT_EQ(_client.State(), RoomClientState::Disconnected);
}

}  // namespace
}  // namespace Engine
