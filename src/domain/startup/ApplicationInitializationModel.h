// Brings the game up when it starts: the data of this device first, then the services around it. After 30 seconds at
// the latest the player may play; what is still missing by then comes in the background.
#pragma once

#include "base/flow/Property.h"
#include "game/records/InitializationState.h"

namespace Tavrinomek::Common {

class IApplicationInitializationModel {
public:
    virtual ~IApplicationInitializationModel() = default;

    virtual void InitializeApplication() = 0;  // once; later calls do nothing

    virtual const ISource<InitializationState>& OnInitializationStateChanged() const = 0;
    virtual const IProperty<bool>& IsApplicationInitialized() const = 0;
    virtual const ISource<>& OnInitializationCompleted() const = 0;

    // The room to which a friend's link has invited the player; empty when there is none. Known at completion.
    virtual const IProperty<std::string>& LobbyInviteRoom() const = 0;
};

}  // namespace Tavrinomek::Common
