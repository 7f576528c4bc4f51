#include "presentation/models/ImageViewModel.h"

#include "core/text/Localization.h"
#include "game/records/Award.h"
#include "game/records/InboxMessage.h"
#include "presentation/mappers/ImagePathMappers.h"

namespace Tavrinomek::Common {

std::vector<ImageViewModel> ImageViewModelMapper::Map(const InboxMessage& message) {
    std::vector<ImageViewModel> images;
    const auto append = [&](const auto& items) {
        for (const auto& item : items) images.push_back(Map(item));
    };
    append(message.Inventory);
    append(message.Score);
    append(message.Currencies);
    return images;
}

ImageViewModel ImageViewModelMapper::Map(const ContentItem& item) {
    if (item.CatalogItem) return Map(*item.CatalogItem);
    return {item.HasCurrency() ? CurrencyImagePathMapper::Map(item.Currency) : ScoreIconPathMapper::Map(item.Score),
            ToReadableNumber(item.Amount)};
}

ImageViewModel ImageViewModelMapper::Map(const CurrencyAmount& amount) {
    return {CurrencyImagePathMapper::Map(amount.Id), ToReadableNumber(amount.Amount)};
}

ImageViewModel ImageViewModelMapper::Map(const ScoreAmount& amount) {
    return {ScoreIconPathMapper::Map(amount.Score), ToReadableNumber(amount.Amount)};
}

ImageViewModel ImageViewModelMapper::Map(const CatalogItem& item) {
    return {CatalogItemImagePathMapper::Map(item.Source), item.Name};
}

std::vector<ImageViewModel> ImageViewModelMapper::MapPrizes(const std::vector<Award>& awards, int position,
                                                            bool includeInventory) {
    const auto award =
        std::ranges::find_if(awards, [&](const Award& candidate) { return candidate.Place.InRange(position); });
    std::vector<ImageViewModel> prizes;
    if (award == awards.end()) return prizes;
    for (const auto& item : award->Content)
        if (includeInventory || !item.HasCatalogItem()) prizes.push_back(Map(item));
    return prizes;
}

}  // namespace Tavrinomek::Common
