#include "game/rules/DominoesGameModel.h"

#include <bitset>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/Clock.h"
#include "base/Log.h"
#include "game/rules/Board.h"
#include "tests/game/rules/RandomGame.h"

namespace Tavrinomek::Common {

void PrintTo(GameEventId id, std::ostream* out) { *out << boost::describe::enum_to_string(id, "?"); }
void PrintTo(ErrorVariant error, std::ostream* out) { *out << boost::describe::enum_to_string(error, "?"); }
void PrintTo(const Dice& dice, std::ostream* out) { *out << dice.ToString(); }

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// A game of Ann and Bob with the tiles that a case gives them. Ann sits first.
struct Table {
    DominoesGameModel Model;
    std::vector<GameEvent> Events;
    std::vector<GameState> States;

    Table() {
        Model.GetGameStateObservalbe().Subscribe(Bind([this](const GameState& now) { States.push_back(now); }));
        Model.GetGameEventsObservable().Subscribe(Bind([this](const GameEvent& event) { Events.push_back(event); }));
    }

    void Start(GameId variant, std::vector<Dice> ann, std::vector<Dice> bob, std::vector<Dice> boneyard = {},
               int winningScore = 100) {
        Model.CreateGame(variant, 0, winningScore);
        Model.StartGame({"ann", "bob"}, boneyard, {PlayerHand("ann", ann), PlayerHand("bob", bob)});
        Events.clear();
    }

    void StartRound(std::vector<Dice> ann, std::vector<Dice> bob) {
        Model.StartRound({}, {PlayerHand("ann", ann), PlayerHand("bob", bob)});
        Events.clear();
    }

    // The active player lays a tile.
    void Lay(Dice dice, Dice target = Dice::None()) {
        Events.clear();
        Model.CompleteMove(Model.GetActivePlayerId(), dice, target);
    }

    std::vector<GameEventId> EventIds() const {
        std::vector<GameEventId> ids;
        for (const auto& event : Events) ids.push_back(event.Id);
        return ids;
    }

