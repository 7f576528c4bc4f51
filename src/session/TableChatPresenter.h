// Drives the chat over the table of a running game: what the players say to each other, the panel from which one says
// it, and the hint that one can.
#pragma once

#include "base/Task.h"
#include "presentation/models/ChatViewModels.h"
#include "presentation/presenters/Presenter.h"

namespace Tavrinomek::Common {

class ChatModel;
class LocalGameModel;
enum class ChatMessageType;
struct OnReceiveChatMessageEventsArgs;

class ITableChatView : public IView {
public:
    virtual void SetChatOpenBtnVisible(bool isVisible) = 0;
    virtual void SetChatPannelVisible(bool isVisible) = 0;
    virtual void ShowStartChattingHint() = 0;
    virtual void HideStartChattingHint() = 0;
    virtual void SetChatEmojiMessages(const std::vector<EmojiMessageViewModel>& messages) = 0;
    virtual void SetChatLocalizedMessages(const std::vector<LocalizedMessageViewModel>& messages) = 0;
    virtual void ShowMainPlayerChatMessage(const ChatMessageViewModel& message) = 0;
    virtual void ShowOpponentPlayerChatMessage(const ChatMessageViewModel& message) = 0;
};

class TableChatPresenter final : public Presenter<ITableChatView> {
public:
    TableChatPresenter(std::shared_ptr<ChatModel> chat, std::shared_ptr<LocalGameModel> table);

    Task<> LoadMessages();  // that can be sent with one tap

    void OnBtnOpenChatClick();
    void OnBtnCloseChatClick();
    void OnStartChattingHintClick() { Tell(&ITableChatView::HideStartChattingHint); }
    void OnEmojiMessageClick(const EmojiMessageViewModel& message);
    void OnLocalizedMessageClick(const LocalizedMessageViewModel& message);
    void OnSubmitCustomMessage(const std::string& message);

private:
    void OnAttachView() override;
    void OnReceiveChatMessage(const OnReceiveChatMessageEventsArgs& args);
    void SendChatMessage(ChatMessageType type, const std::string& message, const std::string& reported);

    const std::shared_ptr<ChatModel> _chat;
    const std::shared_ptr<LocalGameModel> _table;
};

}  // namespace Tavrinomek::Common
