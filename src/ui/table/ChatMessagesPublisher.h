// Shows in bubbles beside a player what they say. The more they say, the closer the bubbles move together and the
// sooner the old ones go.
#pragma once

#include <list>

#include "platform/canvas/LayoutGroups.h"
#include "presentation/models/ChatViewModels.h"
#include "ui/views/ChatViews.h"

namespace Tavrinomek::Common {

class ChatMessagesPublisher : public View {
public:
    void PublishMessage(const ChatMessageViewModel& chatMessage);

private:
    struct Bubble {
        Handle<MessageBubbleView> View;
        float Haste;  // how fast its time runs
        bool IsLeaving = false;
    };

    MessageBubbleView& CreateBubble(const ChatMessageViewModel& chatMessage);
    Routine RunBubble(std::list<Bubble>::iterator bubble);
    int ActiveMessagesCount() const;
    void InvalidateSpacing();

    Handle<SceneObject> _container;
    Handle<VerticalLayout> _layout;
    float _defaultSpacing = 0;
    float _minSpacing = 0;
    float _messageDuration = 0;  // in seconds
    Handle<MessageBubbleView> _messageBubbleViewRef;

    std::list<Bubble> _bubbles;  // the oldest first
    RoutineHandle _spacingJob;

    BOOST_DESCRIBE_CLASS(ChatMessagesPublisher, (View), (), (),
                         (_container, _layout, _defaultSpacing, _minSpacing, _messageDuration, _messageBubbleViewRef))
};

}  // namespace Tavrinomek::Common
