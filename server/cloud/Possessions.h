// What the players own besides money, and where they buy it.
#pragma once

#include "server/cloud/Wallets.h"

namespace Tavrinomek::Common {

class Possessions {
public:
    Possessions(CloudDatabase& database, Wallets& wallets) : _database(database), _wallets(wallets) {}

    UserInventoryData GetInventory(const Caller& caller, const std::string& userId) const;
    ShopItemsData GetShopItems(const Caller& caller, const GetShopDataForm& form) const;

    // Costs nothing when they own all of it already.
    void BuyItem(const Caller& caller, const BuyShopItemForm& form);

    void Add(const std::string& userId, const std::string& itemId, int32_t amount);

    // Those of the given styles that there are, and the ones that everybody has.
    void GiveStyles(const std::string& userId, const CloudCatalog& catalog, const std::vector<std::string>& dominoes,
                    const std::vector<std::string>& application);

private:
    bool IsOwned(const std::string& userId, const std::string& itemId) const;

    CloudDatabase& _database;
    Wallets& _wallets;
};

}  // namespace Tavrinomek::Common
