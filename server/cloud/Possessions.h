// What the players own besides money, and where they buy it.
#pragma once

#include "server/cloud/CloudCatalog.h"
#include "server/cloud/Wallets.h"

namespace Tavrinomek::Common {

class Possessions {
public:
    Possessions(CloudDatabase& database, const CloudCatalog& catalog, Wallets& wallets)
        : _database(database), _catalog(catalog), _wallets(wallets) {}

    UserInventoryData GetInventory(const std::string& userId) const;
    ShopItemsData GetShopItems(const GetShopDataForm& form) const;

    // Costs nothing when they own all of it already.
    void BuyItem(const Caller& caller, const BuyShopItemForm& form);

private:
    bool IsOwned(const std::string& userId, const std::string& itemId) const;

    CloudDatabase& _database;
    const CloudCatalog& _catalog;
    Wallets& _wallets;
};

}  // namespace Tavrinomek::Common
