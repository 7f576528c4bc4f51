#include "game/records/ShopItem.h"

namespace Tavrinomek::Common {

bool ShopItem::HasCatalogItems() const {
    return std::any_of(Content.begin(), Content.end(), [](const ContentItem& item) { return item.HasCatalogItem(); });
}

}  // namespace Tavrinomek::Common
