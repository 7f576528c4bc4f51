#include "game/bots/AgentMind.h"

#include <gtest/gtest.h>

#include "base/Random.h"
#include "game/rules/Board.h"

namespace Tavrinomek::Common {
namespace {

// Ann is to move in the second round, after these tiles were laid, each against the one before.
GameState MakePosition(GameId variant, const std::vector<Dice>& board, const std::vector<Dice>& ann,
                       const std::vector<Dice>& bob) {
    GameState game;
    game.Game = variant;
    game.Round = 2;
    game.PlayersIds = {"ann", "bob"};
    game.PlayersHands = {PlayerHand("ann", ann), PlayerHand("bob", bob)};
    game.ActivePlayerId = "ann";
    Dice last = Dice::None();
    for (const auto& dice : board) {
        PlaceDiceToBoard(game, dice, last);
        game.RoundActions.Edit().push_back(PlayerAction::DropDiceAction("bob", dice, last, {}));
        last = dice;
    }
    InvalidatePlayersDices(game);
    return game;
}

TEST(AgentMind, ChoosesTheMoveThatHelpsMost) {
    using enum GameId;
    struct {
        const char* Why;
        GameState Position;
        std::optional<Dice> Expected;
    } const cases[] = {
        {"opens with points", MakePosition(AllFives, {}, {{5, 5}, {6, 6}}, {{0, 1}}), Dice{5, 5}},
        {"opens with the highest double", MakePosition(Draw, {}, {{5, 5}, {6, 6}}, {{0, 1}}), Dice{6, 6}},
        {"opens with the highest tile", MakePosition(Block, {}, {{0, 5}, {4, 6}}, {{0, 1}}), Dice{4, 6}},
        {"scores", MakePosition(AllFives, {{6, 6}}, {{5, 6}, {3, 6}}, {{3, 5}, {0, 6}}), Dice{3, 6}},
        {"can't score", MakePosition(Draw, {{6, 6}}, {{3, 6}, {5, 6}}, {{3, 5}, {0, 6}}), Dice{5, 6}},
        {"shuts out", MakePosition(Draw, {{6, 6}, {4, 6}}, {{1, 4}, {5, 6}}, {{2, 5}, {2, 2}}), Dice{1, 4}},
        {"gets rid of a double", MakePosition(Draw, {{3, 6}}, {{4, 6}, {3, 3}}, {{0, 3}, {1, 6}}), Dice{3, 3}},
        {"has nothing that fits", MakePosition(Draw, {{6, 6}}, {{0, 1}}, {{0, 6}}), std::nullopt},
    };
    for (const auto& [why, position, expected] : cases) {
        const auto move = ChooseMove(position, "ann", 0);
        ASSERT_EQ(move.has_value(), expected.has_value()) << why;
        if (move) EXPECT_EQ(move->ActionDice, *expected) << why;
    }
}

TEST(AgentMind, LaysAnyTileAsOftenAsItIsToldTo) {
    Random::Instance().Seed(1);
    const auto position = MakePosition(GameId::Draw, {{3, 6}}, {{4, 6}, {3, 3}}, {{0, 3}, {1, 6}});
    for (const auto& [missChance, least, most] : {std::tuple(0, 0, 0), {50, 200, 300}, {100, 450, 550}}) {
        int misses = 0;
        for (int i = 0; i < 1000; ++i) misses += ChooseMove(position, "ann", missChance)->ActionDice == Dice{4, 6};
        EXPECT_TRUE(least <= misses && misses <= most) << misses << " at " << missChance;
    }
}

TEST(AgentMind, TakesItsTime) {
    using enum AgentMode;
    const auto opening = MakePosition(GameId::Draw, {}, {{5, 5}, {6, 6}}, {{0, 1}});
    const auto later = MakePosition(GameId::Draw, {{6, 6}}, {{5, 6}, {3, 6}}, {{0, 1}});
    auto mustDraw = MakePosition(GameId::Draw, {{6, 6}}, {{0, 1}, {0, 2}}, {{0, 6}});
    mustDraw.Boneyard = {{1, 1}};
    constexpr auto Draw = PlayerActionId::PickDice;
    constexpr auto Drop = PlayerActionId::DropDice;
    struct {
        const GameState& Position;
        PlayerActionId LastAction;
        AgentMode Mode;
        bool IsFast;
        int Least, Most;
    } const cases[] = {
        {opening, Drop, FixedTime, false, 4200, 4200},       {later, Draw, FixedTime, false, 1000, 1000},
        {mustDraw, Drop, FixedTime, false, 2000, 2000},      {mustDraw, Draw, FixedTime, true, 375, 375},
        {opening, Drop, HumanBehaviour, false, 6500, 10998}, {opening, Drop, HumanBehaviour, true, 1312, 2399},
        {later, Drop, HumanBehaviour, false, 1500, 3499},    {later, Draw, HumanBehaviour, false, 1000, 1749},
        {mustDraw, Drop, HumanBehaviour, false, 1900, 3198}, {mustDraw, Draw, HumanBehaviour, false, 500, 1298}};
    for (const auto& [position, lastAction, mode, isFast, least, most] : cases) {
        for (int i = 0; i < 100; ++i) {
            const int time = GetThinkTime(position, "ann", lastAction, mode, isFast);
            ASSERT_TRUE(least <= time && time <= most) << time << " not in " << least << " to " << most;
        }
    }
}

}  // namespace
}  // namespace Tavrinomek::Common
