// What players have achieved: the medals among the things that they own.
#pragma once

#include "base/Task.h"
#include "game/records/CatalogItem.h"
#include "game/records/Options.h"

namespace Tavrinomek::Common {

class IInventoryRepository;

class AchievementsModel final : public std::enable_shared_from_this<AchievementsModel> {
public:
    AchievementsModel();
    explicit AchievementsModel(std::shared_ptr<IInventoryRepository> inventory) : _inventory(std::move(inventory)) {}

    // Without an id: of the one who plays here.
    Task<std::vector<PlayerInventoryItem>> GetAchievements(LoadingMode loadingMode, std::string playerId);

private:
    const std::shared_ptr<IInventoryRepository> _inventory;
};

}  // namespace Tavrinomek::Common
