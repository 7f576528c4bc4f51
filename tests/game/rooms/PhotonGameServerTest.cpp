#include <gmock/gmock.h>

#include "base/Log.h"
#include "base/Random.h"
#include "game/rooms/MessageText.h"
#include "storage/database/Database.h"
#include "tests/game/rooms/Table.h"

namespace Tavrinomek::Common {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using testing::ThrowsMessage;

// Notes what it hears; `Then` runs inside the message named last.
struct Listener : IPhotonService {
    void OnRegister(PhotonGameServer&) override { News.push_back("registered"); }
    void OnServerStart() override { News.push_back("start"); }
    void OnServerShutdown() override { News.push_back("shutdown"); }
    void OnReceiveData(const PhotonMessage& message) override {
        News.push_back(fmt::format("{}: {}", message.Code, message.Data));
        if (Then) std::exchange(Then, nullptr)();
    }
    void OnRoomChanged(const PhotonRoom& room) override {
        News.push_back(room.IsUnreachable ? "no room" : fmt::format("{} in room", room.CurrentPlayers()));
    }
    void OnLocalPlayerChanged(const PhotonPlayer& player) override { News.push_back("I am " + player.Nickname); }

    std::vector<std::string> Take() { return std::exchange(News, {}); }

    std::vector<std::string> News;
    std::function<void()> Then;
};
struct SecondListener : Listener {};

std::shared_ptr<Listener> Listen(PhotonGameServer& server) {
    server.RegisterService<Listener>();
    return server.GetService<Listener>();
}

CreateOrJoinRoomForm OfflineForm() { return {.RoomId = "home", .MaxPlayers = 2}; }
CreateOrJoinRoomForm OnlineForm(const std::string& game) {
    return {.Online = true, .MaxPlayers = 2, .Properties = {{"GameId", game}}};
}

class PhotonGameServerTest : public testing::Test {
protected:
    PhotonGameServerTest() {
        _server->SetPlayerName("Ann");
        _first->Take();
    }

    void EnterOfflineRoom() {
        _server->StartServer();
        _server->CreateRoom(OfflineForm()).Forget();
        _first->Take();
    }

