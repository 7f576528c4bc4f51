// The words by which the cloud names things that the game knows as enumerations. The cache keeps the words as they
// came.
//
//     FromCloudWord<CurrencyId>("chips")    CurrencyId::Chips
//     ToCloudWord(MiniGameId::AdGame)       "adCoins"
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "base/Words.h"
#include "core/text/StringId.h"
#include "game/records/GameStatistics.h"
#include "game/records/InboxMessage.h"
#include "game/records/League.h"
#include "game/records/MiniGame.h"
#include "game/rules/GameId.h"

namespace Tavrinomek::Common {

template <class Enum>
inline constexpr std::nullptr_t CloudWords = nullptr;

template <class Enum>
concept NamedByCloud = !std::is_null_pointer_v<std::remove_const_t<decltype(CloudWords<Enum>)>>;

template <>
inline constexpr Word<CatalogItemClass> CloudWords<CatalogItemClass>[] = {
    {CatalogItemClass::DominoesStyle, "style-dominoes"}, {CatalogItemClass::ApplicationStyle, "style-application"}};

template <>
inline constexpr Word<CatalogItemType> CloudWords<CatalogItemType>[] = {{CatalogItemType::Achievement, "achievement"},
                                                                        {CatalogItemType::Style, "style"}};

template <>
inline constexpr Word<CurrencyId> CloudWords<CurrencyId>[] = {{CurrencyId::Crystals, "crystals"},
                                                              {CurrencyId::Tickets, "tickets"},
                                                              {CurrencyId::Coins, "coins"},
                                                              {CurrencyId::Chips, "chips"},
                                                              {CurrencyId::Cash, "cash"}};

template <>
inline constexpr Word<GameStatisticsType> CloudWords<GameStatisticsType>[] = {
    {GameStatisticsType::Overall, "overall"},
    {GameStatisticsType::AllFives, "all_fives"},
    {GameStatisticsType::Block, "block"},
    {GameStatisticsType::Draw, "draw"}};

// Any other event is plain news.
template <>
inline constexpr Word<InboxMessageVariant> CloudWords<InboxMessageVariant>[] = {
    {InboxMessageVariant::Tournament, "tourneyEnd"},
    {InboxMessageVariant::League, "leagueEnd"},
    {InboxMessageVariant::Mission, "missionCompleted"}};

template <>
inline constexpr Word<LeagueZone> CloudWords<LeagueZone>[] = {
    {LeagueZone::Safe, "safe"}, {LeagueZone::Down, "down"}, {LeagueZone::Up, "up"}};

template <>
inline constexpr Word<MiniGameId> CloudWords<MiniGameId>[] = {{MiniGameId::AdGame, "adCoins"},
                                                              {MiniGameId::Jackpot, "jackpot"},
                                                              {MiniGameId::FreeChips, "freeChips"},
                                                              {MiniGameId::DailyBonus, "dailyBonus"}};

template <>
inline constexpr Word<ScoreType> CloudWords<ScoreType>[] = {{ScoreType::LeagueScore, "leagueScore"}};

template <>
inline constexpr Word<ShopItemGroup> CloudWords<ShopItemGroup>[] = {
    {ShopItemGroup::Chips, "chips"},
    {ShopItemGroup::Offers, "offers"},
    {ShopItemGroup::Tickets, "tickets"},
    {ShopItemGroup::DominoesStyles, "dominoes-styles"},
    {ShopItemGroup::ApplicationStyles, "application-styles"}};

template <>
inline constexpr Word<TournamentClass> CloudWords<TournamentClass>[] = {
    {TournamentClass::League, "league"},
    {TournamentClass::Daily, "daily"},
    {TournamentClass::Monthly, "monthly"},
    {TournamentClass::Weekly, "weekly"},
    {TournamentClass::LeagueAllFives, "league_all_fives"},
    {TournamentClass::LeagueDraw, "league_draw"},
    {TournamentClass::LeagueBlock, "league_block"}};

// The first value of the enumeration for a word that it doesn't know.
template <NamedByCloud Enum>
Enum FromCloudWord(std::string_view word) {
    return FindValue(CloudWords<Enum>, word);
}

// Currencies are known in any case of letters; one that is named but unknown is Undefined.
template <>
CurrencyId FromCloudWord<CurrencyId>(std::string_view word);

// None for a value without a word. A search for none finds nothing, unlike a search for "".
template <NamedByCloud Enum>
std::optional<std::string> ToCloudWord(Enum value) {
    const std::string word = FindWord(CloudWords<Enum>, value);
    return word.empty() ? std::nullopt : std::optional(word);
}

// The tournament in which the players of a variant meet; throws for None.
std::string LeagueTournamentOf(GameId game);

// Leagues are numbered from the bottom: each division has three tiers, of which 1 is the highest.
int LeagueTierOf(int leagueIndex);
DivisionType DivisionOf(int leagueIndex);
StringId NameOf(DivisionType division);

}  // namespace Tavrinomek::Common
