// A style as the inventory lists it, whether the player owns it or could buy it.
#pragma once

#include "game/records/ShopItem.h"

namespace Tavrinomek::Common {

enum class PlayerInventoryShopItemGroup { Dominoes = 0, Application = 1 };

struct PlayerInventoryShopItem {
    std::string CatalogItemId;
    std::string ShopItemId;
    CatalogItem Catalog;
    std::optional<ItemPayment> Payment;
    bool IsOwned = false;
    bool IsEquipped = false;
    bool IsProcessing = false;  // being bought right now

    bool HasPayment() const { return Payment && Payment->Amount > 0; }

    // The owned styles are sorted by it, and then the others, greatest first: from the cheapest up.
    int64_t GetComparerWeight() const;
};

enum class EquipInventoryResult {
    None = 0,
    ErrorNotFound = 1,
    ErrorNotOwned = 2,
    ErrorAlreadyEquipped = 3,
    Success = 4
};

enum class PurchaseOperationResult { None = 0, Error = 1, ErrorNotEnoughBalance = 2, ErrorServer = 3, Success = 4 };

}  // namespace Tavrinomek::Common