    LogCapture _log;
    std::shared_ptr<PhotonGameServer> _server = MakeRoomServer({"127.0.0.1", 1});  // where nobody answers
    std::shared_ptr<Listener> _first = Listen(*_server);
};

TEST_F(PhotonGameServerTest, ServicesHearOfStartStopAndRooms) {
    _server->StartServer();
    _server->StartServer();
    EXPECT_THAT(_first->Take(), ElementsAre("I am Ann", "no room", "start"));
    _server->RegisterService<SecondListener>();
    EXPECT_THAT(_server->GetService<SecondListener>()->Take(), ElementsAre("registered", "start"));

    const auto room = _server->CreateRoom(OfflineForm()).Result();
    EXPECT_EQ(room.Id, "home");
    EXPECT_TRUE(room.IsMaster && room.IsOpen && !room.IsOnline && !room.IsPublic);
    _server->AddBotPlayer({.Name = "Bot"});
    _server->AddBotPlayer({.Name = "one too many"});
    EXPECT_THAT(_first->Take(), ElementsAre("I am Ann", "1 in room", "2 in room"));
    EXPECT_TRUE(_server->IsRoomFilled());

    _server->StopServer();
    _server->StopServer();
    EXPECT_THAT(_first->Take(), ElementsAre("I am Ann", "no room", "shutdown"));
}

TEST_F(PhotonGameServerTest, SaysWhatIsMissing) {
    const auto create = [this] { _server->CreateRoom(OfflineForm()).Result(); };
    const auto post = [this](int code) { return [this, code] { _server->PostData(uint8_t(code), "", false); }; };
    EXPECT_THAT(create, ThrowsMessage<std::logic_error>("AssertServerStarted"));
    EXPECT_THAT(post(1), ThrowsMessage<std::logic_error>("AssertServerStarted"));
    EXPECT_THAT([this] { _server->GetService<SecondListener>(); },
                ThrowsMessage<std::logic_error>(HasSubstr("SecondListener] is not registered")));
    _server->StartServer();
    EXPECT_THAT(post(1), ThrowsMessage<std::logic_error>("AssertCurrentRoomIsNotUnreachable"));
    create();
    EXPECT_THAT(create, ThrowsMessage<std::logic_error>("AssertCurrentRoomIsUnreachable"));
    for (const int code : {0, 200, 255})
        EXPECT_THAT(post(code), ThrowsMessage<std::invalid_argument>(fmt::format("incorrect request code: {}", code)));
    _first->Take();
    post(199)();
    EXPECT_THAT(_first->Take(), ElementsAre("199: "));
}

TEST_F(PhotonGameServerTest, AMessageReachesEveryServiceBeforeTheNextOneAndDespiteFailures) {
    _server->RegisterService<SecondListener>();
    const auto second = _server->GetService<SecondListener>();
    EnterOfflineRoom();
    second->Take();
    _first->Then = [this] {
        _server->PostData(2, "answer", false);
        EXPECT_THAT(_first->Take(), ElementsAre("1: question"));
        throw std::runtime_error("a broken table");
    };
    second->Then = [&] { EXPECT_THAT(second->Take(), ElementsAre("1: question")); };
    _server->PostData(1, "question", true);
    EXPECT_TRUE(_log.Contains("a broken table"));
    EXPECT_THAT(_first->Take(), ElementsAre("2: answer"));
    _server->PostData(1, "next", true);
    EXPECT_THAT(second->Take(), ElementsAre("2: answer", "1: next"));
}

TEST_F(PhotonGameServerTest, ClosingHidesAndNeedsTheMaster) {
    _server->SetRoomClosed(true);
    EXPECT_TRUE(_log.Contains("current room is unreachable!"));
    EnterOfflineRoom();
    _server->SetRoomClosed(true);
    EXPECT_FALSE(_server->GetRoom().IsOpen);
    _server->SetRoomClosed(false);
    EXPECT_TRUE(_server->GetRoom().IsOpen && _server->GetRoom().IsPublic);
    _server->SetRoomPrivate(true);
    EXPECT_TRUE(_server->GetRoom().IsOpen && !_server->GetRoom().IsPublic);
}

TEST_F(PhotonGameServerTest, WithoutAServerTheSearchEndsWithoutARoom) {
    _server->StartServer();
    const auto room = _server->CreateRoom(OnlineForm("draw"));
    EXPECT_TRUE(Await(room).IsUnreachable);
    EXPECT_TRUE(_server->GetLocalPlayer().IsMaster);
    EXPECT_FALSE(_server->CreateRoom(OfflineForm()).Result().IsUnreachable);
}

struct Meeting : testing::Test {
    LogCapture Log;
    std::shared_ptr<Server> Service = StartTestServer();
    std::shared_ptr<PhotonGameServer> Ann = MakeRoomServer(Service->Address());
    std::shared_ptr<PhotonGameServer> Bob = MakeRoomServer(Service->Address());

    Meeting() {
        for (const auto& player : {Ann, Bob}) {
            player->RegisterService<Listener>();
            player->StartServer();
        }
    }

