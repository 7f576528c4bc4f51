// All that the table shows of one player.
#pragma once

#include "ui/table/ChatMessagesPublisher.h"
#include "ui/table/HandWeightView.h"
#include "ui/table/PlayerGameView.h"
#include "ui/table/PlayerHandView.h"

namespace Tavrinomek::Common {

struct PlayerViewGroup {
    Handle<PlayerGameView> Player;
    Handle<PlayerHandView> InGameHand;
    Handle<PlayerHandView> ResultHand;
    Handle<HandWeightView> HandWeight;
    Handle<ChatMessagesPublisher> MessagesPublisher;

    BOOST_DESCRIBE_CLASS(PlayerViewGroup, (), (Player, InGameHand, ResultHand, HandWeight, MessagesPublisher), (), ())
};

}  // namespace Tavrinomek::Common
