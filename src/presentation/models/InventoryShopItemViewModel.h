// A style of the table or of the tiles, as the player's inventory shows it: theirs, in use, or for sale.
#pragma once

#include <string>

namespace Tavrinomek::Common {

struct InventoryShopItemViewModel {
    std::string ShopItemId;  // empty when it is no longer sold
    std::string CatalogItemId;
    std::string Preview;  // the id of the style
    int Price = 0;
    std::string CurrencyIcon;
    bool IsOwned = false;
    bool IsFree = false;
    bool IsSelected = false;
    bool IsElite = false;
    bool IsLoading = false;  // is being bought
};

}  // namespace Tavrinomek::Common
