// Invites the player to chat, once, after the opponent has said something. A touch anywhere takes it away.
#pragma once

#include "ui/DraggableView.h"
#include "ui/HideableView.h"

namespace Tavrinomek::Common {

class StartChattingHintView : public HideableView {
public:
    const ISource<>& OnDimTouch() const { return _dim->OnTouch; }

private:
    Handle<TouchView> _dim;

    BOOST_DESCRIBE_CLASS(StartChattingHintView, (HideableView), (), (), (_dim))
};

}  // namespace Tavrinomek::Common
