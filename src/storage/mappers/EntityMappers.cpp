#include "storage/mappers/EntityMappers.h"

#include <ranges>

#include "core/Collections.h"
#include "core/Log.h"
#include "core/text/Localization.h"
#include "core/text/StringIds.h"
#include "core/text/Texts.h"
#include "core/time/Dates.h"
#include "storage/mappers/CloudWords.h"
#include "storage/mappers/EntryMappers.h"

namespace Tavrinomek::Common {

namespace {

template <class Entity>
Entity ToPlayer(const std::string& id, const PlayerEntry& player, const std::string& ownId) {
    Entity entity;
    entity.Id = id;
    entity.UserId = player.UserId;
    entity.Nickname = ToShownName(player.Nickname);
    entity.AvatarUrl = player.AvatarUrl;
    entity.Country = player.Country;
    entity.IsMe = id == ownId;
    return entity;
}

template <class Entity, class Standing>
Entity ToRankedPlayer(const Standing& standing, const std::string& ownId) {
    auto player = ToPlayer<Entity>(standing.PlayerId, standing.Player, ownId);
    player.Score = standing.Score;
    player.Position = standing.Position;
    return player;
}

std::optional<CatalogItem> ToCatalogItem(const std::optional<CatalogItemEntry>& entry) {
    return entry ? std::optional(CatalogItemMapper::Map(*entry)) : std::nullopt;
}

ShopItem ToShopItem(const ShopEntry& shop) {
    return {.Id = shop.Id,
            .Name = shop.Name,
            .Description = shop.Description,
            .Group = FromCloudWord<ShopItemGroup>(shop.GroupName),
            .Src = shop.Src,
            .Sale = shop.Sale,
            .IsOneTimeOffer = shop.OnetimeOffer};
}

}  // namespace

std::string ToShownName(const std::string& name) {
    const std::string tidy = TidyName(name);
    return tidy.empty() && !name.empty() ? ToText(StringId::App_ProfileDialog_Title) : tidy;
}

PlayerProfile PlayerProfileMapper::Map(const PlayerEntry& player, const std::string& ownId,
                                       const std::optional<LeagueEntry>& league) {
    auto profile = ToPlayer<PlayerProfile>(player.Id, player, ownId);
    profile.CreatedAt = ToDateTime(player.CreatedAt);
    profile.UpdatedAt = ToDateTime(player.UpdatedAt);
    if (league) profile.League = BaseLeagueInfoMapper::Map(league->Id, league->Index);
    return profile;
}

GameStatistics GameStatisticsMapper::Map(const StatisticsEntry& entry) {
    return {.StatisticsType = FromCloudWord<GameStatisticsType>(entry.Type),
            .GamesPlayed = entry.GamesPlayed,
            .GamesWon = entry.GamesWon,
            .GamesLost = entry.GamesLost,
            .RoundsPlayed = entry.RoundsPlayed,
            .RoundsWon = entry.RoundsWon,
            .RoundsLost = entry.RoundsLost,
            .TotalScore = entry.TotalScore,
            .TimeInGame = TimeSpan::FromSeconds(entry.TimeInGame)};
}

CurrencyAmount CurrencyAmountMapper::Map(const PlayerBalanceEntry& entry) {
    return {FromCloudWord<CurrencyId>(entry.CurrencyId), entry.Amount};
}

CatalogItem CatalogItemMapper::Map(const CatalogItemEntry& entry) {
    return {.Id = entry.Id,
            .Name = entry.Name,
            .Description = entry.Description,
            .Source = entry.Source,
            .ItemType = FromCloudWord<CatalogItemType>(entry.ItemType),
            .ItemClass = FromCloudWord<CatalogItemClass>(entry.ItemClass),
            .ParentId = entry.ParentId,
            .Power = entry.Power};
}

CatalogItem CatalogItemMapper::Map(const CatalogItemData& item) {
    const auto entries = CatalogItemEntryMapper::Map(item);  // the item, then its parts
    auto mapped = Map(entries.front());
    for (const auto& part : entries | std::views::drop(1)) mapped.Content.push_back(Map(part));
    return mapped;
}

PlayerInventoryItem PlayerInventoryItemMapper::Map(const PlayerCatalogInventoryEntry& entry) {
    return {CatalogItemMapper::Map(entry.CatalogItem), int(entry.Amount)};
}

std::vector<ShopItem> ShopItemMapper::Map(const std::vector<ShopItemEntry>& contents) {
    std::vector<ShopItem> items;
    for (const auto& content : contents) {
        auto item = std::ranges::find(items, content.ShopId, &ShopItem::Id);
        if (item == items.end()) item = items.insert(items.end(), ToShopItem(content.Shop));
        item->Content.push_back({.CatalogItem = ToCatalogItem(content.CatalogItem),
                                 .Currency = FromCloudWord<CurrencyId>(content.PurchaseCurrencyId),
                                 .Amount = content.PurchaseAmount});
        const auto& shop = content.Shop;
        const bool isFree = shop.PriceCurrencyId.empty() && shop.PricePurchaseId.empty();
        if (!isFree) item->Payments.push_back({FromCloudWord<CurrencyId>(shop.PriceCurrencyId), shop.PriceAmount});
    }
    return items;
}

std::vector<Award> AwardMapper::Map(std::vector<AwardEntry> entries) {
    std::vector<Award> awards;
    while (!entries.empty()) {
        Award award{.Place = {entries.front().StartPlace, entries.front().EndPlace}};
        const auto belongs = [&](const AwardEntry& entry) {
            return award.Place.InRange(entry.StartPlace, entry.EndPlace);
        };
        award.Content = MapTo(Filter(entries, belongs), [](const AwardEntry& entry) {
            return ContentItem{.CatalogItem = ToCatalogItem(entry.CatalogItem),
                               .Score = FromCloudWord<ScoreType>(entry.ScoreId),
                               .Currency = FromCloudWord<CurrencyId>(entry.CurrencyId),
                               .Amount = entry.Amount};
        });
        const bool hasNoPlaces = award.Content.empty();
        if (hasNoPlaces) {
            Log::Warning("awards content is empty " + entries.front().OwnerId + ";");
            entries.erase(entries.begin());
        } else {
            std::erase_if(entries, belongs);
            awards.push_back(std::move(award));
        }
    }
    return awards;
}

BaseLeagueInfo BaseLeagueInfoMapper::Map(const std::string& id, int32_t index) {
    BaseLeagueInfo league;
    league.Id = id;
    league.Index = index;
    league.Tier = LeagueTierOf(index);
    league.Division = DivisionOf(index);
    return league;
}

LeagueInfo LeagueInfoMapper::Map(const LeagueEntry& league, std::vector<AwardEntry> awards) {
    LeagueInfo info;
    static_cast<BaseLeagueInfo&>(info) = BaseLeagueInfoMapper::Map(league.Id, league.Index);
    info.GroupId = league.Name;
    info.SeasonStart = ToDateTime(league.SeasonStart);
    info.SeasonEnd = ToDateTime(league.SeasonEnd);
    info.Season = league.Period;
    info.GroupQuantity = league.GroupQuantity;
    info.UpZone = league.UpZone;
    info.DownZone = league.DownZone;
    info.PlayerParticipating = league.PlayerParticipating;
    info.Awards = AwardMapper::Map(std::move(awards));
    return info;
}

LeaguePlayer LeaguePlayerMapper::Map(const LeaguePlayerEntry& entry, const std::string& ownId) {
    auto player = ToRankedPlayer<LeaguePlayer>(entry, ownId);
    player.Zone = FromCloudWord<LeagueZone>(entry.Zone);
    return player;
}

TournamentPlayer TournamentPlayerMapper::Map(const LeaderboardPlayerEntry& entry, const std::string& ownId) {
    return ToRankedPlayer<TournamentPlayer>(entry, ownId);
}

TournamentPlayer TournamentPlayerMapper::Map(const TournamentPlayerEntry& entry, const std::string& ownId) {
    return ToRankedPlayer<TournamentPlayer>(entry, ownId);
}

PlayerTournamentInfo PlayerTournamentInfoMapper::Map(const TournamentEntry& tournament, std::vector<AwardEntry> awards,
                                                     const std::optional<TournamentPlayerEntry>& player,
                                                     const std::string& ownId) {
    PlayerTournamentInfo info;
    info.Tournament.Id = tournament.Id;
    info.Tournament.Name = tournament.Name;
    info.Tournament.TourneyClass = FromCloudWord<TournamentClass>(tournament.Type);
    info.Tournament.GroupQuantity = tournament.GroupQuantity;
    info.Tournament.Period = tournament.Period;
    info.Tournament.StartDate = ToDateTime(tournament.StartDate);
    info.Tournament.EndDate = ToDateTime(tournament.EndDate);
    info.Tournament.PlayerParticipating = tournament.PlayerParticipating;
    info.Tournament.Target = tournament.Target;
    info.Tournament.Awards = AwardMapper::Map(std::move(awards));
    if (player) info.Player = TournamentPlayerMapper::Map(*player, ownId);
    return info;
}

MiniGame MiniGameMapper::Map(const BaseMiniGameEntry& game, const std::vector<MiniGamesPrizeEntry>& prizes,
                             const std::vector<MiniGamesPriceEntry>& prices) {
    MiniGame mapped;
    mapped.Id = FromCloudWord<MiniGameId>(game.Id);
    mapped.AvailableAt = ToDateTime(game.AvailableTime);
    mapped.IsSoonerAfterGame = game.IsSoonerAfterGame;
    mapped.Payments = MapTo(prices, [](const MiniGamesPriceEntry& price) {
        return ItemPayment{FromCloudWord<CurrencyId>(price.PriceCurrencyId), price.PriceQuantity};
    });
    mapped.Prizes = MapTo(prizes, [](const MiniGamesPrizeEntry& prize) {
        return MiniGamePrize{prize.Id, FromCloudWord<CurrencyId>(prize.CurrencyId), prize.CurrencyAmount};
    });
    return mapped;
}

MiniGamePlayResult MiniGamePlayResultMapper::Map(const PlayMiniGameResponse& response) {
    if (!response.IsSuccess()) return {.Result = OperationResult::ServerError};
    return {.Result = OperationResult::Success,
            .AddedCurrency = FromCloudWord<CurrencyId>(response.result->currencyId),
            .Amount = int(response.result->amount)};
}

InboxMessage InboxMessageMapper::Map(const MessageData& data) {
    InboxMessage message;
    message.Id = data.id;
    message.MessageVariant = FromCloudWord<InboxMessageVariant>(data.event);
    const auto payload = data.payload.value_or(InboxPayloadData());
    if (payload.IsValid()) {
        message.Title = payload.title;
        message.Message = payload.message;
        if (!payload.award.empty()) message.Place = PlaceData::Parse(payload.place).StartPlace;
    }
    for (const auto& reward : payload.award) {
        if (reward.contentType == ContentObjectData::Score)
            message.Score.push_back({ScoreType::LeagueScore, reward.amount});
        else if (reward.contentType == ContentObjectData::Inventory && HasId(reward.catalogItem))
            message.Inventory.push_back(CatalogItemMapper::Map(*reward.catalogItem));
        else if (reward.contentType == ContentObjectData::Currency)
            message.Currencies.push_back({FromCloudWord<CurrencyId>(reward.currencyId), reward.amount});
    }
    const auto toLeague = [](const std::optional<LeaguePreviewData>& league) {
        const bool isNamed = league && !league->Id().empty();
        return isNamed ? std::optional(BaseLeagueInfoMapper::Map(league->Id(), league->index)) : std::nullopt;
    };
    message.PrevLeagueInfo = toLeague(data.prevLeagueInfo);
    message.ActiveLeagueInfo = toLeague(data.activeLeagueInfo);
    if (data.tourneyInfo && !data.tourneyInfo->tourneyId.empty())
        message.TournamentInfo = {data.tourneyInfo->tourneyId, data.tourneyInfo->tourneyName};
    return message;
}

}  // namespace Tavrinomek::Common
