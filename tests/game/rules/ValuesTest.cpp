/*
 * Checks the small value types of the rules by hand-made examples: tiles, board tiles, hands,
 * round results, game states and errors. No model or random play is involved, so a failure points
 * straight at the value's own method. Tiles are compared side by side in order, and the tests of
 * hands build on that. The game state tests share a fixture whose hands and boneyard are changed
 * step by step within each test.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/rules/GameErrors.h"
#include "game/rules/GameEvent.h"

namespace Tavrinomek::Common {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

TEST(Dice, SidesAreComparedInOrder) {
    const Dice dice{3, 5};
    // The owner takes no part in the comparison, only the two sides.
    EXPECT_EQ(dice, (PlayerDice{{3, 5}, "ann"}));
    EXPECT_FALSE(dice == (Dice{5, 3}));
    EXPECT_FALSE(dice.HasSides(5, 3));
    EXPECT_EQ(dice.ToString(), "Dice(3; 5)");
    // One side of -1 is enough to make a tile count as none.
    EXPECT_TRUE((Dice{-1, 3}).IsNone());
}

TEST(Dice, MeetsAnotherOnTheCommonSide) {
    struct {
        Dice One, Other;
        // Both answers are -1 when the tiles share no side. Otherwise they split the first tile:
        // 3-5 beside 5-6 meets on 5 and leaves 3, while 4-4 beside 4-6 leaves another 4.
        int Common, Opposite;
    } const cases[] = {
        {{3, 5}, {5, 6}, 5, 3}, {{4, 4}, {4, 6}, 4, 4}, {{1, 2}, {3, 4}, -1, -1}, {{2, 6}, {2, 2}, 2, 6}};
    for (const auto& [one, other, common, opposite] : cases) {
        EXPECT_EQ(one.GetCommonSide(other), common) << one.ToString();
        EXPECT_EQ(one.GetOppositeSide(other), opposite) << one.ToString();
    }
}

TEST(Dice, DoublesAreHigherThanAllOthers) {
    EXPECT_GT((Dice{0, 0}).CompareTo({5, 6}), 0);
    EXPECT_GT((Dice{6, 6}).CompareTo({5, 5}), 0);
    EXPECT_LT((Dice{5, 6}).CompareTo({0, 0}), 0);
    // Tiles that are not doubles compare by their sum: 2+6 and 3+5 are both 8, hence equal.
    EXPECT_EQ((Dice{2, 6}).CompareTo({3, 5}), 0);
}

TEST(BoardDice, OffersTheSidesThatNothingCovers) {
    const auto slots = [](Dice dice, UpToFour<Dice> neighbours, bool isSpinner = false) {
        return BoardDice{dice, neighbours, isSpinner}.EmptySlots();
    };
    EXPECT_THAT(slots({2, 5}, {}), ElementsAre(2, 5));
    EXPECT_THAT(slots({2, 5}, {{1, 2}}), ElementsAre(5));
    EXPECT_THAT(slots({2, 5}, {{1, 2}, {5, 5}}), IsEmpty());
    // A neighbour covers one side of a double, not both, so one 4 stays open.
    EXPECT_THAT(slots({4, 4}, {{1, 4}}), ElementsAre(4));
    // With three neighbours a spinner still reports both its sides, not one entry for each free
    // place. The fourth neighbour empties the list.
    EXPECT_THAT(slots({6, 6}, {{1, 6}, {2, 6}, {3, 6}}, true), ElementsAre(6, 6));
    EXPECT_THAT(slots({6, 6}, {{1, 6}, {2, 6}, {3, 6}, {4, 6}}, true), IsEmpty());
}

TEST(PlayerHand, FindsItsHighestDoubleAndItsLightestTile) {
    EXPECT_EQ(PlayerHand("ann", {{2, 3}, {4, 4}, {1, 1}}).FindMaxDouble(), (Dice{4, 4}));
    // Without a double the answer is still a tile, so a result does not prove that the hand holds
    // a double.
    EXPECT_EQ(PlayerHand("ann", {{2, 3}, {1, 5}}).FindMaxDouble(), (Dice{2, 3}));
    // 2-3 and 0-5 both add up to 5, and the one that stands first is returned.
    EXPECT_EQ(PlayerHand("ann", {{2, 3}, {0, 5}, {4, 4}}).FindMin(), (Dice{2, 3}));
    EXPECT_EQ(PlayerHand("ann").FindMin(), std::nullopt);

    PlayerHand hand("ann", {{3, 5}});
    // Sides in the other order do not match, so nothing is removed.
    hand.RemoveDice({5, 3});
    EXPECT_TRUE(hand.HasDice({3, 5}));
    EXPECT_EQ(hand.Dices.front().OwnerId, "ann");
}

TEST(RoundResult, AddsTheWinnersPointsToTheirOwn) {
    RoundResult result;
    result.WinnerId = "ann";
    result.WinnerScore = 15;
    result.PlayersRoundScore = {{"ann", 12}, {"bob", 5}};
    result.PlayerTotalScore = {{"ann", 40}, {"bob", 30}};
    // The winner gets 12 of their own and the 15 won, 27 in all; with the earlier 40 that makes
    // 67. Bob lost, so his total is just 30 + 5.
    EXPECT_EQ(result.GetPlayerFullRoundScore("ann"), 27);
    EXPECT_EQ(result.GetPlayerScore("ann"), 67);
    EXPECT_EQ(result.GetPlayerScore("bob"), 35);
    EXPECT_THROW(result.GetPlayerScore("eve"), std::out_of_range);
}

struct GameStateTest : testing::Test {
    GameStateTest() {
        State.Game = GameId::Draw;
        State.PlayersHands = {PlayerHand("ann", {{1, 2}, {3, 4}}), PlayerHand("bob", {{1, 2}, {3, 4}})};
        State.ActivePlayerId = "ann";
        // The empty place beside 0-0 shows that a boneyard may hold entries that are not tiles.
        State.Boneyard = {Dice::None(), {0, 0}};
    }

    GameState State;
};

TEST_F(GameStateTest, WhoCannotLayMustDrawWhileThereIsABoneyard) {
    EXPECT_FALSE(State.IsPlayerMustPickBoneyardDice("ann")) << "an empty board takes any tile";

    // Neither 1-2 nor 3-4 fits a 5 or a 6, so the active player has to draw.
    State.BoardDices = {{{5, 6}}};
    EXPECT_TRUE(State.IsPlayerMustPickBoneyardDice("ann"));
    EXPECT_FALSE(State.IsPlayerMustPickBoneyardDice("bob")) << "it is not his turn";

    // The tile 0-0 still lies there, but in this variant it cannot be drawn.
    State.Game = GameId::Block;
    EXPECT_FALSE(State.IsBoneyardAvailable());
    EXPECT_FALSE(State.IsPlayerMustPickBoneyardDice("ann"));

    State.Game = GameId::Draw;
    State.Boneyard = {Dice::None()};
    EXPECT_FALSE(State.IsBoneyardAvailable());
}

TEST_F(GameStateTest, ACopyStaysAsItWas) {
    const GameState snapshot = State;
    // Both hands are edited after the copy, so the second edit is checked as well as the first.
    State.PlayersHands.Edit()[0].Dices.clear();
    State.PlayersHands.Edit()[1].Dices.clear();
    EXPECT_EQ(snapshot.PlayersHands[0].Dices.size(), 2u);
    EXPECT_EQ(snapshot.PlayersHands[1].Dices.size(), 2u);
}

TEST_F(GameStateTest, LastsUntilTheEndOfTheLastRound) {
    State.GameStartTime = 10;
    EXPECT_EQ(State.GetGameDuration().Ticks, 0);
    State.RoundResults = {{.Round = 1, .RoundEndTime = 40}, {.Round = 2, .RoundEndTime = 95}};
    // The end is that of the last round, not a sum of rounds: 95 - 10 = 85.
    EXPECT_EQ(State.GetGameDuration().TotalSeconds(), 85);
}

TEST(GameErrors, AreKnownByName) {
    EXPECT_STREQ(DesyncException(ErrorVariant::PlayerIsNotActive).what(), "PlayerIsNotActive");
}

}  // namespace
}  // namespace Tavrinomek::Common
