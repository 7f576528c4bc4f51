// Talking during a game: the panel to say something, the bubble over who has said it, and what both are made of.
#pragma once

#include "core/text/LocalizedText.h"
#include "platform/input/InputField.h"
#include "presentation/models/ChatViewModels.h"
#include "ui/DraggableView.h"
#include "ui/HideableView.h"
#include "ui/lists/ItemsView.h"
#include "ui/views/ImageView.h"

namespace Tavrinomek::Common {

// Emojis and phrases to send with one tap, and a field for own words. The lists are filled by the screen.
class ChatPannelView : public HideableView {
public:
    Listener<const std::string&> OnSubmitMessage;
    Listener<> OnBtnCloseClick;  // also by a touch beside the panel

    ItemsView& EmojiMessagesContainer() const { return *_emojiMessagesContainer; }
    ItemsView& LocalizedMessagesContainer() const { return *_localizedMessagesContainer; }

private:
    void OnStartView() override;
    void SubmitMessage(const std::string& message);

    Handle<TouchView> _dim;
    Handle<ItemsView> _emojiMessagesContainer;
    Handle<ItemsView> _localizedMessagesContainer;
    Handle<AbstractButton> _btnClose;
    Handle<AbstractButton> _btnSend;
    Handle<InputField> _messageInput;

    BOOST_DESCRIBE_CLASS(ChatPannelView, (HideableView), (), (),
                         (_dim, _emojiMessagesContainer, _localizedMessagesContainer, _btnClose, _btnSend,
                          _messageInput))
};

// It shows words or an emoji, never both.
class MessageBubbleView : public HideableView {
public:
    void SetMessage(const std::string& message);
    void SetEmoji(const std::string& emoji);

private:
    void SetEmojiVisible(bool isVisible);

    Handle<LocalizedText> _message;
    Handle<SceneObject> _emojiPlaceholder;
    std::vector<Handle<ImageView>> _emojiRenderer;

    BOOST_DESCRIBE_CLASS(MessageBubbleView, (HideableView), (), (), (_message, _emojiPlaceholder, _emojiRenderer))
};

class EmojiMessageView : public AbstractButton {
public:
    void SetModel(const EmojiMessageViewModel& message) { _emoji->SetImage(message.Emoji); }

private:
    Handle<ImageView> _emoji;

    BOOST_DESCRIBE_CLASS(EmojiMessageView, (AbstractButton), (), (), (_emoji))
};

class LocalizedMessageView : public AbstractButton {
public:
    void SetModel(const LocalizedMessageViewModel& message) { _localizedText->SetLocalizedText(message.Message); }

private:
    Handle<LocalizedText> _localizedText;

    BOOST_DESCRIBE_CLASS(LocalizedMessageView, (AbstractButton), (), (), (_localizedText))
};

// What somebody has said, with their name.
class ChatWordsView : public Component {
public:
    void SetModel(const ChatMessageViewModel& message);

private:
    Handle<Label> _senderName;
    Handle<Label> _message;

    BOOST_DESCRIBE_CLASS(ChatWordsView, (Component), (), (), (_senderName, _message))
};

// A line of the chat before a game. The player's own words look different from those of others.
class LobbyChatMessageView : public View {
public:
    void SetModel(const ChatMessageViewModel& message);

private:
    Handle<ChatWordsView> _others;
    Handle<ChatWordsView> _own;

    BOOST_DESCRIBE_CLASS(LobbyChatMessageView, (View), (), (), (_others, _own))
};

}  // namespace Tavrinomek::Common
