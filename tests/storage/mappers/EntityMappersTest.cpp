#include "storage/mappers/EntityMappers.h"

#include <gtest/gtest.h>

#include "base/Json.h"
#include "base/Log.h"
#include "core/Collections.h"
#include "storage/mappers/EntryMappers.h"

namespace Tavrinomek::Common {
namespace {

using namespace std::string_view_literals;

std::vector<AwardEntry> AwardsFor(std::initializer_list<PositionRange> places) {
    return MapTo(std::vector(places), [](PositionRange place) {
        AwardEntry entry;
        entry.OwnerId = "gold";
        entry.StartPlace = place.Start;
        entry.EndPlace = place.End;
        return entry;
    });
}

TEST(EntityMappers, AwardsOfTheSamePlacesAreOne) {
    struct {
        std::vector<AwardEntry> Entries;
        std::vector<std::pair<PositionRange, size_t>> Awards;  // the places, and how many things they win
    } const cases[] = {{AwardsFor({{1, 1}, {1, 1}, {2, 3}, {2, 2}, {3, 3}}), {{{1, 1}, 2}, {{2, 3}, 3}}},
                       {AwardsFor({{2, 2}, {1, 3}}), {{{2, 2}, 1}, {{1, 3}, 1}}},
                       {AwardsFor({{5, 3}}), {}}};
    const LogCapture log;
    for (const auto& [entries, expected] : cases) {
        const auto awards = MapTo(AwardMapper::Map(entries),
                                  [](const Award& award) { return std::pair(award.Place, award.Content.size()); });
        EXPECT_EQ(awards, expected);
    }
    EXPECT_TRUE(log.Contains("awards content is empty gold;"));
}

TEST(EntityMappers, ContentsOfAnOfferComeTogether) {
    const auto content = [](const char* shop, const char* currency, const char* purchase) {
        ShopItemEntry entry;
        entry.ShopId = shop;
        entry.Shop = {.Id = shop, .PriceCurrencyId = currency, .PriceAmount = 5, .PricePurchaseId = purchase};
        return entry;
    };
    const auto items = ShopItemMapper::Map({content("a", "chips", ""), content("b", "", ""), content("a", "chips", ""),
                                            content("c", "", "com.example.c")});
    ASSERT_EQ(items.size(), 3u);
    EXPECT_EQ(items[0].Content.size(), 2u);
    EXPECT_EQ(items[0].Payments.front().Currency, CurrencyId::Chips);
    EXPECT_TRUE(items[1].IsFree());
    EXPECT_EQ(items[2].Payments.front().Currency, CurrencyId::None);
}

TEST(EntityMappers, AMessageKeepsTheRewardsThatItNames) {
    const auto message = InboxMessageMapper::Map(FromJson<MessageData>(R"({
        "id": "m1", "event": "leagueEnd", "activeLeagueInfo": {"id": "4", "index": 4}, "tourneyInfo": null,
        "payload": {"title": "Well played", "message": "You are up", "place": "2,3", "award": [
            {"contentType": "score", "amount": 15},
            {"contentType": "currency", "currencyId": "chips", "amount": 200},
            {"contentType": "inventory"},
            {"contentType": "inventory", "catalogItem": {"id": "cup", "itemType": "achievement"}},
            {"amount": 1}]}})"sv));
    EXPECT_EQ(message.MessageVariant, InboxMessageVariant::League);
    EXPECT_EQ(message.Place, 2);
    EXPECT_EQ(message.Score.size(), 1u);
    EXPECT_EQ(message.Currencies.at(0).Amount, 200);
    EXPECT_EQ(message.Inventory.size(), 1u);
    EXPECT_EQ(message.Inventory.at(0).ItemType, CatalogItemType::Achievement);
    EXPECT_EQ(message.ActiveLeagueInfo.value().Division, DivisionType::Emerald);
    EXPECT_FALSE(message.HasTournamentInfo() || message.HasPrevLeagueInfo());
}

TEST(EntryMappers, AnItemNamedTwiceIsOneRowWithAllPieces) {
    UserInventoryItemData cup;
    cup.id = "cup";
    cup.amount = 2;
    const auto entries = PlayerInventoryEntryMapper::Map({cup, {}, cup}, "ann");
    ASSERT_EQ(entries.size(), 2u);
    EXPECT_EQ(entries[1].CatalogId, "cup");
    EXPECT_EQ(entries[1].Amount, 4);
}

TEST(EntryMappers, AnAwardIsAnItemACurrencyOrAScore) {
    const auto rows = BaseAwardEntryMapper::Map(FromJson<AwardData>(R"({"place": "4", "content": [
        {"contentType": "leagueScore", "scoreId": "x", "amount": 1},
        {"contentType": "score", "scoreId": "x"},
        {"contentType": "currency", "currencyId": "cash", "scoreId": "x"},
        {"contentType": "inventory", "currencyId": "cash", "catalogItem": {"id": "cup"}},
        {"contentType": "Currency", "currencyId": "cash", "amount": 7}]})"sv),
                                                "gold");
    const auto text = [](const BaseAwardEntry& row) {
        return row.CatalogItemId + "|" + row.CurrencyId + "|" + row.ScoreId;
    };
    EXPECT_EQ(MapTo(rows, text), (std::vector<std::string>{"||leagueScore", "||x", "|cash|", "cup||", "||"}));
    EXPECT_EQ(rows[4].Amount, 7);
    EXPECT_EQ(rows[4].EndPlace, 4);
}

TEST(EntryMappers, AnOfferHasThePriceThatNamesACurrency) {
    const auto item = FromJson<ShopItemData>(R"({"id": "a", "group": "chips", "content": null, "price": [
        {"amount": 1, "purchaseId": "com.example.a"}, {"amount": 5, "currencyId": "cash"}]})"sv);
    const auto entry = ShopEntryMapper::Map(item);
    EXPECT_EQ(entry.PriceCurrencyId, "cash");
    EXPECT_EQ(entry.PriceAmount, 5);
    EXPECT_EQ(entry.PricePurchaseId, "com.example.a");
    EXPECT_TRUE(BaseShopItemEntryMapper::Map(item).empty());
}

}  // namespace
}  // namespace Tavrinomek::Common
