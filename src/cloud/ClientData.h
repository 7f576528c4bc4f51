// By which ids the cloud knows the player of this device. They stay when the player is signed out.
#pragma once

#include <string>

namespace Tavrinomek::Common {

struct ClientData {
    static std::string PlayFabId();  // in the older game
    static std::string PlayerId();   // as others see them
    static std::string UserId();
    static bool HasPlayerId() { return !PlayerId().empty(); }

    static void SetPlayFabId(const std::string& id);
    static void SetPlayerId(const std::string& id);
    static void SetUserId(const std::string& id);
};

}  // namespace Tavrinomek::Common
