#include <gtest/gtest.h>

#include "base/Clock.h"
#include "game/records/Ads.h"
#include "game/records/AppLocalization.h"
#include "game/records/ChatMessage.h"
#include "game/records/CloudHost.h"
#include "game/records/DominoesEvents.h"
#include "game/records/DominoesGame.h"
#include "game/records/DynamicLinkPayload.h"
#include "game/records/GameAdvice.h"
#include "game/records/GameLogDetails.h"
#include "game/records/GameStatistics.h"
#include "game/records/InboxMessage.h"
#include "game/records/InitializationState.h"
#include "game/records/League.h"
#include "game/records/LogMessage.h"
#include "game/records/MiniGame.h"
#include "game/records/PlayerInventoryShopItem.h"
#include "game/records/ScoreMultiplierRoulette.h"
#include "game/records/SettingsValue.h"
#include "game/rules/GameResult.h"

namespace Tavrinomek::Common {
namespace {

TEST(PlayerInventoryShopItem, ListsTheEquippedStyleFirstAndThenTheCheapest) {
    struct {
        bool IsOwned, IsEquipped;
        std::optional<ItemPayment> Payment;
        int64_t Weight;
    } const cases[] = {{true, true, {}, 1100},
                       {true, false, {}, -900},
                       {false, false, ItemPayment{CurrencyId::Coins, 0}, -1100},
                       {false, false, ItemPayment{CurrencyId::Coins, 250}, -1350},
                       {false, false, ItemPayment{CurrencyId::Coins, 2'147'483'647}, -2'147'484'747}};
    for (const auto& [isOwned, isEquipped, payment, weight] : cases) {
        const PlayerInventoryShopItem item{.Payment = payment, .IsOwned = isOwned, .IsEquipped = isEquipped};
        EXPECT_EQ(item.GetComparerWeight(), weight);
    }
}

TEST(MiniGame, ShowsTheGreatestPrizeOfACurrency) {
    MiniGame game;
    game.Prizes = {{"a", CurrencyId::Chips, 100},
                   {"b", CurrencyId::Coins, 500},
                   {"c", CurrencyId::Chips, 300},
                   {"d", CurrencyId::Chips, 300}};
    EXPECT_EQ(game.GetMaxPrize(CurrencyId::Chips)->Id, "c");
    EXPECT_FALSE(game.GetMaxPrize(CurrencyId::Tickets));
}

TEST(MiniGame, OpensAfterItsTime) {
    const DateTime noon(2024, 5, 1, 12);
    Clock::Instance().SetUtcNow(noon);
    MiniGame game;
    game.AvailableAt = noon;
    EXPECT_FALSE(game.IsAvailableToPlay());
    game.AvailableAt = noon - TimeSpan{1};
    EXPECT_TRUE(game.IsAvailableToPlay());
}

TEST(League, TheFirstSeasonEndsAtMidnight) {
    Clock::Instance().SetUtcNow({2024, 2, 28, 23});
    EXPECT_EQ(LeagueInfo::Default().SeasonEnd, DateTime(2024, 3, 1));
}

TEST(InboxMessage, TakesTheLeagueNowForAMissingEarlierOne) {
    BaseLeagueInfo second, third;
    second.Index = 2;
    third.Index = 3;
    EXPECT_EQ((InboxMessage{.PrevLeagueInfo = second, .ActiveLeagueInfo = third}).PrevLeagueIndex(), 2);
    EXPECT_EQ((InboxMessage{.ActiveLeagueInfo = third}).PrevLeagueIndex(), 3);
    EXPECT_EQ(InboxMessage().PrevLeagueIndex(), 0);
}

TEST(GameResult, ABonusNeverRoundsUp) {
    struct Case {
        int Score;
        float Multiplier;
        int Expected;
    };
    for (const auto& [score, multiplier, expected] :
         {Case{35, 1.5f, 52}, {25, 1.1f, 27}, {170, 1.3f, 221}, {215, 1.8f, 387}, {125, 3, 375}, {125, 1, 125}})
        EXPECT_EQ(MultiplyScore(score, multiplier), expected) << score << " times " << multiplier;
}

TEST(LogMessage, IsNumberedThroughAllLogs) {
    Clock::Instance().SetUtcNow({2024, 5, 1, 9, 30, 5});
    EXPECT_EQ(LogMessage("first", "").Id, 0u);
    EXPECT_EQ(LogMessage("second", "more").ToString(), "[1][2024-05-01 09:30:05][638501526050000000] second\nmore");
}

TEST(GameLogDetails, NamesTheStates) {
    const GameLogDetails details{DominoesRoom::Unreachable(), GameState::Empty(), true, false};
    EXPECT_EQ(details.ToString(),
              "Game log details:\ngameState.IsEmpty: True\ngameState.GameRunningState: None\n"
              "gameState.RoundRunningState: None\nroom.IsMaster: False\nroom.IsOnline: False\nroom.IsPublic: False\n"
              "room.IsOpen: False\nremoteData.IsRoomUnreachable(): True\nremoteData.IsRoomLobby(): False");
}

TEST(Records, NullObjectsTellThemselvesApart) {
    EXPECT_TRUE(PlayerProfile::None().IsNone());
    EXPECT_TRUE(PlayerProfile::None().HasCustomChanges());
    EXPECT_TRUE(LeaguePlayer::None().IsNone() && LeaguePlayer::None().IsMe);
    EXPECT_TRUE(DominoesRoom::Unreachable().Properties.IsNone());
    EXPECT_FALSE(LeagueInfo::Default().IsNone());
    EXPECT_FALSE(DominoesPlayer().IsNone());
}

TEST(GameId, UnknownNumbersAreNoVariant) {
    EXPECT_EQ(GameIdConverter::ToGameId(DominoesGameId(2)), GameId::Draw);
    for (const int number : {-1, 0, 1000}) EXPECT_EQ(GameIdConverter::ToGameId(DominoesGameId(number)), GameId::None);
}

}  // namespace
}  // namespace Tavrinomek::Common
