#include "storage/mappers/CloudWords.h"

#include <gtest/gtest.h>

namespace Tavrinomek::Common {
namespace {

TEST(CloudWords, UnknownWordsAreNoValue) {
    EXPECT_EQ(FromCloudWord<CurrencyId>("CHIPS"), CurrencyId::Chips);
    EXPECT_EQ(FromCloudWord<CurrencyId>(""), CurrencyId::None);
    EXPECT_EQ(FromCloudWord<CurrencyId>("score"), CurrencyId::Undefined);
    EXPECT_EQ(FromCloudWord<ShopItemGroup>("Chips"), ShopItemGroup::Undefined);
    EXPECT_EQ(FromCloudWord<InboxMessageVariant>("LeagueEnd"), InboxMessageVariant::Notification);
    EXPECT_EQ(ToCloudWord(MiniGameId::AdGame), "adCoins");
    EXPECT_EQ(ToCloudWord(TournamentClass::Undefined), std::nullopt);
    EXPECT_EQ(LeagueTournamentOf(GameId::Draw), "league_draw");
    EXPECT_THROW(LeagueTournamentOf(GameId::None), std::invalid_argument);
}

TEST(CloudWords, ThreeTiersMakeADivision) {
    struct {
        int Index;
        DivisionType Division;
        int Tier;
    } const cases[] = {{0, DivisionType::Gold, 3},      {2, DivisionType::Gold, 1},  {3, DivisionType::Emerald, 3},
                       {14, DivisionType::Sapphire, 1}, {-2, DivisionType::Gold, 5}, {15, DivisionType::Undefined, 3},
                       {-3, DivisionType::Undefined, 3}};
    for (const auto& [index, division, tier] : cases) {
        EXPECT_EQ(DivisionOf(index), division) << index;
        EXPECT_EQ(LeagueTierOf(index), tier) << index;
    }
}

}  // namespace
}  // namespace Tavrinomek::Common
