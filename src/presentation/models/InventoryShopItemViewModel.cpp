#include "presentation/models/InventoryShopItemViewModel.h"

#include "presentation/mappers/ImagePathMappers.h"

namespace Tavrinomek::Common {

InventoryShopItemViewModel InventoryShopItemViewModelMapper::Map(const PlayerInventoryShopItem& item) {
    constexpr int eliteThreshold = 5;
    InventoryShopItemViewModel shown{.ShopItemId = item.ShopItemId,
                                     .CatalogItemId = item.CatalogItemId,
                                     .Preview = item.Catalog.Source,
                                     .IsOwned = item.IsOwned,
                                     .IsFree = !item.HasPayment(),
                                     .IsSelected = item.IsEquipped,
                                     .IsElite = item.Catalog.Power > eliteThreshold,
                                     .IsLoading = item.IsProcessing};
    if (item.HasPayment()) {
        shown.Price = item.Payment->Amount;
        shown.CurrencyIcon = CurrencyImagePathMapper::Map(item.Payment->Currency);
    }
    return shown;
}

}  // namespace Tavrinomek::Common
