/*
 * Runs one routine for each chat bubble, from its entrance to its removal from the list that all
 * of them share. PublishMessage speeds up the older bubbles, and marks the oldest active one as
 * leaving when there are too many; that bubble's own routine then notices the mark and ends it.
 */
#include "ui/table/ChatMessagesPublisher.h"

#include "base/Clock.h"
#include "ui/CloneView.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(ChatMessagesPublisher)

namespace {

constexpr int MostBubbles = 8;
constexpr int FewBubbles = 2;  // which have all the room they like
constexpr float SpacingDuration = 1;

}  // namespace

void ChatMessagesPublisher::PublishMessage(const ChatMessageViewModel& chatMessage) {
    const bool isAlone = ActiveMessagesCount() == 0;
    for (Bubble& older : _bubbles) older.Haste += 1;
    const auto bubble = _bubbles.insert(_bubbles.end(), {CreateBubble(chatMessage), isAlone ? 1 : 1.5f});
    StartRoutine(RunBubble(bubble));

    // The ninth active bubble pushes out the oldest that isn't leaving yet; with more than eight
    // active, the search always finds one.
    if (ActiveMessagesCount() > MostBubbles) std::ranges::find(_bubbles, false, &Bubble::IsLeaving)->IsLeaving = true;
    InvalidateSpacing();
}

MessageBubbleView& ChatMessagesPublisher::CreateBubble(const ChatMessageViewModel& chatMessage) {
    MessageBubbleView& view = CloneView(_messageBubbleViewRef, *_container);
    if (chatMessage.IsEmojiMessage)
        view.SetEmoji(chatMessage.Emoji);
    else
        view.SetMessage(chatMessage.Message);
    return view;
}

// The iterator stays valid while other bubbles come and go, because a std::list doesn't move its
// elements. Erasing ends its use, so that comes last.
Routine ChatMessagesPublisher::RunBubble(std::list<Bubble>::iterator bubble) {
    co_await bubble->View->Enter();
    for (float left = _messageDuration; left > 0 && !bubble->IsLeaving;) {
        co_await Wait::Frame();
        // At a haste of 2, a duration of 4 seconds is over after 2.
        left -= Clock::Instance().DeltaTime() * bubble->Haste;
    }
    bubble->IsLeaving = true;
    co_await bubble->View->Exit();
    bubble->View->Object().Destroy();
    _bubbles.erase(bubble);
}

int ChatMessagesPublisher::ActiveMessagesCount() const {
    return int(std::ranges::count(_bubbles, false, &Bubble::IsLeaving));
}

void ChatMessagesPublisher::InvalidateSpacing() {
    // Two or fewer give 0, five give (5 - 2) / 6 = 0.5, eight or more give 1.
    const float crowd = Clamp01(float(ActiveMessagesCount() - FewBubbles) / float(MostBubbles - FewBubbles));
    const float target = Lerp(_defaultSpacing, _minSpacing, crowd);
    const float start = _layout->Spacing();
    _spacingJob.Stop();
    if (start == target) return;
    _spacingJob = StartContinuesAction(SpacingDuration, 0, [this, start, target](float progress) {
        _layout->SetSpacing(Lerp(start, target, progress * (2 - progress)));
    });
}

}  // namespace Tavrinomek::Common
