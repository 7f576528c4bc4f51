#include "session/ChatModel.h"

#include "core/Log.h"
#include "repositories/ChatRepository.h"

namespace Tavrinomek::Common {

ChatModel::ChatModel() : ChatModel(std::make_shared<ChatRepository>()) {}

Task<> ChatModel::Initialize() {
    if (_isInitialized) co_return;
    auto emojis = co_await _chatRepository->GetEmojiMessages();
    auto phrases = co_await _chatRepository->GetLocalizedMessages();
    _emojiMessages.Set(std::move(emojis));
    _localizedMessages.Set(std::move(phrases));
    _isInitialized = true;
}

void ChatModel::SendMessage(ChatMessageType messageType, const std::string& message) {
    _chatRepository->SendMessage(messageType, message);
}

const ISource<OnReceiveChatMessageEventsArgs>& ChatModel::OnReceiveChatMessage() const {
    return _chatRepository->OnReceiveMessage();
}

std::vector<ChatMessage> ChatModel::GetMessagesHistory() const { return _chatRepository->GetMessagesHistory(); }

DominoesPlayer ChatModel::GetChatMember(const std::string& playerId) const {
    const auto members = _chatRepository->GetChatMembers();
    const auto member = std::ranges::find(members, playerId, &DominoesPlayer::Id);
    if (member != members.end()) return *member;
    Log::PublicInfo("IChatModel.GetChatMember: chat member is null, replaced with DominoesPlayer.None");
    return DominoesPlayer::None();
}

}  // namespace Tavrinomek::Common
