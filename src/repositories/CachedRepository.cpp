#include "repositories/CachedRepository.h"

#include "base/Guard.h"
#include "cloud/ClientData.h"
#include "cloud/DominoesCloudServices.h"
#include "storage/database/CommonDatabase.h"
#include "storage/mappers/CloudWords.h"
#include "storage/mappers/EntryMappers.h"

namespace Tavrinomek::Common {

CachedRepository::CachedRepository()
    : CachedRepository(DominoesCloudServices::Instance(), CommonDatabase::Instance()) {}

bool CachedRepository::SaveInTransaction(const std::function<void()>& save) const {
    return Guarded("saving what the cloud has told", [&] { _cache.InTransaction(save); });
}

void CachedRepository::SaveCatalogItem(const CatalogItemData& item) const {
    for (const auto& entry : CatalogItemEntryMapper::Map(item))
        if (!entry.Id.empty()) _cache.CatalogItems.Insert(entry);
}

void CachedRepository::SaveAwards(Table<BaseAwardEntry>& table, const std::string& ownerId,
                                  const std::vector<AwardData>& awards) const {
    table.DeleteOf(ownerId);
    for (const auto& award : awards) {
        for (const auto& content : award.content) {
            if (HasId(content.catalogItem)) SaveCatalogItem(*content.catalogItem);
            if (!content.currencyId.empty()) _cache.Currency.InsertOrIgnore({content.currencyId});
        }
        table.Insert(BaseAwardEntryMapper::Map(award, ownerId));
    }
}

std::string PlayerOrOwnId(const std::string& playerId) { return playerId.empty() ? ClientData::PlayerId() : playerId; }

std::vector<std::string> TournamentsOf(GameId game, GameMode gameMode) {
    std::vector<std::string> classes{"daily", "monthly"};
    if (gameMode != GameMode::Solo) classes.push_back(LeagueTournamentOf(game));
    return classes;
}

}  // namespace Tavrinomek::Common
