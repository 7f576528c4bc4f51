#include "session/TableChatPresenter.h"

#include "core/Collections.h"
#include "core/Log.h"
#include "domain/analytics/EventFunctions.h"
#include "session/ChatModel.h"
#include "session/LocalGameModel.h"
#include "storage/stores/PlayerPrefsRepository.h"

namespace Tavrinomek::Common {

TableChatPresenter::TableChatPresenter(std::shared_ptr<ChatModel> chat, std::shared_ptr<LocalGameModel> table)
    : _chat(std::move(chat)), _table(std::move(table)) {}

void TableChatPresenter::OnAttachView() {
    Show(_chat->EmojiMessages().Map(
             [](const auto& messages) { return MapTo(messages, &EmojiMessageViewModelMapper::Map); }),
         &ITableChatView::SetChatEmojiMessages);
    Show(_chat->LocalizedMessages().Map(
             [](const auto& messages) { return MapTo(messages, &LocalizedMessageViewModelMapper::Map); }),
         &ITableChatView::SetChatLocalizedMessages);
    Listen(_chat->OnReceiveChatMessage(), Bind(this, &TableChatPresenter::OnReceiveChatMessage));
    Listen(_table->OnChatOpenBtnVisibilityChanged(),
           Bind(this, [this] { Tell(&ITableChatView::SetChatOpenBtnVisible, _table->IsChatOpenBtnVisible()); }));
    Listen(_table->OnChatPannelVisibilityChanged(), Bind(this, [this] {
               const bool isVisible = _table->IsChatPannelVisible();
               Tell(&ITableChatView::SetChatPannelVisible, isVisible);
               if (isVisible) ChatPanelOpenHandlerFunction().Execute();
           }));
}

// One can play without them.
Task<> TableChatPresenter::LoadMessages() {
    try {
        co_await _chat->Initialize();
    } catch (const std::exception& failure) {
        Log::Warning(failure);
    }
}

void TableChatPresenter::OnBtnOpenChatClick() {
    _table->SetChatPannelVisible(true);
    _table->SetChatOpenBtnVisible(false);
    Tell(&ITableChatView::HideStartChattingHint);
}

void TableChatPresenter::OnBtnCloseChatClick() {
    _table->SetChatPannelVisible(false);
    _table->SetChatOpenBtnVisible(true);
}

void TableChatPresenter::SendChatMessage(ChatMessageType type, const std::string& message,
                                         const std::string& reported) {
    _chat->SendMessage(type, message);
    PlayerPrefsRepository().HasSentMessages.Set(true);
    ChatPanelSendHandlerFunction().Execute(type, reported);
    OnBtnCloseChatClick();
}

void TableChatPresenter::OnEmojiMessageClick(const EmojiMessageViewModel& message) {
    SendChatMessage(ChatMessageType::Emoji, message.Id, message.Id);
}

void TableChatPresenter::OnLocalizedMessageClick(const LocalizedMessageViewModel& message) {
    SendChatMessage(ChatMessageType::Localized, message.Id, message.Id);
}

// What players write themselves is told to nobody else.
void TableChatPresenter::OnSubmitCustomMessage(const std::string& message) {
    SendChatMessage(ChatMessageType::Custom, message, "");
}

void TableChatPresenter::OnReceiveChatMessage(const OnReceiveChatMessageEventsArgs& args) {
    const auto message = ChatMessageViewModelMapper::Map(args.Message, args.Sender, _chat->EmojiMessages().Get(),
                                                         _chat->LocalizedMessages().Get());
    if (args.Message.IsMe) return Tell(&ITableChatView::ShowMainPlayerChatMessage, message);
    Tell(&ITableChatView::ShowOpponentPlayerChatMessage, message);

    const PlayerPrefsRepository prefs;
    const bool knowsHowToChat =
        prefs.HasSentMessages.Get() || prefs.IsUserSeenStartChattingHint.Get() || _table->IsChatPannelVisible();
    if (knowsHowToChat) return;
    prefs.IsUserSeenStartChattingHint.Set(true);
    Tell(&ITableChatView::ShowStartChattingHint);
}

}  // namespace Tavrinomek::Common
