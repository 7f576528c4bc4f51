#include "ui/views/ChatViews.h"

#include "core/text/Texts.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(ChatPannelView)
ENGINE_COMPONENT(MessageBubbleView)
ENGINE_COMPONENT(EmojiMessageView)
ENGINE_COMPONENT(LocalizedMessageView)
ENGINE_COMPONENT(ChatWordsView)
ENGINE_COMPONENT(LobbyChatMessageView)

namespace {

// As much as three lines of that width hold, in letters of size 1. The chat has the whole text; at the table it would
// hide the tiles.
std::string FirstLines(const std::string& text, float width) {
    constexpr size_t most = 3;
    const auto fits = [&](const std::string& part) { return Paragraph(part, true, false).Wrap(width).size() <= most; };
    if (fits(text)) return text;
    const auto firstLetters = [&](int end) { return text.substr(0, size_t(end)) + "…"; };
    const auto bounds = LetterBounds(text);
    const auto tooLong = std::ranges::partition_point(bounds, [&](int end) { return fits(firstLetters(end)); });
    return firstLetters(*std::prev(tooLong));
}

}  // namespace

void ChatPannelView::OnStartView() {
    _btnClose->OnClickListener = [this] { OnBtnCloseClick(); };
    _btnSend->OnClickListener = [this] { SubmitMessage(_messageInput->Text()); };
    Subscriptions().Add(_dim->OnTouch.Subscribe(Bind(this, [this] { OnBtnCloseClick(); })),
                        _messageInput->OnSubmit.Subscribe(Bind(this, &ChatPannelView::SubmitMessage)));
}

// Without a listener the text stays where it is.
void ChatPannelView::SubmitMessage(const std::string& message) {
    if (IsBlank(message) || !OnSubmitMessage) return;
    OnSubmitMessage(message);
    _messageInput->SetText("");
}

void MessageBubbleView::SetMessage(const std::string& message) {
    constexpr float widest = 600;
    _message->SetMaxWidth(widest);
    _message->SetLocalizedText(FirstLines(message, widest / _message->FontSize()));
    SetEmojiVisible(false);
}

void MessageBubbleView::SetEmoji(const std::string& emoji) {
    for (const auto& image : _emojiRenderer) image->SetImage(emoji);
    SetEmojiVisible(true);
}

void MessageBubbleView::SetEmojiVisible(bool isVisible) {
    _emojiPlaceholder->SetActive(isVisible);
    _message->Object().SetActive(!isVisible);
}

void ChatWordsView::SetModel(const ChatMessageViewModel& message) {
    _senderName->SetText(message.SenderName);
    _message->SetText(message.Message);
}

void LobbyChatMessageView::SetModel(const ChatMessageViewModel& message) {
    _own->Object().SetActive(message.IsMe);
    _others->Object().SetActive(!message.IsMe);
    (message.IsMe ? _own : _others)->SetModel(message);
}

}  // namespace Tavrinomek::Common
