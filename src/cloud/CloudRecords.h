// What the cloud tells about players, leagues, tournaments, the shop and the mini games. The fields have the names by
// which they travel; a text that is left out is empty, and times are seconds since 1970.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include <boost/describe.hpp>

namespace Tavrinomek::Common {

// Whether something that refers to a thing names one.
template <class Record>
bool HasId(const std::optional<Record>& record) {
    return record && !record->id.empty();
}

// Players

struct PlayerPreviewData {
    std::string id;
    std::string location;
    std::string displayName;
    std::string avatarUrl;
};
BOOST_DESCRIBE_STRUCT(PlayerPreviewData, (), (id, location, displayName, avatarUrl))

struct PlayerLeagueData {
    std::string id;
    int32_t index = 0;
};
BOOST_DESCRIBE_STRUCT(PlayerLeagueData, (), (id, index))

struct PlayerData {
    std::string userId;
    std::string playerId;
    std::string userCountry;
    std::string locations;
    std::string displayName;
    std::string avatar;
    int64_t createdAt = 0;
    int64_t updatedAt = 0;
    std::optional<PlayerLeagueData> league;

    bool IsValid() const { return !userId.empty() && !playerId.empty(); }
};
BOOST_DESCRIBE_STRUCT(PlayerData, (),
                      (userId, playerId, userCountry, locations, displayName, avatar, createdAt, updatedAt, league))

struct GameStatisticsData {
    std::string type;
    int32_t gamesPlayed = 0;
    int32_t gamesWon = 0;
    int32_t gamesLost = 0;
    int32_t roundsPlayed = 0;
    int32_t roundsWon = 0;
    int32_t roundsLost = 0;
    int32_t totalScore = 0;
    int32_t maxScore = 0;
    int32_t timeInGame = 0;  // in seconds
};
BOOST_DESCRIBE_STRUCT(GameStatisticsData, (),
                      (type, gamesPlayed, gamesWon, gamesLost, roundsPlayed, roundsWon, roundsLost, totalScore,
                       maxScore, timeInGame))

struct UserStatsData {
    std::optional<std::vector<GameStatisticsData>> stats;

    bool IsValid() const { return stats.has_value(); }
};
BOOST_DESCRIBE_STRUCT(UserStatsData, (), (stats))

// Currencies, items and what contains them

struct MoneyData {
    std::string currencyId;
    int64_t amount = 0;
};
BOOST_DESCRIBE_STRUCT(MoneyData, (), (currencyId, amount))

struct WalletData {
    std::optional<std::vector<MoneyData>> wallet;

    bool IsValid() const { return wallet.has_value(); }
};
BOOST_DESCRIBE_STRUCT(WalletData, (), (wallet))

struct PriceData {
    int32_t amount = 0;
    std::string currencyId;
    std::string store;
    std::string purchaseId;
};
BOOST_DESCRIBE_STRUCT(PriceData, (), (amount, currencyId, store, purchaseId))

struct CatalogItemBaseData {
    std::string id;
    std::string name;
    std::string src;
    std::string description;
    std::string itemType;
    std::string itemClass;
    int32_t power = 0;
    bool cumulative = false;
};
BOOST_DESCRIBE_STRUCT(CatalogItemBaseData, (), (id, name, src, description, itemType, itemClass, power, cumulative))

struct CatalogItemData : CatalogItemBaseData {
    std::vector<CatalogItemBaseData> content;
};
BOOST_DESCRIBE_STRUCT(CatalogItemData, (CatalogItemBaseData), (content))

struct UserInventoryItemData : CatalogItemData {
    int32_t amount = 0;
};
BOOST_DESCRIBE_STRUCT(UserInventoryItemData, (CatalogItemData), (amount))

struct UserInventoryData {
    std::optional<std::vector<UserInventoryItemData>> inventory;

    bool IsValid() const { return inventory.has_value(); }
};
BOOST_DESCRIBE_STRUCT(UserInventoryData, (), (inventory))

// One thing that is given away.
struct ContentObjectData {
    // What contentType can say.
    static constexpr const char* Inventory = "inventory";
    static constexpr const char* Currency = "currency";
    static constexpr const char* Score = "score";
    static constexpr const char* LeagueScore = "leagueScore";

