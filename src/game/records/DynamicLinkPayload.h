// What a link that opened the game asks for.
#pragma once

#include <string>

#include "game/Nullable.h"

namespace Tavrinomek::Common {

enum class DynamicLinkType { None = 0, LobbyInvite = 1 };

struct DynamicLinkPayload : Nullable {
    DynamicLinkType LinkType = DynamicLinkType::None;
    std::string LobbyRoomId;  // the friend's room

    static DynamicLinkPayload None() { return MakeNone<DynamicLinkPayload>(); }
};

}  // namespace Tavrinomek::Common
