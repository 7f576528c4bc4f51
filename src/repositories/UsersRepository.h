// The player's own account: what they call themselves, and its end.
#pragma once

#include <string>

#include "base/Task.h"
#include "repositories/CachedRepository.h"

namespace Tavrinomek::Common {

class IUsersRepository {
public:
    virtual ~IUsersRepository() = default;

    // Fails, and changes nothing, when the server refuses. An empty country leaves the one that is there.
    virtual Task<> UpdateUser(std::string userName, std::string avatar, std::string country) = 0;

    // Signs the player out in any case. Fails when the server couldn't be asked: the account is still there then.
    virtual Task<> DeleteUser() = 0;
};

class UsersRepository : public IUsersRepository,
                        public CachedRepository,
                        public std::enable_shared_from_this<UsersRepository> {
public:
    using CachedRepository::CachedRepository;

    Task<> UpdateUser(std::string userName, std::string avatar, std::string country) override;
    Task<> DeleteUser() override;

private:
    std::string KnownCountry() const;
    void UpdateLocalUser(const std::string& userName, const std::string& avatar, const std::string& country) const;
};

}  // namespace Tavrinomek::Common