    std::string contentType;
    int32_t amount = 0;
    std::optional<CatalogItemData> catalogItem;
    std::string currencyId;
    std::string scoreId;
};
BOOST_DESCRIBE_STRUCT(ContentObjectData, (), (contentType, amount, catalogItem, currencyId, scoreId))

struct ShopItemData {
    std::string id;
    int32_t sale = 0;
    std::vector<PriceData> price;
    std::string group;
    std::string src;
    std::string name;
    std::string description;
    bool onetimeOffer = false;
    std::vector<ContentObjectData> content;
};
BOOST_DESCRIBE_STRUCT(ShopItemData, (), (id, sale, price, group, src, name, description, onetimeOffer, content))

struct ShopItemsData {
    std::string cursor;
    std::optional<std::vector<ShopItemData>> items;

    bool IsValid() const { return items.has_value(); }
};
BOOST_DESCRIBE_STRUCT(ShopItemsData, (), (cursor, items))

struct MiniGamePrizeData {
    std::string id;
    std::string currencyId;
    int32_t amount = 0;
};
BOOST_DESCRIBE_STRUCT(MiniGamePrizeData, (), (id, currencyId, amount))

struct MiniGameData {
    std::string id;
    int64_t availableAt = 0;
    std::vector<PriceData> price;
    std::vector<MiniGamePrizeData> prizes;
    bool isSoonerAfterGame = false;  // of dominoes
};
BOOST_DESCRIBE_STRUCT(MiniGameData, (), (id, availableAt, price, prizes, isSoonerAfterGame))

// What was won.
struct PlayedMiniGameData : MoneyData {
    int64_t availableAt = 0;  // when the game can be played again
    bool isSoonerAfterGame = false;
};
BOOST_DESCRIBE_STRUCT(PlayedMiniGameData, (MoneyData), (availableAt, isSoonerAfterGame))

// Rankings

// A range of places, written as "1,3" or as "2".
struct PlaceData {
    int32_t StartPlace = 0;
    int32_t EndPlace = 0;

    static PlaceData Parse(const std::string& place);
};

struct AwardData {
    std::string place;
    std::vector<ContentObjectData> content;
};
BOOST_DESCRIBE_STRUCT(AwardData, (), (place, content))

struct LeaderboardPlayerData {
    int32_t position = 0;
    int32_t score = 0;
    std::string userId;
    std::optional<PlayerPreviewData> player;

    bool IsValid() const { return !userId.empty() && HasId(player); }
};
BOOST_DESCRIBE_STRUCT(LeaderboardPlayerData, (), (position, score, userId, player))

struct BestPlayersData {
    std::vector<LeaderboardPlayerData> first;
    std::vector<LeaderboardPlayerData> rest;  // those around the player who asks
};
BOOST_DESCRIBE_STRUCT(BestPlayersData, (), (first, rest))

struct LeaderboardData {
    std::optional<BestPlayersData> top;

    bool IsValid() const { return top.has_value(); }
};
BOOST_DESCRIBE_STRUCT(LeaderboardData, (), (top))

struct LeagueDetailsData {
    int64_t scheduledStopAt = 0;
    std::string state;
    int64_t createdAt = 0;
    std::vector<AwardData> awards;
    std::string name;
    int32_t index = 0;
    int64_t startedAt = 0;
    int32_t season = 0;
    int32_t groupSize = 0;
    int32_t duration = 0;
};
BOOST_DESCRIBE_STRUCT(LeagueDetailsData, (),
                      (scheduledStopAt, state, createdAt, awards, name, index, startedAt, season, groupSize, duration))

// How the player who asks stands in a league.
struct LeagueScoreData {
    std::string userId;
    int32_t season = 0;
    std::string leagueId;
    int32_t amount = 0;
    std::string groupId;
    std::string state;
    std::optional<PlayerPreviewData> player;
    std::optional<LeagueDetailsData> league;

