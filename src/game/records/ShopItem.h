// What the shop offers, what it costs and what it contains.
#pragma once

#include <optional>

#include "game/records/CatalogItem.h"
#include "game/records/PlayerBalance.h"

namespace Tavrinomek::Common {

enum class ScoreType { None = 0, LeagueScore = 1 };

struct ScoreAmount {
    ScoreType Score = ScoreType::None;
    int Amount = 0;
};

// One thing that an offer, an award or a message gives.
struct ContentItem {
    std::optional<Common::CatalogItem> CatalogItem;
    ScoreType Score = ScoreType::None;
    CurrencyId Currency = CurrencyId::None;
    int Amount = 0;

    bool HasScore() const { return Score != ScoreType::None; }
    bool HasCurrency() const { return Currency != CurrencyId::None; }
    bool HasCatalogItem() const { return CatalogItem.has_value(); }
};

struct ItemPayment {
    CurrencyId Currency = CurrencyId::None;
    int Amount = 0;

    bool IsCurrencyPayment() const { return Currency != CurrencyId::None; }
};

enum class ShopItemGroup {
    Undefined = 0,
    ApplicationStyles = 1,
    DominoesStyles = 2,
    Chips = 3,
    Offers = 4,
    Tickets = 5
};

struct ShopItem {
    std::string Id;
    std::string Name;
    std::string Description;
    ShopItemGroup Group = ShopItemGroup::Undefined;
    std::string Src;  // of its picture
    int Sale = 0;
    bool IsOneTimeOffer = false;
    std::vector<ContentItem> Content;
    std::vector<ItemPayment> Payments;

    bool IsFree() const { return Payments.empty(); }
    bool HasContent() const { return !Content.empty(); }
    bool HasCatalogItems() const;
};

enum class PurchaseResultType { None = 0, NotEnoughBalance = 1, Success = 2 };

}  // namespace Tavrinomek::Common
