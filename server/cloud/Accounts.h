// Who the players are: they are known by the device on which they play.
#pragma once

#include "cloud/CloudForms.h"
#include "cloud/CloudResponses.h"
#include "server/Limits.h"
#include "server/cloud/Possessions.h"

namespace Tavrinomek::Common {

class Accounts {
public:
    static constexpr int64_t FirstChips = 1000;

    Accounts(CloudDatabase& database, Wallets& wallets, Possessions& possessions, const Budget& usedAccounts)
        : _usedAccounts(usedAccounts), _database(database), _wallets(wallets), _possessions(possessions) {}

    // A device that isn't known yet gets a new player.
    AuthorizationResponse SignIn(const AuthorizationForm& form, const CloudCatalog& catalog, const std::string& address,
                                 int64_t now);

    // Does what the player asks for. As long as nothing was ever changed by that, they have just what everybody begins
    // with, and the account may give way to newer ones from the same address in the network. Only so many from there
    // are used for the first time in a day; what goes beyond that is put off.
    std::string Serve(const Caller& caller, const std::function<std::string()>& function);

    // Whose token it is; refused with 401 when it is nobody's.
    UserRow FindUser(const std::string& token, int64_t now) const;

    std::optional<UserRow> FindPlayer(const std::string& playerId) const;

    // As everybody may see them.
    static PlayerData Describe(const UserRow& user);

    // What the form doesn't give stays as it is.
    void Update(const Caller& caller, const UpdateUserForm& form);

private:
    UserRow Create(const AuthorizationForm& form, const CloudCatalog& catalog, int64_t now);
    void AddUnused(const std::string& userId, const std::string& address);
    void Keep(const std::string& userId, int64_t now);
    std::string NewToken(const std::string& userId, int64_t now);

    Budgets _usedAccounts;  // of an address, for the first time
    CloudDatabase& _database;
    Wallets& _wallets;
    Possessions& _possessions;
};

}  // namespace Tavrinomek::Common
