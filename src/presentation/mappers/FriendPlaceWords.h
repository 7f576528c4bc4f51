// How a friend who isn't with the player is shown: a sign on their picture, and what is said of them.
#pragma once

#include <string>

#include "core/text/StringId.h"
#include "game/records/TableFriend.h"

namespace Tavrinomek::Common {

struct FriendPlaceWords {
    FriendPlace Place = FriendPlace::Here;
    std::string Icon;
    StringId OnCard{};
    StringId InLobby{};  // to whoever is there
    StringId AtTable{};
};

// None for a friend who is there, or of whom nothing is known.
const FriendPlaceWords& WordsFor(FriendPlace place);

}  // namespace Tavrinomek::Common
