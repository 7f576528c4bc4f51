#include "game/rooms/ChatService.h"

#include "base/Clock.h"
#include "base/Json.h"
#include "core/Collections.h"
#include "core/Log.h"
#include "game/rooms/PhotonGameServer.h"

namespace Tavrinomek::Common {

namespace {

// More than anybody types; another player could hold up the game otherwise.
constexpr size_t LongestChatCommand = 1024;
constexpr size_t LongestHistory = 200;  // copied with every new line

enum class ChatCommandId : int32_t { None = -1, PostMessage = 0 };

// The only command there is, as it travels. The names of the fields are those of the JSON.
struct PostMessageCommand {
    ChatCommandId command = ChatCommandId::None;
    std::string instigatorId;
    std::string _message;
};
BOOST_DESCRIBE_STRUCT(PostMessageCommand, (), (command, instigatorId, _message))

}  // namespace

bool ChatService::PostMessage(const std::string& message) {
    const bool canTalk = _server->IsStarted() && !_people.Get().empty() && !_server->IsRoomUnreachable();
    if (!canTalk) return false;
    const std::string command = ToJson(PostMessageCommand{ChatCommandId::PostMessage, _server->GetClientId(), message});
    if (command.size() > LongestChatCommand) return false;
    _server->PostData(ChatServiceDataCode, command, false);
    return true;
}

void ChatService::SetPlayerMuted(const std::string& playerId, bool isMuted) {
    _mutedPlayers.Edit([&](auto& players) { players[playerId] = isMuted; });
}

void ChatService::OnReceiveData(const PhotonMessage& message) {
    if (message.Code != ChatServiceDataCode || message.Data.size() > LongestChatCommand) return;
    PostMessageCommand command;
    try {
        command = FromJson<PostMessageCommand>(message.Data);
    } catch (const JsonError& fault) {
        return Log::PublicWarning(fault);
    }
    const bool isForged = command.instigatorId != message.SenderId;
    if (command.command != ChatCommandId::PostMessage || isForged) return;

    const RemoteChatMessage line{.SenderId = command.instigatorId,
                                 .IsMe = command.instigatorId == _server->GetClientId(),
                                 .Message = command._message,
                                 .ReceivedAt = Clock::Instance().LocalNow()};
    _messages.Edit([&](auto& messages) {
        if (messages.size() == LongestHistory) messages.erase(messages.begin());
        messages.push_back(line);
    });
    if (Get(_mutedPlayers.Get(), line.SenderId)) return;
    _receiveMessageEmitter.Accept({Get(_people.Get(), line.SenderId), line});
}

void ChatService::OnRoomChanged(const PhotonRoom& room) {
    _people.Edit([&](People& people) {
        for (const auto& player : room.Players) people[player.Id] = player;
    });
}

void ChatService::Flush() {
    _messages.Set({});
    _people.Set({});
}

}  // namespace Tavrinomek::Common
