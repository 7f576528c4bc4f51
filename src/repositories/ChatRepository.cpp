#include "repositories/ChatRepository.h"

#include "core/Collections.h"
#include "core/Libraries.h"
#include "game/rooms/ChatLibraries.h"
#include "game/rooms/ChatService.h"
#include "game/rooms/PhotonGameServer.h"
#include "storage/mappers/ChatMappers.h"
#include "storage/mappers/RoomMappers.h"

namespace Tavrinomek::Common {

namespace {

OnReceiveChatMessageEventsArgs MapEvent(const ReceiveMessageEventArgs& event) {
    return {DominoesPlayerMapper::Map(event.Instigator), ChatMessageMapper::Map(event.Message)};
}

}  // namespace

ChatRepository::ChatRepository() : ChatRepository(PhotonGameServer::Instance().GetService<ChatService>()) {}

ChatRepository::ChatRepository(std::shared_ptr<ChatService> chatService)
    : _chatService(std::move(chatService)), _onReceiveMessage(_chatService->OnReceiveMessage().Map(MapEvent)) {}

Task<std::vector<EmojiMessage>> ChatRepository::GetEmojiMessages() {
    co_return ReadLibrary<EmojiLibrary>(EmojiLibrary::LibResName).Entries;
}

Task<std::vector<LocalizedMessage>> ChatRepository::GetLocalizedMessages() {
    co_return ReadLibrary<MessagesLibrary>(MessagesLibrary::LibResName).Entries;
}

std::vector<ChatMessage> ChatRepository::GetMessagesHistory() const {
    return MapTo(_chatService->Messages().Get(), ChatMessageMapper::Map);
}

std::vector<DominoesPlayer> ChatRepository::GetChatMembers() const {
    return MapTo(_chatService->Members().Get(),
                 [](const auto& member) { return DominoesPlayerMapper::Map(member.second); });
}

void ChatRepository::SendMessage(ChatMessageType messageType, const std::string& message) {
    _chatService->PostMessage(ChatServiceMessageMapper::Map(messageType, message));
}

const IProperty<std::map<std::string, bool>>& ChatRepository::GetMutedPlayers() const {
    return _chatService->MutedPlayers();
}

void ChatRepository::SetPlayerMuted(const std::string& playerId, bool muted) {
    _chatService->SetPlayerMuted(playerId, muted);
}

}  // namespace Tavrinomek::Common
