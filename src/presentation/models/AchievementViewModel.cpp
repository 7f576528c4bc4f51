#include "presentation/models/AchievementViewModel.h"

#include "presentation/mappers/ImagePathMappers.h"

namespace Tavrinomek::Common {

AchievementViewModel AchievementViewModelMapper::Map(const PlayerInventoryItem& item) {
    return {item.Item.Id, item.Item.Name, item.Item.Description, CatalogItemImagePathMapper::Map(item.Item.Source),
            item.Amount};
}

}  // namespace Tavrinomek::Common
