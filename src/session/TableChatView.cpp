#include "session/TableChatView.h"

#include "app/audio/AudioSystem.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(TableChatView)

void TableChatView::SetPresenter(TableChatPresenter& presenter) {
    auto* chat = &presenter;
    _chatPannel->LocalizedMessagesContainer().SetAdapter(_localizedMessagesAdapter);
    _chatPannel->EmojiMessagesContainer().SetAdapter(_emojiMessagesAdapter);
    _localizedMessagesAdapter->OnClickListener = [chat](const auto& message) {
        chat->OnLocalizedMessageClick(message);
    };
    _emojiMessagesAdapter->OnClickListener = [chat](const auto& message) { chat->OnEmojiMessageClick(message); };
    _chatPannel->OnSubmitMessage = [chat](const std::string& message) { chat->OnSubmitCustomMessage(message); };
    _chatPannel->OnBtnCloseClick = [chat] { chat->OnBtnCloseChatClick(); };
    _btnOpenChatPannel->OnClickListener = [chat] { chat->OnBtnOpenChatClick(); };
    Subscriptions().Add(
        _hintStartChating->OnDimTouch().Subscribe(Bind(chat, &TableChatPresenter::OnStartChattingHintClick)));
}

void TableChatView::SetChatOpenBtnVisible(bool isVisible) { _btnOpenChatPannel->SetVisible(isVisible); }

void TableChatView::SetChatPannelVisible(bool isVisible) {
    _chatPannel->SetVisible(isVisible);
    OnOpenChanged();
}

void TableChatView::ShowStartChattingHint() { _startChattingHintDelay = StartRoutine(InviteToChat()); }

Routine TableChatView::InviteToChat() {
    co_await Wait::RealSeconds(1.33f);
    _hintStartChating->SetVisible(true);
}

void TableChatView::HideStartChattingHint() {
    _startChattingHintDelay.Stop();
    _hintStartChating->SetVisible(false);
}

void TableChatView::SetChatEmojiMessages(const std::vector<EmojiMessageViewModel>& messages) {
    _emojiMessagesAdapter->SetData(messages);
}

void TableChatView::SetChatLocalizedMessages(const std::vector<LocalizedMessageViewModel>& messages) {
    _localizedMessagesAdapter->SetData(messages);
}

void TableChatView::ShowMainPlayerChatMessage(const ChatMessageViewModel& message) {
    _mainPlayerViewGroup.MessagesPublisher->PublishMessage(message);
}

void TableChatView::ShowOpponentPlayerChatMessage(const ChatMessageViewModel& message) {
    _opponentPlayerViewGroup.MessagesPublisher->PublishMessage(message);
    AudioSystem::Instance().Play(AudioId::MessageSfx);
    StartRoutine(PointAtButton());
}

Routine TableChatView::PointAtButton() {
    co_await Wait::RealSeconds(1.73f);
    _receiveMessageAnimation->PlayIfNotStarted();
}

}  // namespace Tavrinomek::Common
