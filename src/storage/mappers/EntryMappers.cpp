/*
 * Flattens the nested records of the cloud into rows that refer to each other by id. One record
 * may be mapped several times: a leaderboard player gives a row for the player and another for the
 * score, and both take the id from the same preview, so that they match. Ids that aren't read from
 * the record itself, such as an owner's, come from the caller. The functions keep no state, so
 * they need no order of calls.
 */
#include "storage/mappers/EntryMappers.h"

#include <algorithm>

#include "core/Collections.h"

namespace Tavrinomek::Common {

namespace {

// A player without a preview still gets a row: a default preview stands in, and only the user id
// is known. League and dates aren't set here and keep the defaults of the entry.
PlayerEntry ToPlayerEntry(const std::optional<PlayerPreviewData>& preview, const std::string& userId) {
    const auto player = preview.value_or(PlayerPreviewData());
    return {.Id = player.id,
            .UserId = userId,
            .Nickname = player.displayName,
            .AvatarUrl = player.avatarUrl,
            .Country = player.location};
}

// Takes only the base part of an item, so that it serves both a whole item and the parts within
// one. An empty parent marks an item that stands by itself.
CatalogItemEntry ToCatalogItemEntry(const CatalogItemBaseData& item, const std::string& parentId) {
    return {.Id = item.id,
            .ItemType = item.itemType,
            .ItemClass = item.itemClass,
            .Source = item.src,
            .Name = item.name,
            .Description = item.description,
            .ParentId = parentId,
            .Power = item.power};
}

std::string IdOf(const std::optional<CatalogItemData>& item) { return item ? item->id : ""; }

}  // namespace

PlayerEntry PlayerEntryMapper::Map(const PlayerData& player) {
    return {.Id = player.playerId,
            .UserId = player.userId,
            .Nickname = player.displayName,
            .AvatarUrl = player.avatar,
            .Country = player.userCountry,
            .LeagueId = player.league ? player.league->id : "",
            .CreatedAt = player.createdAt,
            .UpdatedAt = player.updatedAt};
}

PlayerEntry PlayerEntryMapper::Map(const LeaderboardPlayerData& player) {
    return ToPlayerEntry(player.player, player.userId);
}

PlayerEntry PlayerEntryMapper::Map(const LeaguePlayerResultData& player, const std::string& leagueId) {
    auto entry = ToPlayerEntry(player.player, player.userId);
    entry.LeagueId = leagueId;
    return entry;
}

PlayerEntry PlayerEntryMapper::Map(const LeagueScoreData& score) { return ToPlayerEntry(score.player, score.userId); }

PlayerEntry PlayerEntryMapper::Map(const GroupedLeaderboardPlayerData& player) {
    return {.Id = player.playerId,
            .UserId = player.userId,
            .Nickname = player.displayName,
            .AvatarUrl = player.avatarUrl,
            .Country = player.location,
            .CreatedAt = player.createdAt,
            .UpdatedAt = player.createdAt};
}

StatisticsEntry StatisticsEntryMapper::Map(const GameStatisticsData& statistics, const std::string& playerId) {
    return {.PlayerId = playerId,
            .Type = statistics.type,
            .GamesPlayed = statistics.gamesPlayed,
            .GamesWon = statistics.gamesWon,
            .GamesLost = statistics.gamesLost,
            .RoundsPlayed = statistics.roundsPlayed,
            .RoundsWon = statistics.roundsWon,
            .RoundsLost = statistics.roundsLost,
            .TotalScore = statistics.totalScore,
            .MaxScore = statistics.maxScore,
            .TimeInGame = statistics.timeInGame};
}

BaseLeaderboardPlayerEntry BaseLeaderboardPlayerEntryMapper::Map(const LeaderboardPlayerData& player) {
    return {.PlayerId = player.player ? player.player->id : "", .Score = player.score, .Position = player.position};
}

// Ties the player to the league and to the group within it. The group is stored by its id,
// although the column is called a name.
BaseLeaguePlayerEntry BaseLeaguePlayerEntryMapper::Map(const LeaguePlayerResultData& player,
                                                       const LeagueResultData& league) {
    return {.PlayerId = player.player ? player.player->id : "",
            .LeagueId = league.leagueId,
            .GroupName = league.groupId,
            .Score = player.score,
            .Position = player.position,
            .Zone = player.zone};
}

// The tournament's id also serves as the group's name, here and in the overload below, so that the
// asking player and the others end up in the same group.
BaseTournamentPlayerEntry BaseTournamentPlayerEntryMapper::Map(const GroupedLeaderboardData& tournament,
                                                               const std::string& playerId) {
    return {.TournamentId = tournament.id,
            .PlayerId = playerId,
            .GroupName = tournament.id,
            .Score = tournament.score,
            .Position = tournament.position};
}

BaseTournamentPlayerEntry BaseTournamentPlayerEntryMapper::Map(const GroupedLeaderboardPlayerData& player,
                                                               const std::string& tournamentId) {
    return {.TournamentId = tournamentId,
            .PlayerId = player.playerId,
            .GroupName = tournamentId,
            .Score = player.score,
            .Position = player.position};
}

LeagueEntry LeagueEntryMapper::Map(const PlayerLeagueData& league) { return {.Id = league.id, .Index = league.index}; }

LeagueEntry LeagueEntryMapper::Map(const LeagueScoreData& score) {
    // Without details the index, the dates and the group size fall back to defaults, while the id,
    // the group, the season and the participation still come from the score.
    const auto league = score.league.value_or(LeagueDetailsData());
    return {.Id = score.leagueId,
            .Name = score.groupId,
            .Index = league.index,
            .SeasonStart = league.startedAt,
            .SeasonEnd = league.scheduledStopAt,
            .Period = score.season,
            .GroupQuantity = league.groupSize,
            .PlayerParticipating = score.IsPlayerParticipating()};
}

TournamentEntry TournamentEntryMapper::Map(const GroupedLeaderboardData& tournament) {
    return {.Id = tournament.id,
            .Name = tournament.name,
            .Type = tournament.tourneyClass,
            .GroupQuantity = tournament.groupSize,
            .Period = tournament.duration,
            .StartDate = tournament.startedAt,
            .EndDate = tournament.finishedAt,
            .PlayerParticipating = tournament.playerParticipating,
            .Target = tournament.targetEntity};
}

std::vector<BaseAwardEntry> BaseAwardEntryMapper::Map(const AwardData& award, const std::string& ownerId) {
    // Parsed once, since everything in the award goes to the same places: two contents give two
    // rows with equal StartPlace and EndPlace.
    const auto place = PlaceData::Parse(award.place);
    return MapTo(award.content, [&](const ContentObjectData& content) {
        BaseAwardEntry entry{
            .OwnerId = ownerId, .StartPlace = place.StartPlace, .EndPlace = place.EndPlace, .Amount = content.amount};
        // The type decides which id column is filled: 50 of a currency sets CurrencyId and Amount
        // and leaves the item and score ids at their defaults. For a league score the type's own
        // word is stored as the ScoreId. Content of another type still gives a row, with an amount
        // but no id.
        if (content.contentType == ContentObjectData::Inventory)
            entry.CatalogItemId = IdOf(content.catalogItem);
        else if (content.contentType == ContentObjectData::Currency)
            entry.CurrencyId = content.currencyId;
        else if (content.contentType == ContentObjectData::Score)
            entry.ScoreId = content.scoreId;
        else if (content.contentType == ContentObjectData::LeagueScore)
            entry.ScoreId = ContentObjectData::LeagueScore;
        return entry;
    });
}

std::vector<CatalogItemEntry> CatalogItemEntryMapper::Map(const CatalogItemData& item) {
    std::vector<CatalogItemEntry> entries{ToCatalogItemEntry(item, "")};
    // Goes one level deep: a bundle a with the parts b and c gives a without a parent, then b and
    // c with the parent a.
    for (const auto& part : item.content) entries.push_back(ToCatalogItemEntry(part, item.id));
    return entries;
}

std::vector<PlayerInventoryEntry> PlayerInventoryEntryMapper::Map(const std::vector<UserInventoryItemData>& items,
                                                                  const std::string& playerId) {
    // Summing by id merges the repeats: a with 2, b with 1 and a with 3 become a with 5 and b with
    // 1. The map also sorts the rows by id, whatever order the items came in.
    std::map<std::string, int64_t> amounts;
    for (const auto& item : items) amounts[item.id] += item.amount;
    std::vector<PlayerInventoryEntry> entries;
    for (const auto& [id, amount] : amounts)
        entries.push_back({.PlayerId = playerId, .CatalogId = id, .Amount = amount});
    return entries;
}

ShopEntry ShopEntryMapper::Map(const ShopItemData& item) {
    ShopEntry entry{.Id = item.id,
                    .GroupName = item.group,
                    .Name = item.name,
                    .Description = item.description,
                    .Sale = item.sale,
                    .Src = item.src,
                    .OnetimeOffer = item.onetimeOffer};
    // The list of prices shrinks to one currency and one purchase id, each looked up on its own,
    // so they may come from different entries. Of 100 coins, a purchase id and 5 gems, in that
    // order, the coins and the purchase id are kept and the gems dropped. Where nothing matches,
    // the columns keep their defaults.
    const auto price = std::ranges::find_if(item.price, [](const auto& price) { return !price.currencyId.empty(); });
    if (price != item.price.end()) {
        entry.PriceCurrencyId = price->currencyId;
        entry.PriceAmount = price->amount;
    }
    const auto purchase = std::ranges::find_if(item.price, [](const auto& price) { return !price.purchaseId.empty(); });
    if (purchase != item.price.end()) entry.PricePurchaseId = purchase->purchaseId;
    return entry;
}

// Unlike the contents of an award, these aren't told apart by type: the item id, empty if there is
// no item, and the currency id are both written.
std::vector<BaseShopItemEntry> BaseShopItemEntryMapper::Map(const ShopItemData& item) {
    return MapTo(item.content, [&](const ContentObjectData& content) {
        return BaseShopItemEntry{.ShopId = item.id,
                                 .PurchaseCatalogId = IdOf(content.catalogItem),
                                 .PurchaseCurrencyId = content.currencyId,
                                 .PurchaseAmount = content.amount};
    });
}

// Each price becomes a row of its own, so a mini-game can keep several where a shop offer can't.
MiniGamesPriceEntry MiniGamePriceEntryMapper::Map(const PriceData& price, const std::string& miniGameId) {
    return {.MiniGameId = miniGameId,
            .PriceCurrencyId = price.currencyId,
            .PriceQuantity = price.amount,
            .PurchaseId = price.purchaseId,
            .Store = price.store};
}

MiniGamesPrizeEntry MiniGamePrizeEntryMapper::Map(const MiniGamePrizeData& prize, const std::string& miniGameId) {
    return {.MiniGameId = miniGameId, .Id = prize.id, .CurrencyId = prize.currencyId, .CurrencyAmount = prize.amount};
}

}  // namespace Tavrinomek::Common
