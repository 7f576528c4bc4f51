// A person as lists and cards show them, and the accounts of the one who plays here.
#pragma once

#include <optional>
#include <string>

#include "base/DateTime.h"
#include "game/Nullable.h"
#include "game/records/BaseLeagueInfo.h"

namespace Tavrinomek::Common {

struct Player {
    std::string Id;      // of the player in the cloud
    std::string UserId;  // of the account that they belong to
    std::string Nickname;
    std::string AvatarUrl;
    std::string Country;
    bool IsMe = false;
};

// The signed-in user's own profile.
struct PlayerProfile : Player, Nullable {
    DateTime CreatedAt;
    DateTime UpdatedAt;
    std::optional<BaseLeagueInfo> League;

    static PlayerProfile None();

    bool HasLeagueInfo() const { return League.has_value(); }
    bool HasCustomChanges() const { return CreatedAt != UpdatedAt; }  // they have edited their profile
};

struct FacebookAccount {
    std::string Id;
    std::string Name;
    std::string Avatar;
};

struct FacebookCredentials {
    bool IsLoggedIn = false;
    std::string AuthToken;
    std::string AccessToken;
};

}  // namespace Tavrinomek::Common
