#include "repositories/GameRepository.h"

#include <gmock/gmock.h>

#include "game/commands/DominoesPhotonServer.h"
#include "game/rooms/ChatService.h"
#include "repositories/ChatRepository.h"
#include "tests/base/Waiting.h"
#include "tests/game/commands/GameText.h"
#include "tests/game/rooms/Table.h"

namespace Tavrinomek::Common {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// A player's device: the room, the game and the chat as everything above them sees them.
struct Device {
    std::shared_ptr<PhotonGameServer> Server;
    std::shared_ptr<GameRepository> Game;
    std::shared_ptr<ChatRepository> Chat;
    DominoesRoom Room;
    GameState State;
    std::vector<std::string> Heard;

    explicit Device(const std::string& name, const ServerAddress& address = {"127.0.0.1", 1})
        : Server(MakeRoomServer(address)) {
        DominoesPhotonServer::RegisterServices(*Server);
        Game = std::make_shared<GameRepository>(Server);
        Chat = std::make_shared<ChatRepository>(Server->GetService<ChatService>());
        Game->GetRoomState().Subscribe(Bind([this](const DominoesRoom& room) { Room = room; }));
        Game->GetGameState().Subscribe(Bind([this](const GameState& state) { State = state; }));
        Chat->OnReceiveMessage().Subscribe(Bind([this](const OnReceiveChatMessageEventsArgs& event) {
            Heard.push_back(event.Sender.Name + ": " + event.Message.Payload);
        }));
        Game->Connect();
        Game->SetPlayerProperties(Player(name));
    }

    static DominoesPlayer Player(const std::string& name) {
        DominoesPlayer player;
        player.Name = name;
        player.FirebasePlayerId = "player of " + name;
        player.FirebaseUserId = "user of " + name;
        player.Avatar = "Cat";
        player.Country = "DE";
        player.DicesStyle = "ClassicWhite";
        player.ApplicationStyle = "DefaultGreen";
        player.RegistrationDate = DateTime(2024, 5, 1);
        return player;
    }

    std::string NameOf(size_t seat) const { return Room.Players.at(seat).Name; }
};

TEST(GameRepository, ASoloGameIsPlayedSavedAndGoneOnWith) {
    Device device("Ann");
    const auto properties = DominoesRoomProperties::Lobby("1.0", "link");
    const auto room = device.Game->CreateRoom(false, properties, "").Result();
    EXPECT_TRUE(room.IsMaster && !room.IsOnline && !room.IsFilled && !device.Game->IsRoomUnreachable());
    EXPECT_FALSE(device.Game->IsRoomLobby()) << "nobody can be invited to an offline room";

    device.Game->AddBotPlayer(device.Game->GetDefaultBot().Result());
    ASSERT_TRUE(device.Game->IsRoomFilled());
    EXPECT_EQ(device.NameOf(1), "Opponent");
    EXPECT_TRUE(device.Room.Players[1].IsBot && !device.Room.Players[0].IsBot && device.Room.Players[0].IsMe);

    ASSERT_EQ(device.Game->CreateGame(GameId::Draw, 100), ErrorVariant::None);
    ASSERT_EQ(device.Game->StartGame(), ErrorVariant::None);
    EXPECT_EQ(device.Game->CompleteMove("nobody"), ErrorVariant::PlayerNotRegistered);
    EXPECT_FALSE(device.Game->GetGameSave(GameId::Draw));
    const auto saved = device.State;
    device.Game->SaveGame(saved);

    // The next start of the game.
    device.Game->Disconnect();
    device.Game->Connect();
    device.Game->CreateRoom(false, properties, "").Forget();
    const auto save = device.Game->GetGameSave(GameId::Draw);
    ASSERT_TRUE(save);
    device.Game->SetGameState(*save);
    EXPECT_EQ(ToText(device.State), ToText(saved));

    device.Game->DeleteGameSave(GameId::Draw);
    EXPECT_FALSE(device.Game->GetGameSave(GameId::Draw));
    LogCapture log;
    EXPECT_ANY_THROW(device.Game->GetGameSave(GameId::None));
    EXPECT_EQ(log.Count(LogLevel::Error), 1);
}

TEST(GameRepository, FriendsMeetInALobbyTalkAndOneOfThemLeaves) {
    const auto server = StartTestServer();
    Device ann("Ann", server->Address()), bob("Bob", server->Address());
    const std::string id = ann.Game->CreateRoomId();
    const auto properties = DominoesRoomProperties::Lobby(ann.Game->RoomVersion(), "https://example.org/" + id);
    const auto room = Await(ann.Game->CreateRoom(true, properties, id));
    EXPECT_TRUE(room.IsOnline && !room.IsPublic && ann.Game->IsRoomLobby());
    EXPECT_EQ(room.MaxPlayers, 2);
    EXPECT_EQ(Await(bob.Game->CreateRoom(true, properties, id)).Id, id);
    ASSERT_TRUE(RunUntil([&] { return ann.Room.IsFilled && bob.Room.IsFilled; }));

    const auto seen = ann.Room.Players[1], sent = Device::Player("Bob");
    EXPECT_EQ(std::tie(seen.Name, seen.FirebasePlayerId, seen.FirebaseUserId, seen.Avatar, seen.Country),
              std::tie(sent.Name, sent.FirebasePlayerId, sent.FirebaseUserId, sent.Avatar, sent.Country));
    EXPECT_EQ(std::tie(seen.DicesStyle, seen.ApplicationStyle, seen.RegistrationDate),
              std::tie(sent.DicesStyle, sent.ApplicationStyle, sent.RegistrationDate));

    bob.Chat->SendMessage(ChatMessageType::Custom, "Hello: again");
    ASSERT_TRUE(RunUntil([&] { return !ann.Heard.empty(); }));
    ann.Chat->SetPlayerMuted(bob.Game->GetClientId(), true);
    bob.Chat->SendMessage(ChatMessageType::Emoji, "smile");
    ASSERT_TRUE(RunUntil([&] { return ann.Chat->GetMessagesHistory().size() == 2; }));
    EXPECT_THAT(ann.Heard, ElementsAre("Bob: Hello: again"));
    EXPECT_EQ(ann.Chat->GetMessagesHistory()[1].MessageType, ChatMessageType::Emoji);
    EXPECT_EQ(ann.Chat->GetChatMembers().size(), 2u);
    EXPECT_THAT(ann.Chat->GetEmojiMessages().Result(), Not(IsEmpty()));
    EXPECT_THAT(ann.Chat->GetLocalizedMessages().Result(), Not(IsEmpty()));

    const std::string seat = bob.Game->GetClientId();
    ann.Game->ReplacePlayersWithBots({{seat, Device::Player("Robot")}});
    EXPECT_FALSE(ann.Game->IsRoomOnline());
    EXPECT_EQ(ann.NameOf(1), "Robot");
    EXPECT_EQ(ann.Room.Players[1].Id, seat);
}

}  // namespace
}  // namespace Tavrinomek::Common
