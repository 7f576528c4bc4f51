#include "game/rooms/ChatService.h"

#include <gmock/gmock.h>

#include "base/Log.h"
#include "tests/game/rooms/Table.h"

namespace Tavrinomek::Common {
namespace {

using testing::ElementsAre;

class ChatServiceTest : public testing::Test {
protected:
    ChatServiceTest() {
        _server->RegisterService<ChatService>();
        _chat = _server->GetService<ChatService>();
        _chat->OnReceiveMessage().Subscribe(Bind([this](const ReceiveMessageEventArgs& line) {
            _heard.push_back((line.Instigator.IsUnknown() ? "?" : line.Instigator.Nickname) + ": " +
                             line.Message.Message);
        }));
    }
    void SitDown() {
        _server->StartServer();
        _server->SetPlayerName("Ann");
        _server->CreateRoom({.RoomId = "home", .MaxPlayers = 2}).Forget();
        _server->AddBotPlayer({.Id = "bob", .Name = "Bob"});
    }
    void Receive(const std::string& sender, const std::string& text) { _chat->OnReceiveData({2, text, sender}); }

    LogCapture _log;
    std::shared_ptr<PhotonGameServer> _server = MakeRoomServer({"127.0.0.1", 1});
    std::shared_ptr<ChatService> _chat;
    std::vector<std::string> _heard;
};

TEST_F(ChatServiceTest, LinesComeBackToTheSpeakerAndAreForgottenWithTheRoom) {
    EXPECT_FALSE(_chat->PostMessage("hello"));
    SitDown();
    EXPECT_TRUE(_chat->PostMessage("custom:hi \"all\""));
    EXPECT_TRUE(_chat->Messages().Get().front().IsMe);
    _server->LeaveCurrentRoom();
    EXPECT_FALSE(_chat->PostMessage("hello"));
    EXPECT_EQ(_chat->Members().Get().size(), 2u) << "who has left can still be seen beside their lines";
    _chat->SetPlayerMuted("bob", true);
    _server->StopServer();
    EXPECT_TRUE(_chat->Messages().Get().empty() && _chat->Members().Get().empty());
    EXPECT_TRUE(_chat->MutedPlayers().Get().at("bob"));
    EXPECT_THAT(_heard, ElementsAre("Ann: custom:hi \"all\""));
}

TEST_F(ChatServiceTest, HearsOnlyWhatSendersSayThemselves) {
    SitDown();
    Receive("bob", R"({"command":0,"instigatorId":"bob","_message":"hi"})");
    Receive("eve", R"({"command":0,"instigatorId":"eve","_message":"who is it?"})");
    EXPECT_THAT(_heard, ElementsAre("Bob: hi", "?: who is it?"));
    for (const char* text : {R"({"command":0,"instigatorId":"bob","_message":"I resign"})",
                             R"({"command":1,"instigatorId":"eve","_message":"?"})",
                             R"({"instigatorId":"eve","_message":"?"})", "", "[]", R"({"command":"0"})"})
        EXPECT_NO_THROW(Receive("eve", text)) << text;
    EXPECT_EQ(_chat->Messages().Get().size(), 2u);

    _chat->SetPlayerMuted("bob", true);
    Receive("bob", R"({"command":0,"instigatorId":"bob","_message":"anybody?"})");
    EXPECT_EQ(_chat->Messages().Get().size(), 3u);
    EXPECT_EQ(_heard.size(), 2u);
}

TEST_F(ChatServiceTest, NobodyCanTalkTheGameToDeath) {
    SitDown();
    const std::string speech(1'000, 'a');
    EXPECT_FALSE(_chat->PostMessage(speech));
    Receive("bob", R"({"command":0,"instigatorId":"bob","_message":")" + speech + "\"}");
    EXPECT_TRUE(_heard.empty());
    for (int i = 0; i < 1200; ++i)
        Receive("bob", fmt::format(R"({{"command":0,"instigatorId":"bob","_message":"{}"}})", i));
    EXPECT_EQ(_chat->Messages().Get().size(), 200u);
    EXPECT_EQ(_chat->Messages().Get().back().Message, "1199");
}

}  // namespace
}  // namespace Tavrinomek::Common