    bool IsValid() const { return !userId.empty() && !leagueId.empty() && league && HasId(player); }
    bool IsPlayerParticipating() const { return state.find("involved.") != std::string::npos; }
};
BOOST_DESCRIBE_STRUCT(LeagueScoreData, (), (userId, season, leagueId, amount, groupId, state, player, league))

struct LeaguePlayerResultData {
    int32_t position = 0;
    int32_t score = 0;
    std::string userId;
    std::optional<PlayerPreviewData> player;
    std::string zone;

    bool IsValid() const { return !userId.empty() && HasId(player); }
};
BOOST_DESCRIBE_STRUCT(LeaguePlayerResultData, (), (position, score, userId, player, zone))

struct LeagueResultData {
    int32_t season = 0;
    std::string leagueId;
    std::string groupId;
    std::string type;
    std::optional<LeagueDetailsData> league;
    std::vector<LeaguePlayerResultData> result;

    bool IsValid() const { return !leagueId.empty(); }
};
BOOST_DESCRIBE_STRUCT(LeagueResultData, (), (season, leagueId, groupId, type, league, result))

// A tournament, and how the player who asks stands in it.
struct GroupedLeaderboardData {
    std::string id;
    std::string name;
    std::string tourneyClass;
    std::string targetEntity;
    int32_t duration = 0;
    bool playerParticipating = false;
    std::vector<AwardData> awards;
    int64_t lastUpdate = 0;
    int64_t startedAt = 0;
    int64_t finishedAt = 0;
    int32_t position = 0;
    int32_t score = 0;
    int32_t groupSize = 0;
};
BOOST_DESCRIBE_STRUCT(GroupedLeaderboardData, (),
                      (id, name, tourneyClass, targetEntity, duration, playerParticipating, awards, lastUpdate,
                       startedAt, finishedAt, position, score, groupSize))

struct GroupedLeaderboardPlayerData {
    std::string displayName;
    std::string userId;
    std::string playerId;
    std::string avatarUrl;
    std::string location;
    int32_t score = 0;
    int32_t position = 0;
    int64_t createdAt = 0;
    std::string groupId;
};
BOOST_DESCRIBE_STRUCT(GroupedLeaderboardPlayerData, (),
                      (displayName, userId, playerId, avatarUrl, location, score, position, createdAt, groupId))

struct GroupedLeaderboardResultData {
    std::optional<std::vector<GroupedLeaderboardPlayerData>> playerScores;

    bool IsValid() const { return playerScores.has_value(); }
};
BOOST_DESCRIBE_STRUCT(GroupedLeaderboardResultData, (), (playerScores))

// The inbox

struct InboxPayloadData {
    std::string title;
    std::string message;
    std::string place;
    std::vector<ContentObjectData> award;

    bool IsValid() const { return !title.empty() && !message.empty(); }
};
BOOST_DESCRIBE_STRUCT(InboxPayloadData, (), (title, message, place, award))

struct TournamentPreviewData {
    std::string tourneyId;
    std::string tourneyName;
};
BOOST_DESCRIBE_STRUCT(TournamentPreviewData, (), (tourneyId, tourneyName))

struct LeaguePreviewData {
    std::string id;
    std::string leagueId;
    std::string leagueName;
    int32_t index = 0;

    const std::string& Id() const { return leagueId.empty() ? id : leagueId; }
};
BOOST_DESCRIBE_STRUCT(LeaguePreviewData, (), (id, leagueId, leagueName, index))

struct MessageData {
    std::string id;
    int64_t receivedAt = 0;
    bool isRead = false;
    std::string event;
    std::optional<InboxPayloadData> payload;
    std::optional<TournamentPreviewData> tourneyInfo;
    std::optional<LeaguePreviewData> activeLeagueInfo;
    std::optional<LeaguePreviewData> prevLeagueInfo;
};
BOOST_DESCRIBE_STRUCT(MessageData, (),
                      (id, receivedAt, isRead, event, payload, tourneyInfo, activeLeagueInfo, prevLeagueInfo))

struct MessagesData {
    std::string userId;
    std::string cursor;
    std::optional<std::vector<MessageData>> messages;

    bool IsValid() const { return !userId.empty() && messages; }
};
BOOST_DESCRIBE_STRUCT(MessagesData, (), (userId, cursor, messages))

}  // namespace Tavrinomek::Common
