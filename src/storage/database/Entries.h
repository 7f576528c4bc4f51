// The rows of the cache: what the cloud said last, kept with its own words and with times in seconds since 1970. A text
// that it left out is empty.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include <boost/describe.hpp>

namespace Tavrinomek::Common {

// Somebody of whom the cloud has told: the player of this device, or one of those in the rankings.
struct PlayerEntry {
    std::string Id;
    std::string UserId;
    std::string Nickname;
    std::string AvatarUrl;
    std::string Country;
    std::string LeagueId;
    int64_t CreatedAt = 0;
    int64_t UpdatedAt = 0;
};
BOOST_DESCRIBE_STRUCT(PlayerEntry, (), (Id, UserId, Nickname, AvatarUrl, Country, LeagueId, CreatedAt, UpdatedAt))

struct StatisticsEntry {
    std::string PlayerId;
    std::string Type;  // the variant, or all of them
    int32_t GamesPlayed = 0;
    int32_t GamesWon = 0;
    int32_t GamesLost = 0;
    int32_t RoundsPlayed = 0;
    int32_t RoundsWon = 0;
    int32_t RoundsLost = 0;
    int32_t TotalScore = 0;
    int32_t MaxScore = 0;
    int32_t TimeInGame = 0;  // in seconds
};
BOOST_DESCRIBE_STRUCT(StatisticsEntry, (),
                      (PlayerId, Type, GamesPlayed, GamesWon, GamesLost, RoundsPlayed, RoundsWon, RoundsLost,
                       TotalScore, MaxScore, TimeInGame))

// A word that other rows refer to.
struct WordEntry {
    std::string Id;
};
BOOST_DESCRIBE_STRUCT(WordEntry, (), (Id))

struct PlayerBalanceEntry {
    std::string PlayerId;
    std::string CurrencyId;
    int64_t Amount = 0;
};
BOOST_DESCRIBE_STRUCT(PlayerBalanceEntry, (), (PlayerId, CurrencyId, Amount))

// What a player pays, until the cloud has answered. The balance above doesn't know of it yet.
struct PaymentEntry {
    std::string Id;  // of the wish
    std::string PlayerId;
    std::string CurrencyId;
    int64_t Amount = 0;
    std::string What;     // an offer or a mini game; empty when it is only spent
    std::string PrizeId;  // that was won there
    bool IsOwed = false;  // the player has got it already
    int32_t Tries = 0;    // to pay what is owed, without an answer
};
BOOST_DESCRIBE_STRUCT(PaymentEntry, (), (Id, PlayerId, CurrencyId, Amount, What, PrizeId, IsOwed, Tries))

// Places in the rankings. The entries without "Base" come together with the player who stands there.

struct BaseLeaderboardPlayerEntry {
    std::string PlayerId;
    int32_t Score = 0;
    int32_t Position = 0;
};
BOOST_DESCRIBE_STRUCT(BaseLeaderboardPlayerEntry, (), (PlayerId, Score, Position))

struct LeaderboardPlayerEntry : BaseLeaderboardPlayerEntry {
    PlayerEntry Player;
};
BOOST_DESCRIBE_STRUCT(LeaderboardPlayerEntry, (BaseLeaderboardPlayerEntry), (Player))

struct BaseLeaguePlayerEntry {
    std::string PlayerId;
    std::string LeagueId;
    std::string GroupName;
    int32_t Score = 0;
    int32_t Position = 0;
    std::string Zone;
};
BOOST_DESCRIBE_STRUCT(BaseLeaguePlayerEntry, (), (PlayerId, LeagueId, GroupName, Score, Position, Zone))

struct LeaguePlayerEntry : BaseLeaguePlayerEntry {
    PlayerEntry Player;
};
BOOST_DESCRIBE_STRUCT(LeaguePlayerEntry, (BaseLeaguePlayerEntry), (Player))

struct BaseTournamentPlayerEntry {
    std::string TournamentId;
    std::string PlayerId;
    std::string GroupName;
    int32_t Score = 0;
    int32_t Position = 0;
};
BOOST_DESCRIBE_STRUCT(BaseTournamentPlayerEntry, (), (TournamentId, PlayerId, GroupName, Score, Position))

struct TournamentPlayerEntry : BaseTournamentPlayerEntry {
    PlayerEntry Player;
};
BOOST_DESCRIBE_STRUCT(TournamentPlayerEntry, (BaseTournamentPlayerEntry), (Player))

// Leagues and tournaments, and what can be won there.

struct LeagueEntry {
    std::string Id;
    std::string Name;  // the group in which the player of this device plays
    int32_t Index = 0;
    float UpZone = 0;
    float DownZone = 0;
    int64_t SeasonStart = 0;
    int64_t SeasonEnd = 0;
    int32_t Period = 0;
    int32_t GroupQuantity = 0;
    bool PlayerParticipating = false;
};
BOOST_DESCRIBE_STRUCT(LeagueEntry, (),
                      (Id, Name, Index, UpZone, DownZone, SeasonStart, SeasonEnd, Period, GroupQuantity,
                       PlayerParticipating))

struct TournamentEntry {
    std::string Id;
    std::string Name;
    std::string Type;
    int32_t GroupQuantity = 0;
    int32_t Period = 0;
    int64_t StartDate = 0;
    int64_t EndDate = 0;
    bool PlayerParticipating = false;
    std::string Target;
};
BOOST_DESCRIBE_STRUCT(TournamentEntry, (),
                      (Id, Name, Type, GroupQuantity, Period, StartDate, EndDate, PlayerParticipating, Target))

struct CatalogItemEntry {
    std::string Id;
    std::string ItemType;
    std::string ItemClass;
    std::string Source;
    std::string Name;
    std::string Description;
    std::string ParentId;  // the item that contains it
    int32_t Power = 0;
};
BOOST_DESCRIBE_STRUCT(CatalogItemEntry, (), (Id, ItemType, ItemClass, Source, Name, Description, ParentId, Power))

// One thing that some places of a league or a tournament win: an item, a currency or a score.
struct BaseAwardEntry {
    std::string OwnerId;  // the league or the tournament
    int32_t StartPlace = 0;
    int32_t EndPlace = 0;
    std::string CatalogItemId;
    std::string CurrencyId;
    std::string ScoreId;
    int32_t Amount = 0;
};
BOOST_DESCRIBE_STRUCT(BaseAwardEntry, (), (OwnerId, StartPlace, EndPlace, CatalogItemId, CurrencyId, ScoreId, Amount))

struct AwardEntry : BaseAwardEntry {
    std::optional<CatalogItemEntry> CatalogItem;
};
BOOST_DESCRIBE_STRUCT(AwardEntry, (BaseAwardEntry), (CatalogItem))

// What players own and what they can buy.

struct PlayerInventoryEntry {
    std::string PlayerId;
    std::string CatalogId;
    int64_t Amount = 0;
};
BOOST_DESCRIBE_STRUCT(PlayerInventoryEntry, (), (PlayerId, CatalogId, Amount))

struct PlayerCatalogInventoryEntry : PlayerInventoryEntry {
    CatalogItemEntry CatalogItem;
};
BOOST_DESCRIBE_STRUCT(PlayerCatalogInventoryEntry, (PlayerInventoryEntry), (CatalogItem))

struct ShopEntry {
    std::string Id;
    std::string PriceCurrencyId;
    int32_t PriceAmount = 0;
    std::string PricePurchaseId;
    std::string GroupName;
    std::string Name;
    std::string Description;
    int32_t Sale = 0;
    int64_t StartTime = 0;
    int64_t EndTime = 0;
    std::string Src;
    bool OnetimeOffer = false;
};
BOOST_DESCRIBE_STRUCT(ShopEntry, (),
                      (Id, PriceCurrencyId, PriceAmount, PricePurchaseId, GroupName, Name, Description, Sale, StartTime,
                       EndTime, Src, OnetimeOffer))

// One thing that an offer of the shop contains.
struct BaseShopItemEntry {
    std::string ShopId;
    std::string PurchaseCatalogId;
    std::string PurchaseCurrencyId;
    int32_t PurchaseAmount = 0;
};
BOOST_DESCRIBE_STRUCT(BaseShopItemEntry, (), (ShopId, PurchaseCatalogId, PurchaseCurrencyId, PurchaseAmount))

struct ShopItemEntry : BaseShopItemEntry {
    ShopEntry Shop;
    std::optional<CatalogItemEntry> CatalogItem;
};
BOOST_DESCRIBE_STRUCT(ShopItemEntry, (BaseShopItemEntry), (Shop, CatalogItem))

struct BaseMiniGameEntry {
    std::string Id;
    int64_t AvailableTime = 0;
    bool IsSoonerAfterGame = false;
};
BOOST_DESCRIBE_STRUCT(BaseMiniGameEntry, (), (Id, AvailableTime, IsSoonerAfterGame))

struct MiniGamesPriceEntry {
    std::string MiniGameId;
    std::string PriceCurrencyId;
    int32_t PriceQuantity = 0;
    std::string PurchaseId;
    std::string Store;
};
BOOST_DESCRIBE_STRUCT(MiniGamesPriceEntry, (), (MiniGameId, PriceCurrencyId, PriceQuantity, PurchaseId, Store))

struct MiniGamesPrizeEntry {
    std::string MiniGameId;
    std::string Id;
    std::string CurrencyId;
    int32_t CurrencyAmount = 0;
};
BOOST_DESCRIBE_STRUCT(MiniGamesPrizeEntry, (), (MiniGameId, Id, CurrencyId, CurrencyAmount))

}  // namespace Tavrinomek::Common
