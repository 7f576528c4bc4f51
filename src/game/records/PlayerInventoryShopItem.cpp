#include "game/records/PlayerInventoryShopItem.h"

namespace Tavrinomek::Common {

int PlayerInventoryShopItem::GetComparerWeight() const {
    return (IsEquipped ? 1000 : -1000) + (IsOwned ? 100 : -100) - (HasPayment() ? Payment->Amount : 0);
}

}  // namespace Tavrinomek::Common
