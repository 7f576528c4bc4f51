#include "game/records/PlayerInventoryShopItem.h"

namespace Tavrinomek::Common {

int64_t PlayerInventoryShopItem::GetComparerWeight() const {
    return (IsEquipped ? 1000 : -1000) + (IsOwned ? 100 : -100) - (HasPayment() ? int64_t(Payment->Amount) : 0);
}

}  // namespace Tavrinomek::Common