    void Meet() {
        ASSERT_FALSE(Await(Ann->CreateRoom(OnlineForm("draw"))).IsUnreachable);
        ASSERT_TRUE(Await(Bob->CreateRoom(OnlineForm("draw"))).IsFilled());
        ASSERT_TRUE(RunUntil([this] { return Ann->IsRoomFilled(); }));
    }
};

TEST_F(Meeting, PlayersSeeEachOtherAndWhoIsMaster) {
    Meet();
    EXPECT_TRUE(Ann->IsMaster() && !Bob->IsMaster());
    EXPECT_EQ(Ann->GetCurrentPlayers()[1].Id, Bob->GetClientId());
    PhotonPlayer seen;
    Bob->GetRoomStateObservable().Subscribe(Bind([&](const PhotonRoom& room) { seen = room.Players.front(); }));
    Ann->SetPlayerData("Ann", {{"registrationDate", int64_t(7)}});
    EXPECT_TRUE(RunUntil([&] { return seen.Properties.contains("registrationDate"); }));
    EXPECT_EQ(seen.Nickname, "Ann");
    EXPECT_EQ(seen.Properties.at("registrationDate"), RoomProperty(int64_t(7)));
    Bob->SetRoomClosed(true);
    EXPECT_TRUE(Bob->GetRoom().IsOpen) << "only the master may";
}

TEST_F(Meeting, TwoWhoSearchAtTheSameMomentFindEachOther) {
    const auto anns = Ann->CreateRoom(OnlineForm("draw"));
    const auto bobs = Bob->CreateRoom(OnlineForm("draw"));
    EXPECT_FALSE(Await(anns).IsUnreachable || Await(bobs).IsUnreachable);
    EXPECT_TRUE(RunUntil([this] { return Ann->IsRoomFilled() && Bob->IsRoomFilled(); }));
    EXPECT_NE(Ann->IsMaster(), Bob->IsMaster());
}

// A search that went on after it was stopped could seat the player in the room of another game.
TEST_F(Meeting, WhoeverHasLostTheirIdToSomebodyElsePlaysUnderAnotherOne) {
    Player eve{Ann->GetClientId(), Service->Address()};
    ASSERT_EQ(eve.Connect(), RoomAnswer::Done);
    Meet();
    EXPECT_NE(Bob->GetRoom().Players.front().Id, eve.Name);
    EXPECT_EQ(eve.Client.State(), RoomClientState::Ready);
}

TEST_F(Meeting, AnOvertakenSearchChangesNothing) {
    ASSERT_FALSE(Await(Bob->CreateRoom(OnlineForm("draw"))).IsUnreachable);
    for (int attempt = 0; attempt < 20; ++attempt) {
        const auto stopped = Ann->CreateRoom(OnlineForm("draw"));
        for (int frame = 0; frame < attempt / 2; ++frame) FrameLoop::Instance().RunFrame(0);
        Ann->StopServer();
        Ann->StartServer();
        const bool takesHerTime = attempt % 2 == 0;
        if (takesHerTime) Await(stopped);
        EXPECT_TRUE(Ann->IsRoomUnreachable()) << attempt;

        const auto room = Await(Ann->CreateRoom(OnlineForm("block")));
        EXPECT_EQ(room.CurrentPlayers(), 1);
        EXPECT_EQ(std::get<std::string>(*Ann->GetRoomProperty("GameId")), "block") << attempt;
        Ann->StopServer();
        Ann->StartServer();
    }
    EXPECT_TRUE(Log.Contains("!create room canceled"));
}

TEST_F(Meeting, TheGameGoesOnWithABotInTheSeatOfWhoeverLeft) {
    Meet();
    Ann->SetRoomClosed(true);
    const std::string bobsId = Bob->GetClientId();
    Bob->StopServer();
    const auto isBobGone = [&] { return !Ann->GetRoom().FindPlayer(bobsId)->IsOnline; };
    ASSERT_TRUE(RunUntil(isBobGone)) << "his seat stays in a closed room";
    Ann->ReplacePlayersWithBots({{bobsId, {.Name = "Bot"}}, {"nobody", {}}});
    const auto room = Ann->GetRoom();
    EXPECT_TRUE(room.IsMaster && !room.IsOnline && room.IsFilled());
    EXPECT_TRUE(room.Players[0].IsMe && !room.Players[0].IsBot);
    EXPECT_EQ(room.Players[1].Id, bobsId);
    EXPECT_TRUE(room.Players[1].IsBot && room.Players[1].IsOnline);
    EXPECT_EQ(room.Players[1].Nickname, "Bot");
}

// Without this news no bot would take the seat of an opponent whose time ran out.
TEST_F(Meeting, GoingOfflineShowsTheOthersAsGone) {
    Meet();
    Ann->SetRoomClosed(true);
    Ann->SwitchRoomOffline();
    EXPECT_TRUE(Ann->GetCurrentPlayers()[1].IsOnline);
    EXPECT_TRUE(RunUntil([this] { return !Ann->GetCurrentPlayers()[1].IsOnline; }));
    EXPECT_TRUE(Ann->GetCurrentPlayers()[0].IsOnline);
}

TEST(PhotonRoomData, FollowsWhatTheClientReports) {
    const PhotonPlayer me{.Id = "me", .IsMe = true, .IsOnline = true};
    const PhotonPlayer ann{.Id = "ann", .IsOnline = true, .Nickname = "Ann"};
    const PhotonPlayer eve{.Id = "eve", .IsOnline = true};
    const auto bot = PhotonPlayer::Bot("bot", "Bot", {});
    const auto seats = [](const PhotonRoomData& room) {
        std::string text;
        for (const auto& player : room.Players) text += player.Id + (player.IsOnline ? "+ " : "- ");
        return text;
    };
    struct {
        bool IsOpen;
        std::vector<PhotonPlayer> Reported;
        const char* Seats;
    } const cases[] = {{true, {}, "me+ bot- "},
                       {false, {}, "me+ ann- bot- "},
                       {true, {eve, eve, ann, me}, "me+ ann+ bot- eve+ "},
                       {false, {eve}, "me+ ann- bot- eve+ "}};
    for (const auto& [isOpen, reported, expected] : cases) {
        PhotonRoomData room;
        room.SetupOfflineRoom("home", 3, {{"MaxScore", 100}});
        room.Players = {me, ann, bot};
        room.IsOpen = isOpen;
        room.ApplyRemotePlayers(reported);
        EXPECT_EQ(seats(room), expected);
        room.ApplyRemoteData(std::nullopt);
        EXPECT_FALSE(room.IsUnreachable || room.IsOnline);
        EXPECT_EQ(room.Properties.size(), 1u);
    }
}

TEST(MessageText, ComesBackAsItWas) {
    auto& random = Random::Instance();
    random.Seed(1);
    for (int length = 0; length < 3000; length = length * 5 / 4 + 1) {
        std::string noise;
        while (int(noise.size()) < length) noise += char(random.Range(0, 256));
        EXPECT_EQ(DecompressText(CompressText(noise)), noise);
        EXPECT_LE(DecompressText(noise).size(), 256u * 1024);
        const std::string plain(length * 80, 'a');
        EXPECT_EQ(DecompressText(CompressText(plain)), plain);
    }
    EXPECT_EQ(DecompressText(CompressText(std::string(256 * 1024 + 1, 'a'))), "");
}

// A server that a link names gets to know them under another id and with another key, the same ones each time.
TEST(PhotonApi, WhatOneServerLearnsOfAPlayerIsOfNoUseOnAnother) {
    const auto start = [](const char* folder) {
        ServerSettings settings;
        settings.Address.Port = 0;
        settings.Folder = DataFolder::Path() / folder;
        return Server::Start(std::move(settings));
    };
    const auto readKnown = [](const char* folder) {
        std::vector<std::pair<std::string, std::string>> known;
        Database(DataFolder::Path() / folder / "Rooms.db").Select("SELECT USER_ID, KEY FROM KEYS", {}, [&](auto& row) {
            known.emplace_back(row.GetText(0), row.GetText(1));
        });
        return known;
    };
    auto usual = start("usual");
    auto elsewhere = start("elsewhere");
    const auto client = std::make_shared<RoomClient>();
    client->SetServer(usual->Address());
    const auto player = std::make_shared<PhotonApi>(client, "1");
    for (int time = 0; time < 2; ++time) {
        EXPECT_TRUE(Await(player->Connect(true)));
        EXPECT_TRUE(Await(player->Connect(true, ServerAddress{"localhost", elsewhere->Address().Port})));
    }
    usual.reset();
    elsewhere.reset();
    const auto atHome = readKnown("usual"), there = readKnown("elsewhere");
    ASSERT_EQ(atHome.size(), 1u);
    ASSERT_EQ(there.size(), 1u);
    EXPECT_EQ(atHome[0].first, player->ClientId());
    EXPECT_NE(atHome[0].first, there[0].first);
    EXPECT_NE(atHome[0].second, there[0].second);
}

TEST(PhotonPrefsManager, AnInstallationKeepsItsId) {
    const std::string id = PhotonPrefsManager::InstanceId();
    EXPECT_THAT(id, testing::MatchesRegex("[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}\\|-?[0-9]+"));
    EXPECT_EQ(PhotonPrefsManager::InstanceId(), id);
    EXPECT_THAT(PhotonApi::CreateNetworkEntityId(), testing::MatchesRegex("[0-9a-f-]{36}-[0-9]+"));
}

}  // namespace
}  // namespace Tavrinomek::Common
