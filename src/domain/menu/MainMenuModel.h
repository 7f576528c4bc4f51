// What the main menu shows of the player, and what it asks of them when it opens: to read their messages, to sign in,
// or to rate the game. At most one of these each time.
#pragma once

#include "base/flow/Property.h"
#include "game/records/DynamicLinkPayload.h"
#include "game/records/Player.h"
#include "game/records/PlayerBalance.h"

namespace Tavrinomek::Common {

class IMainMenuModel {
public:
    virtual ~IMainMenuModel() = default;

    virtual const IProperty<PlayerProfile>& Profile() const = 0;
    virtual const IProperty<PlayerBalance>& Balance() const = 0;

    virtual const ISource<>& OnReceiveInboxMessage() const = 0;
    virtual const ISource<>& OnReceiveAuthRequest() const = 0;
    virtual const ISource<>& OnReceiveRateAppRequest() const = 0;
    virtual const ISource<DynamicLinkPayload>& OnReceiveDynamicLink() const = 0;

    // Within this time a second press of "back" closes the game.
    virtual TimeSpan GetCloseGameTimerDuration() const = 0;

    virtual void Initialize() = 0;    // once, when the menu opens
    virtual void RefreshInbox() = 0;  // asks the server every five minutes at most
};

}  // namespace Tavrinomek::Common
