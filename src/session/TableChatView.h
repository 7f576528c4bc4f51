// The chat over the table of a running game: its button, its panel, and the bubbles in which the players speak.
#pragma once

#include "app/animation/AbstractAnimation.h"
#include "session/PlayerViewGroup.h"
#include "session/TableChatPresenter.h"
#include "ui/lists/ListAdapter.h"
#include "ui/table/StartChattingHintView.h"

namespace Tavrinomek::Common {

class TableChatView final : public Component, public ITableChatView {
public:
    Listener<> OnOpenChanged;

    void SetPresenter(TableChatPresenter& presenter);  // who hears what the player does here
    bool IsOpen() const { return _chatPannel->IsVisible(); }

    void SetChatOpenBtnVisible(bool isVisible) override;
    void SetChatPannelVisible(bool isVisible) override;
    void ShowStartChattingHint() override;
    void HideStartChattingHint() override;
    void SetChatEmojiMessages(const std::vector<EmojiMessageViewModel>& messages) override;
    void SetChatLocalizedMessages(const std::vector<LocalizedMessageViewModel>& messages) override;
    void ShowMainPlayerChatMessage(const ChatMessageViewModel& message) override;
    void ShowOpponentPlayerChatMessage(const ChatMessageViewModel& message) override;

private:
    using EmojiMessagesAdapter = ModelAdapter<EmojiMessageView, EmojiMessageViewModel>;
    using LocalizedMessagesAdapter = ModelAdapter<LocalizedMessageView, LocalizedMessageViewModel>;

    Routine InviteToChat();
    Routine PointAtButton();

    Handle<AbstractButton> _btnOpenChatPannel;
    Handle<ChatPannelView> _chatPannel;
    Handle<StartChattingHintView> _hintStartChating;
    Handle<AbstractAnimation> _receiveMessageAnimation;
    PlayerViewGroup _mainPlayerViewGroup;
    PlayerViewGroup _opponentPlayerViewGroup;

    const std::shared_ptr<EmojiMessagesAdapter> _emojiMessagesAdapter = std::make_shared<EmojiMessagesAdapter>();
    const std::shared_ptr<LocalizedMessagesAdapter> _localizedMessagesAdapter =
        std::make_shared<LocalizedMessagesAdapter>();
    RoutineHandle _startChattingHintDelay;

    BOOST_DESCRIBE_CLASS(TableChatView, (Component), (), (),
                         (_btnOpenChatPannel, _chatPannel, _hintStartChating, _receiveMessageAnimation,
                          _mainPlayerViewGroup, _opponentPlayerViewGroup))
};

}  // namespace Tavrinomek::Common
