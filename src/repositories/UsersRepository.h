// The player's own account: what he calls himself, and its end.
#pragma once

#include <string>

#include "base/Task.h"

namespace Tavrinomek::Common {

class IUsersRepository {
public:
    virtual ~IUsersRepository() = default;

    // Fails, and changes nothing, when the server refuses. An empty country leaves the one that he has.
    virtual Task<> UpdateUser(std::string userName, std::string avatar, std::string country) = 0;

    // Signs the player out in any case. Fails when the server couldn't be asked: the account is still there then.
    virtual Task<> DeleteUser() = 0;
};

}  // namespace Tavrinomek::Common