    int MoveScore() const { return Events.front().InstigatorAction->Result.MoveScore; }
    std::vector<Dice> Placeable(const std::string& player) const {
        std::vector<Dice> dices;
        for (const auto& dice : Model.GetPlayerDices(player)->Dices)
            if (dice.CanBePlaced) dices.push_back(dice);
        return dices;
    }
};

std::string MessageOf(const std::function<void()>& action) {
    try {
        action();
    } catch (const std::exception& failure) {
        return failure.what();
    }
    return "";
}

// What shows at the ends of a board, seen from how many neighbours each tile has.
int CountOpenEnds(const GameState& game) {
    int count = 0;
    for (const auto& dice : game.BoardDices) {
        const size_t neighbours = dice.ConnectedDices.size();
        if (dice.IsDouble()) {
            if (neighbours < 2) count += 2 * dice.SideA;
        } else if (neighbours == 0) {
            count += dice.SideA + dice.SideB;
        } else if (neighbours == 1) {
            const bool isCoveredOnA = dice.ConnectedDices[0].HasSide(dice.SideA);
            count += isCoveredOnA ? dice.SideB : dice.SideA;
        }
    }
    return count;
}

size_t CountDistinctDices(const GameState& game) {
    std::bitset<64> dices;
    const auto add = [&](const Dice& dice) { dices.set(8 * dice.SideA + dice.SideB); };
    for (const auto& hand : game.PlayersHands) std::for_each(hand.Dices.begin(), hand.Dices.end(), add);
    for (const auto& dice : game.BoardDices) add(dice);
    for (const auto& dice : game.Boneyard)
        if (!dice.IsNone()) add(dice);
    return dices.count();
}

struct WholeGames : testing::TestWithParam<GameId> {};

TEST_P(WholeGames, FollowTheRulesFromTheFirstTileToTheLast) {
    constexpr int winningScore = 50;
    for (int seed = 0; seed < 2000; ++seed) {
        Random::Instance().Seed(seed);
        RandomGame game;
        game.Start(GetParam(), winningScore);
        GameState now;
        int expectedPoints = -1;  // what the chosen place promised
        game.Model.GetGameEventsObservable().Subscribe(Bind([&](const GameEvent& event) {
            const auto& state = event.DataSnapshot;
            ASSERT_EQ(CountDistinctDices(state), 28u);
            const auto& action = event.InstigatorAction;
            if (!action || action->ActionVariant != PlayerActionId::DropDice) return;
            const int points = GetParam() == GameId::AllFives ? CountOpenEnds(state) : 0;
            ASSERT_EQ(action->Result.MoveScore, points % 5 ? 0 : points);
            for (const auto& dice : now.FindHand(event.InstigatorId)->Dices)
                for (const auto& place : dice.Connections)
                    if (dice == action->ActionDice && place.Target == action->TargetDice) expectedPoints = place.Score;
            const bool isOpening = action->TargetDice->IsNone();
            if (!isOpening) ASSERT_EQ(expectedPoints, GetParam() == GameId::AllFives ? points : -1);
        }));

        do {
            now = game.Model.TakeDataSnapshot();
            if (now.RoundRunningState != TriggerState::Active) continue;
            int movers = 0;
            for (const auto& hand : now.PlayersHands) {
                const auto canBePlaced = [](const PlayerDice& dice) { return dice.CanBePlaced; };
                const bool canLay = std::any_of(hand.Dices.begin(), hand.Dices.end(), canBePlaced);
                movers += canLay || now.IsPlayerMustPickBoneyardDice(hand.OwnerId);
            }
            ASSERT_EQ(movers, 1);
        } while (game.PlayOn());

        const auto& last = now.RoundResults.back();
        EXPECT_GE(now.GetPlayerTotalScore(last.WinnerId), winningScore);
        for (const auto& id : now.PlayersIds) EXPECT_EQ(last.GetPlayerScore(id), now.GetPlayerTotalScore(id));
        if (HasFailure()) FAIL() << "seed " << seed;
    }
}

INSTANTIATE_TEST_SUITE_P(Variants, WholeGames, testing::Values(GameId::AllFives, GameId::Draw, GameId::Block),
                         [](const auto& info) { return boost::describe::enum_to_string(info.param, "?"); });

TEST(DominoesGameModel, TheFirstDoubleOfAllFivesIsTheSpinner) {
    Table table;
    table.Start(GameId::AllFives, {{5, 5}, {2, 5}, {1, 1}}, {{3, 5}, {0, 5}, {3, 3}, {0, 0}});
    table.Lay({5, 5});
    EXPECT_EQ(table.MoveScore(), 10);
    table.Lay({3, 5}, {5, 5});
    EXPECT_EQ(table.MoveScore(), 0) << "13";
    table.Lay({2, 5}, {5, 5});
    EXPECT_EQ(table.MoveScore(), 5) << "a spinner covered on both sides counts no more";
    table.Lay({0, 5}, {5, 5});
    EXPECT_EQ(table.MoveScore(), 5) << "but takes two further tiles";
    EXPECT_EQ(table.Model.GetBoardDice(5, 5)->ConnectionsCount(), 3);
}

TEST(DominoesGameModel, OnlyAllFivesOpensWithTheHighestDouble) {
    const std::vector<Dice> ann = {{2, 3}, {1, 1}, {4, 4}}, bob = {{0, 5}, {3, 3}};
    Table fives, draw;
    fives.Start(GameId::AllFives, ann, bob);
    EXPECT_THAT(fives.Placeable("ann"), ElementsAre(Dice{4, 4}));
    EXPECT_THAT(fives.Placeable("bob"), IsEmpty());
    draw.Start(GameId::Draw, ann, bob);
    EXPECT_EQ(draw.Placeable("ann"), ann);
    draw.Lay({4, 4});
    EXPECT_FALSE(draw.Model.HasSpinner());
}

TEST(DominoesGameModel, RefusesMovesThatDontFit) {
    Table table;
    table.Start(GameId::Draw, {{3, 5}, {5, 6}, {2, 4}, {6, 6}}, {{1, 5}, {0, 3}, {4, 4}, {0, 1}}, {{0, 0}});
    table.Lay({3, 5});
    table.Lay({1, 5}, {3, 5});

    const Dice none = Dice::None();
    struct {
        std::string Player;
        std::optional<Dice> Dice, Target;
        ErrorVariant Error;
    } const moves[] = {
        {"bob", Dice{0, 1}, Dice{1, 5}, ErrorVariant::PlayerIsNotActive},
        {"ann", std::nullopt, none, ErrorVariant::DiceIsNull},
        {"ann", Dice{2, 4}, Dice{3, 5}, ErrorVariant::DicesHasNoCommonSide},
        {"ann", Dice{0, 1}, Dice{1, 5}, ErrorVariant::PlayerHasNoRequiredDice},
        {"ann", Dice{5, 6}, Dice{5, 5}, ErrorVariant::BoardHasNotRequiredDice},
        {"ann", Dice{5, 6}, Dice{3, 5}, ErrorVariant::DiceHasNoEmptySlots},
        {"ann", Dice{6, 6}, none, ErrorVariant::BoardHasNoValidSlot},
    };
    for (const auto& [player, dice, target, error] : moves) {
        EXPECT_EQ(table.Model.FindCompleteMoveError(player, dice, target), error);
        EXPECT_THROW(table.Model.CompleteMove(player, dice, target), DesyncException);
    }
    EXPECT_EQ(table.Model.GetBoardDices().size(), 2u);
}

TEST(DominoesGameModel, DrawsOnlyWhatLiesInTheBoneyardAndOnlyWhenItMust) {
    Table table;
    table.Start(GameId::Draw, {{3, 5}, {5, 6}, {2, 2}}, {{0, 0}, {1, 2}}, {{1, 1}, {3, 4}});
    EXPECT_EQ(table.Model.FindPickBoneyardDiceError("ann", Dice{1, 1}), ErrorVariant::PlayerHasValidDice);
    table.Lay({3, 5});
    EXPECT_EQ(table.Model.FindPickBoneyardDiceError("bob", Dice{5, 6}), ErrorVariant::BoneyardHasNoRequiredDice);

    table.Events.clear();
    table.Model.PickBoneyardDice("bob", Dice{1, 1});
    EXPECT_THAT(table.EventIds(), ElementsAre(GameEventId::PlayerAction)) << "he may draw again";
    EXPECT_EQ(table.Model.GetActivePlayerId(), "bob");
    EXPECT_EQ(table.Model.GetSequentialBoneyardDice(), (Dice{3, 4}));
    table.Model.PickBoneyardDice("bob", Dice::None());
    EXPECT_THAT(table.Placeable("bob"), ElementsAre(Dice{3, 4}));
    EXPECT_FALSE(table.Model.GetRandomBoneyardDice());

    Table block;
    block.Start(GameId::Block, {{3, 5}, {5, 6}, {2, 2}}, {{0, 0}, {1, 2}}, {{1, 1}});
    EXPECT_EQ(block.Model.FindPickBoneyardDiceError("ann", Dice{1, 1}), ErrorVariant::BoneyardIsNotAvailable);
}

TEST(DominoesGameModel, PassesForWhoCanNeitherLayNorDraw) {
    Table table;
    table.Start(GameId::Draw, {{5, 5}, {5, 6}, {2, 2}}, {{0, 0}, {1, 2}});
    table.Lay({5, 5});
    ASSERT_THAT(table.EventIds(), ElementsAre(GameEventId::PlayerAction, GameEventId::PlayerAction));
    EXPECT_EQ(table.Events[0].DataSnapshot.ActivePlayerId, "bob") << "each event shows the game right after its step";
    EXPECT_EQ(table.Events[1].InstigatorId, "bob");
    EXPECT_EQ(table.Events[1].InstigatorAction->ActionVariant, PlayerActionId::Pass);
    EXPECT_EQ(table.Model.GetActivePlayerId(), "ann");
    EXPECT_EQ(table.Model.TakeDataSnapshot().RoundActions.size(), 2u);
}

TEST(DominoesGameModel, ADrawThatBlocksTheBoardEndsTheRoundForBoth) {
    Table table;
    table.Start(GameId::Draw, {{5, 5}, {1, 1}}, {{0, 0}, {1, 2}}, {{3, 4}});
    table.Lay({5, 5});
    table.Model.PickBoneyardDice("bob", Dice::None());
    EXPECT_EQ(table.Model.TakeDataSnapshot().RoundResults.back().Reason, EndRoundReasonVariant::Block);
    for (const auto& hand : table.Model.TakeDataSnapshot().PlayersHands) EXPECT_FALSE(hand.IsActiveHand);
}

TEST(DominoesGameModel, TheLastTileWinsTheRoundAndMaybeTheGame) {
    Table table;
    table.Start(GameId::AllFives, {{6, 6}}, {{2, 6}, {1, 1}}, {}, 10);
    table.Lay({6, 6});
    ASSERT_THAT(table.EventIds(), ElementsAre(GameEventId::PlayerAction, GameEventId::GameOver));
    const auto now = table.Model.TakeDataSnapshot();
    EXPECT_EQ(now.RoundResults.back().Reason, EndRoundReasonVariant::Domino);
    EXPECT_EQ(now.GetPlayerTotalScore("ann"), 10);
    EXPECT_EQ(now.ActivePlayerId, "");
    EXPECT_EQ(MessageOf([&] { table.Model.StartRound({}, {}); }), "GameNotStartedYet");
}

TEST(DominoesGameModel, PointsForAMoveCanEndAllFivesAtOnce) {
    Table table;
    table.Start(GameId::AllFives, {{5, 5}, {1, 2}}, {{0, 5}, {3, 4}}, {}, 10);
    table.Lay({5, 5});
    EXPECT_THAT(table.EventIds(), ElementsAre(GameEventId::PlayerAction, GameEventId::GameOver));
    const auto result = table.Model.TakeDataSnapshot().RoundResults.back();
    EXPECT_EQ(result.Reason, EndRoundReasonVariant::WinScoreReached);
    EXPECT_EQ(result.GetPlayerScore("ann"), 20) << "10, and 12 pips of Bob's";
}

TEST(DominoesGameModel, TheLighterHandWinsABlockedRound) {
    struct {
        std::vector<Dice> Ann, Bob;
        std::string Winner;
        int Points;
    } const cases[] = {
        {{{1, 2}, {0, 3}}, {{0, 6}}, "ann", 6},
        {{{0, 6}}, {{1, 2}, {0, 3}}, "bob", 6},
        {{{3, 3}}, {{1, 5}}, "ann", 6},
        {{{3, 3}}, {{0, 1}}, "bob", 6},
    };
    for (auto [ann, bob, winner, points] : cases) {
        ann.push_back({4, 4});
        Table table;
        table.Start(GameId::Draw, ann, bob);
        table.Lay({4, 4});
        const auto result = table.Model.TakeDataSnapshot().RoundResults.back();
        EXPECT_EQ(result.Reason, EndRoundReasonVariant::Block);
        EXPECT_EQ(result.WinnerId, winner);
        EXPECT_EQ(result.WinnerScore, points);
    }
}

TEST(DominoesGameModel, WhoOpensTheNextRoundDependsOnTheVariantAndTheLastOne) {
    const auto openerAfter = [](GameId variant, std::vector<Dice> ann, std::vector<Dice> bob) {
        Table table;
        table.Start(variant, ann, bob);
        table.Lay({6, 6});
        EXPECT_FALSE(table.Model.IsRoundStarted());
        table.StartRound({{5, 5}, {0, 1}}, {{6, 6}, {0, 2}});
        EXPECT_TRUE(table.Model.TakeDataSnapshot().IsRoundJustStarted());
        return table.Model.GetActivePlayerId();
    };
    EXPECT_EQ(openerAfter(GameId::AllFives, {{6, 6}}, {{1, 1}}), "ann") << "she won";
    EXPECT_EQ(openerAfter(GameId::AllFives, {{6, 6}, {0, 0}}, {{1, 1}}), "bob") << "blocked: the highest tile opens";
    EXPECT_EQ(openerAfter(GameId::Draw, {{6, 6}}, {{1, 1}}), "bob") << "players take turns";
}

TEST(DominoesGameModel, DealsDoublesAsTheRulesWant) {
    Table table;
    table.Start(GameId::AllFives, {{6, 6}}, {{1, 1}});
    const auto doublesOf = [](const PlayerHand& hand) {
        return std::count_if(hand.Dices.begin(), hand.Dices.end(), [](const Dice& dice) { return dice.IsDouble(); });
    };
    for (const int maxDoubles : {3, 0}) {
        DominoesGameModel::SetMaxDoubles(maxDoubles);
        for (int i = 0; i < 200; ++i) {
            const auto first = table.Model.BuildInitialGameData({"ann", "bob"});
            EXPECT_EQ(first.Boneyard.size(), 14u);
            for (const auto& hand : first.PlayersDices) {
                EXPECT_EQ(hand.Dices.size(), 7u);
                EXPECT_GE(doublesOf(hand), 1);
                EXPECT_LE(doublesOf(hand), std::max(maxDoubles, 1));
            }
        }
    }
    table.Lay({6, 6});
    const auto next = table.Model.BuildInitialRoundData();
    EXPECT_EQ(doublesOf(next.PlayersDices[0]), 1) << "Ann has won and opens";
    EXPECT_EQ(doublesOf(next.PlayersDices[1]), 0);
    EXPECT_EQ(doublesOf(table.Model.BuildInitialGameData({"ann", "bob"}).PlayersDices[1]), 1) << "a new game";
    EXPECT_THROW(table.Model.BuildInitialGameData({"a", "b", "c", "d", "e"}), std::invalid_argument);
}

TEST(DominoesGameModel, AnImpossibleDealChangesNothing) {
    Table table;
    table.Start(GameId::Draw, {{6, 6}}, {{1, 1}});
    table.Lay({6, 6});
    const std::pair<std::vector<Dice>, std::vector<PlayerHand>> deals[] = {
        {{}, {PlayerHand("ann", {{1, 2}})}},
        {{}, {PlayerHand("ann", {{1, 2}}), PlayerHand("bob")}},
        {{}, {PlayerHand("ann", {{1, 2}}), PlayerHand("bob", {{1, 2}})}},
        {{{1, 2}}, {PlayerHand("ann", {{1, 2}}), PlayerHand("bob", {{1, 1}})}},
        {{{0, 7}}, {PlayerHand("ann", {{1, 2}}), PlayerHand("bob", {{1, 1}})}},
    };
    const size_t published = table.States.size();
    for (const auto& [boneyard, hands] : deals) EXPECT_THROW(table.Model.StartRound(boneyard, hands), std::exception);
    EXPECT_EQ(table.States.size(), published);
    EXPECT_EQ(table.Model.TakeDataSnapshot().BoardDices.size(), 1u);
    table.StartRound({{5, 5}}, {{4, 4}});

    table.Model.CreateGame(GameId::Draw, 0, 100);
    const std::vector<PlayerHand> hands{PlayerHand("ann", {{1, 2}}), PlayerHand("bob", {{1, 1}})};
    EXPECT_THROW(table.Model.StartGame({"ann", "ann"}, {}, hands), std::exception) << "a player in both seats";
}

TEST(DominoesGameModel, StartsOnlyWhatCanStart) {
    DominoesGameModel model;
    const std::vector<std::string> players = {"ann", "bob"};
    const std::vector<PlayerHand> hands = {PlayerHand("ann", {{6, 6}, {1, 6}}), PlayerHand("bob", {{1, 1}})};
    EXPECT_EQ(MessageOf([&] { model.StartGame(players, {}, hands); }), "PlayerNotRegistered");
    EXPECT_EQ(MessageOf([&] { model.CreateGame(GameId::None, 0, 100); }), "GameAlreadyStarted");
    model.CreateGame(GameId::Draw, 0, 100);
    EXPECT_EQ(MessageOf([&] { model.StartGame({"ann"}, {}, hands); }), "NotAllPlayersConnected");
    EXPECT_EQ(MessageOf([&] { model.StartRound({}, hands); }), "GameNotStartedYet");
    model.StartGame(players, {}, hands);
    EXPECT_EQ(MessageOf([&] { model.StartGame(players, {}, hands); }), "GameAlreadyStarted");
    EXPECT_EQ(MessageOf([&] { model.StartRound({}, hands); }), "RoundAlreadyStarted");

    model.CreateGame(GameId::Block, 0, 100);
    EXPECT_FALSE(model.IsGameStarted());
    EXPECT_EQ(model.GetPlayersIds(), players);
    model.Flush();
    EXPECT_EQ(MessageOf([&] { model.StartGame(players, {}, hands); }), "PlayerNotRegistered");

    using Variant = DominoesGameModel::CommandExecutionVariant;
    model.SetMaster(false);
    EXPECT_EQ(model.FindCreateGameError(GameId::Draw, Variant::Processing), ErrorVariant::NotMasterServer);
    EXPECT_EQ(model.FindCreateGameError(GameId::Draw, Variant::Execution), ErrorVariant::None);
}

TEST(DominoesGameModel, ANewGameAfterAFinishedOneBeginsWithRoundOne) {
    Table table;
    table.Start(GameId::Draw, {{6, 6}}, {{1, 1}}, {}, 1);
    table.Lay({6, 6});
    ASSERT_TRUE(table.Model.IsGameOver());
    const auto deal = table.Model.BuildInitialGameData({"ann", "bob"});
    table.Model.StartGame({"ann", "bob"}, deal.Boneyard, deal.PlayersDices);
    const auto now = table.Model.TakeDataSnapshot();
    EXPECT_EQ(now.Round, 1);
    EXPECT_TRUE(now.RoundResults.empty());
    EXPECT_EQ(now.GetPlayerScore("ann"), 0);
}

TEST(DominoesGameModel, PublishesTheStateFirstAndThenTheEvents) {
    DominoesGameModel model;
    std::vector<std::string> heard;
    model.GetGameStateObservalbe().Subscribe(Bind([&](const GameState& now) {
        heard.push_back(now.IsEmpty() ? "empty" : "state");
        if (!now.IsEmpty()) throw std::runtime_error("a broken receiver");
    }));
    model.GetGameEventsObservable().Subscribe(Bind([&] { heard.push_back("event"); }));
    const LogCapture log;
    model.CreateGame(GameId::Draw, 0, 100);
    EXPECT_TRUE(log.Contains("a broken receiver"));
    EXPECT_THAT(heard, ElementsAre("empty", "state", "event"));
    EXPECT_EQ(model.ActiveGame(), GameId::Draw);
}

TEST(DominoesGameModel, DescribesItselfForTheLog) {
    Table table;
    table.Start(GameId::Draw, {{6, 6}}, {{1, 1}});
    EXPECT_EQ(table.Model.GetLog().ToString(),
              "DominoesGameModel log details:\ngameState: Active\nroundState: Active\ngameVariant: Draw\n"
              "maxScore: 100\nmaxRounds: 0\nround: 1\ngameStartTime: 0\nactivePlayerId: ann\nfirstMovePlayerId: ann");
}

}  // namespace
}  // namespace Tavrinomek::Common
