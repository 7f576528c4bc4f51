// A style of tiles or tables that the player owns or could buy, and the answer of the dialog that asks whether to.
#pragma once

#include <optional>
#include <string>

#include "game/records/PlayerInventoryShopItem.h"

namespace Tavrinomek::Common {

struct InventoryShopItemViewModel {
    std::string ShopItemId;  // empty for an owned one that is no longer on sale
    std::string CatalogItemId;
    std::string Preview;  // the name of the style
    int Price = 0;
    std::string CurrencyIcon;
    bool IsOwned = false;
    bool IsFree = false;
    bool IsSelected = false;  // in use
    bool IsElite = false;
    bool IsLoading = false;  // being bought
};

struct InventoryShopItemViewModelMapper {
    static InventoryShopItemViewModel Map(const PlayerInventoryShopItem& item);
};

struct PurchaseConfirmationDialogResult {
    std::optional<InventoryShopItemViewModel> InventoryShopItem;
    bool IsPurchaseConfirmed = false;

    bool IsNone() const { return !InventoryShopItem; }
};

}  // namespace Tavrinomek::Common
