// Players of a test who meet on a real server on loopback.
#pragma once

#include <string>
#include <vector>

#include <gtest/gtest.h>

#include "platform/rooms/RoomClient.h"
#include "tests/base/Waiting.h"

namespace Engine {

// A client that notes what it hears, such as "joined home", "Bob left" or "Ann*: hello" (the star marks the master).
struct Player final : RoomListener {
    Player(const std::string& name, const ServerAddress& server) : Name(name) {
        Client.AddListener(*this);
        Client.SetServer(server);
        Client.SetNickname(name);
    }
    ~Player() { Client.RemoveListener(*this); }

    RoomAnswer Connect(const std::string& version = "1", const std::string& key = "") {
        return Await(Client.Connect({version, Name, key.empty() ? "key of " + Name : key}));
    }
    void Say(const std::string& text, bool isCached = false) { Client.RaiseEvent(1, text, isCached); }

    // Everything heard up to the given news.
    std::vector<std::string> HearUntil(const std::string& news) {
        const auto isHeard = [&] { return std::find(News.begin(), News.end(), news) != News.end(); };
        if (!RunUntil(isHeard)) News.push_back("never: " + news);
        return std::exchange(News, {});
    }

    // The same while time passes.
    std::vector<std::string> HearInTime(const std::string& news) {
        PassTimeUntil([&] { return std::ranges::count(News, news) > 0; });
        return HearUntil(news);
    }

    void OnDisconnected(RoomAnswer) override { News.push_back("disconnected"); }
    void OnLinkChanged() override { News.push_back(Client.IsLinkCut() ? "the link is cut" : "the link is back"); }
    void OnJoinedRoom() override { News.push_back("joined " + Client.CurrentRoom()->Name); }
    void OnLeftRoom() override { News.push_back("out"); }
    void OnRoomChanged() override { News.push_back(Client.CurrentRoom()->IsOpen ? "open" : "closed"); }
    void OnPlayerEntered(const RoomPlayer& player) override { News.push_back(player.UserId + " entered"); }
    void OnPlayerLeft(const RoomPlayer& player) override {
        News.push_back(player.UserId + (Client.IsMaster() ? " left me the room" : " left"));
    }
    void OnPlayerChanged(const RoomPlayer& player) override {
        News.push_back(player.UserId + " is " + (player.IsAway ? "away" : player.Nickname));
    }
    void OnEvent(const RoomEvent& event) override {
        News.push_back(event.SenderId + (event.WasSenderMaster ? "*: " : ": ") + event.Payload);
    }

    std::string Name;
    RoomClient Client;
    std::vector<std::string> News;
};

// Both connect, and the second comes to the first one's room "home".
inline void Meet(Player& first, Player& second, uint8_t capacity = 2) {
    ASSERT_EQ(first.Connect(), RoomAnswer::Done);
    ASSERT_EQ(second.Connect(), RoomAnswer::Done);
    ASSERT_EQ(Await(first.Client.CreateRoom({.Name = "home", .Capacity = capacity})), RoomAnswer::Done);
    ASSERT_EQ(Await(second.Client.JoinRoom("home")), RoomAnswer::Done);
    first.HearUntil(second.Name + " entered");
    second.HearUntil("joined home");
}

}  // namespace Engine
