#include "domain/profile/AchievementsModel.h"

#include "core/Collections.h"
#include "repositories/InventoryRepository.h"

namespace Tavrinomek::Common {

AchievementsModel::AchievementsModel() : AchievementsModel(std::make_shared<InventoryRepository>()) {}

Task<std::vector<PlayerInventoryItem>> AchievementsModel::GetAchievements(LoadingMode loadingMode,
                                                                          std::string playerId) {
    const auto inventory = co_await _inventory->GetPlayerInventory(loadingMode, std::move(playerId));
    co_return Filter(inventory, [](const PlayerInventoryItem& owned) {
        return owned.Item.ItemType == CatalogItemType::Achievement;
    });
}

}  // namespace Tavrinomek::Common
