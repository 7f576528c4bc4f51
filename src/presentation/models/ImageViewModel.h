// A picture with a caption: how prizes and amounts are shown.
#pragma once

#include <string>
#include <vector>

namespace Tavrinomek::Common {

struct Award;
struct CatalogItem;
struct ContentItem;
struct CurrencyAmount;
struct InboxMessage;
struct ScoreAmount;

struct ImageViewModel {
    std::string ImagePath;
    std::string Text;
};

struct ImageViewModelMapper {
    static std::vector<ImageViewModel> Map(const InboxMessage& message);  // things, then scores, then currencies
    static ImageViewModel Map(const ContentItem& item);
    static ImageViewModel Map(const CurrencyAmount& amount);
    static ImageViewModel Map(const ScoreAmount& amount);
    static ImageViewModel Map(const CatalogItem& item);

    // What the first award for that place gives, with or without things for the inventory.
    static std::vector<ImageViewModel> MapPrizes(const std::vector<Award>& awards, int position, bool includeInventory);
};

}  // namespace Tavrinomek::Common
