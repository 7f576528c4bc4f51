/*
 * Plays seeded random games and sends their snapshots through the mapper and JSON and back, then
 * checks that play continues the same. Damaged and unsuitable texts must be refused, either while
 * they are read, by the model, or by the storage that keeps one save for each variant in
 * Preferences. One test pins the exact JSON text, another the game clock across a break. The tests
 * share the global Random, Clock and Preferences, so each seeds the generator before a random game
 * it relies on.
 */
#include "game/saves/GamesSavesStorage.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/Clock.h"
#include "base/Json.h"
#include "base/Log.h"
#include "game/DominoesVariants.h"
#include "game/saves/SerializableGameStateMapper.h"
#include "platform/device/Preferences.h"
#include "tests/game/rules/RandomGame.h"

namespace Tavrinomek::Common {
namespace {

constexpr int WinningScore = 100;
// Lets a test put a text where GamesSavesStorage looks for the Draw save, without going through
// SaveGame.
constexpr const char* DrawKey = "tk-c-d-g-gss-draw";

// The text also serves to compare whole states: two games count as equal when they are written
// alike.
std::string ToText(const GameState& game) { return ToJson(SerializableGameStateMapper::Map(game)); }

// A text that cannot be read ends in an exception, which the test of damaged games catches.
GameState FromText(const std::string& text) {
    return SerializableGameStateMapper::Map(FromJson<SerializableGameState>(text));
}

// A game in its second round, with tiles in every place.
std::string SomeGame(GameId variant) {
    // The fixed seed gives the same picks for a variant on each call, so separate calls can stand
    // for one game.
    Random::Instance().Seed(4);
    RandomGame game;
    // The high score keeps the game from ending in its first round. A finished game no longer
    // changes, and the loop below would then never end.
    game.Start(variant, 1000);
    while (game.Model.TakeDataSnapshot().Round < 2 || game.Model.GetBoardDices().size() < 4) game.PlayOn();
    return ToText(game.Model.TakeDataSnapshot());
}

TEST(GamesSaves, AGameGoesOnAfterAnyMoveAsIfItHadNeverBeenLeft) {
    for (const auto& variant : DominoesVariants()) {
        for (int seed = 0; seed < 5; ++seed) {
            Random::Instance().Seed(seed);
            RandomGame unsaved;
            unsaved.Start(variant.Game, WinningScore);
            for (int step = 0; !unsaved.Model.IsGameOver(); ++step) {
                RandomGame restored;
                // A new model is filled at every step, so each position of the game is tried as a
                // saved one, while the unsaved game runs on untouched by the mapper.
                restored.Model.SetGameState(FromText(ToText(unsaved.Model.TakeDataSnapshot())));
                for (auto* game : {&restored, &unsaved}) {
                    // Both games get the same seed right before their step. Without it the second
                    // would go on from the numbers the first had used up, and the two would part.
                    Random::Instance().Seed(step);
                    game->PlayOn();
                }
                ASSERT_EQ(ToText(restored.Model.TakeDataSnapshot()), ToText(unsaved.Model.TakeDataSnapshot()))
                    << "seed " << seed << ", step " << step;
            }
        }
    }
}

// Whatever a broken file leads to: it is refused, or it is a game that can be played on.
TEST(GamesSaves, ADamagedGameIsNeverHalfRestored) {
    LogCapture log;
    // Besides plain numbers there are the limits of a 32-bit int, a number far beyond them, and
    // two values that are no numbers at all.
    const std::string numbers[] = {"-1",         "0",           "3",     "6",    "7",   "99",
                                   "2147483647", "-2147483648", "1e300", "null", "true"};
    const std::string games[] = {SomeGame(GameId::AllFives), SomeGame(GameId::Draw), SomeGame(GameId::Block)};
    int played = 0;
    for (int seed = 0; seed < 2000; ++seed) {
        auto text = games[seed % 3];
        Random::Instance().Seed(seed);
        const auto random = [](size_t count) { return Random::Instance().Range(0, int(count)); };
        // Stopping 40 characters before the end leaves something to find. The search may land
        // inside a number, so that 250 becomes 299 when its 50 is replaced by 99, or on a t or f
        // within a key, which then loses its tail together with the value.
        const size_t place = text.find_first_of("0123456789tf", random(text.size() - 40));
        const size_t end = text.find_first_of(",]}", place);
        // One text in ten is cut off at the place; the others have the rest of that value
        // replaced.
        if (seed % 10 == 0)
            text.resize(place);
        else
            text.replace(place, end - place, numbers[random(std::size(numbers))]);

        RandomGame game;
        game.Start(GameId::Draw, WinningScore);
        // A model that refuses a state keeps its own, so this text tells a refusal from an
        // accepted game.
        const auto dealt = ToText(game.Model.TakeDataSnapshot());
        std::optional<GameState> state;
        try {
            state = FromText(text);
        } catch (const std::exception&) {
            // Refused while reading, so the model never sees it.
            continue;
        }
        game.Model.SetGameState(*state);
        const bool isRefused = ToText(game.Model.TakeDataSnapshot()) == dealt;
        if (isRefused) continue;
        ++played;
        // Nothing is expected of the moves themselves: an exception or a crash on the way is what
        // fails the test. The limit of 100 keeps a damaged game from running on for ever.
        for (int step = 0; step < 100 && game.PlayOn(); ++step);
    }
    // Guards the test itself: if nearly all texts were refused, the play above would prove little.
    EXPECT_GT(played, 100) << "harmless edits";
    EXPECT_GT(log.Count(LogLevel::Warning), 100);
}

TEST(GamesSaves, WhatCannotBePlayedOnReadsAsNone) {
    LogCapture log;
    auto& preferences = Preferences::Instance();
    const auto draw = SomeGame(GameId::Draw);
    RandomGame game;
    game.Start(GameId::Draw, WinningScore);
    while (game.PlayOn());
    const auto finished = ToText(game.Model.TakeDataSnapshot());
    // In turn: no JSON, the wrong kind of value, an object without fields, a text cut in half, a
    // sound game of another variant, and a game that is already over.
    const std::string bad[] = {"x", "[]", "{}", draw.substr(0, draw.size() / 2), SomeGame(GameId::Block), finished};
    for (const auto& text : bad) {
        preferences.SetText(DrawKey, text);
        EXPECT_FALSE(GamesSavesStorage::GetGameSave(GameId::Draw)) << text;
    }
    // The whole text under the same key is accepted, so the refusals above come from the contents
    // and not from the key.
    preferences.SetText(DrawKey, draw);
    EXPECT_TRUE(GamesSavesStorage::GetGameSave(GameId::Draw));
}

TEST(GamesSaves, KeepOneGameOfEachVariant) {
    const auto save = FromJson<SerializableGameState>(SomeGame(GameId::Draw));
    GamesSavesStorage::SaveGame(GameId::Draw, save);
    GamesSavesStorage::SaveGame(GameId::AllFives, FromJson<SerializableGameState>(SomeGame(GameId::AllFives)));
    GamesSavesStorage::DeleteGameSave(GameId::AllFives);
    // No Block game was saved here, so this deletes nothing and must not disturb the Draw save.
    GamesSavesStorage::DeleteGameSave(GameId::Block);
    EXPECT_FALSE(GamesSavesStorage::GetGameSave(GameId::AllFives));
    EXPECT_EQ(ToJson(*GamesSavesStorage::GetGameSave(GameId::Draw)), ToJson(save));
    // For None the storage throws, where a variant without a save just gives an empty result.
    EXPECT_THROW(GamesSavesStorage::GetGameSave(GameId::None), std::exception);
}

// Players have such files on their devices.
TEST(GamesSaves, KeepTheirForm) {
    GameState game;
    game.PlayersIds = {"ann", "bob"};
    game.Boneyard = {{0, 1}, Dice::None()};
    PlayerHand hand("ann", {{2, 5}});
    hand.IsActiveHand = true;
    hand.Dices[0].CanBePlaced = true;
    hand.Dices[0].Connections = {{{5, 5}, 15}};
    game.PlayersHands = {hand};
    game.PlayersTotalScore = {{"ann", 40}};
    game.PlayersRoundScore = {{"ann", 10}};
    game.BoardDices = {{{5, 5}, {{3, 5}}, true}};
    game.RoundActions = {PlayerAction::DropDiceAction("bob", {5, 5}, Dice::None(), {10, true, true}),
                         PlayerAction::PassAction("ann", {0, false, true})};
    game.RoundResults = {{.Round = 1,
                          .RoundEndTime = 42.5f,
                          .Reason = EndRoundReasonVariant::WinScoreReached,
                          .WinnerId = "ann",
                          .WinnerScore = 15,
                          .FirstMovePlayerId = "bob",
                          .PlayersRoundScore = {{"ann", 5}},
                          .PlayerTotalScore = {{"ann", 20}},
                          .PlayerDicesScore = {{"ann", 7}}}};
    game.FirstMovePlayerId = "bob";
    game.ActivePlayerId = "ann";
    game.RoundRunningState = TriggerState::Active;
    game.GameRunningState = TriggerState::Active;
    game.Game = GameId::AllFives;
    game.MaxScore = 250;
    game.Round = 2;
    game.GameStartTime = 1.5f;
    game.GameStartTimeUnix = 1700000000;
    // The names, the order of the fields and the numbers of the enums are all part of the form.
    // Renumbering GameId, for example, would turn the 3 of AllFives into another variant in files
    // already written. Fields not set above, such as _maxRound, are written as 0.
    EXPECT_EQ(
        ToText(game),
        R"({"_playersIds":["ann","bob"],"_boneyard":[{"_sideA":0,"_sideB":1},{"_sideA":-1,"_sideB":-1}],)"
        R"("_playersHands":[{"_ownerId":"ann","_dices":[{"_sideA":2,"_sideB":5,"_ownerId":"ann",)"
        R"("_connections":[{"_target":{"_sideA":5,"_sideB":5},"_score":15}],"_canBePlaced":true}],)"
        R"("_firstMove":false,"_activeHand":true}],"_playersTotalScore":[{"_ownerId":"ann","_score":40}],)"
        R"("_playersRoundScore":[{"_ownerId":"ann","_score":10}],"_boardDices":[{"_sideA":5,"_sideB":5,)"
        R"("_connectedDices":[{"_sideA":3,"_sideB":5}],"_isSpinner":true}],"_roundActions":[{"_instigatorId":"bob",)"
        R"("_actionVariantId":2,"_actionDice":{"_sideA":5,"_sideB":5},"_targetDice":{"_sideA":-1,"_sideB":-1},)"
        R"("_result":{"_moveScore":10,"_spinnerPlaced":true,"_activePlayerChanged":true}},{"_instigatorId":"ann",)"
        R"("_actionVariantId":3,"_result":{"_moveScore":0,"_spinnerPlaced":false,"_activePlayerChanged":true}}],)"
        R"("_roundResults":[{"_round":1,"_roundEndTime":42.5,"_reasonId":3,"_winnerId":"ann","_winnerScore":15,)"
        R"("_firstMovePlayerId":"bob","_playersRoundScore":[{"_ownerId":"ann","_score":5}],)"
        R"("_playerTotalScore":[{"_ownerId":"ann","_score":20}],"_playerDicesScore":[{"_ownerId":"ann","_score":7}]}],)"
        R"("_firstMovePlayerId":"bob","_activePlayerId":"ann","_roundStateId":1,"_gameStateId":1,"_gameId":3,)"
        R"("_maxScore":250,"_maxRound":0,"_round":2,"_gameStartTime":1.5,"_serializationTime":0,)"
        R"("_gameStartTimeUnix":1700000000})");
}

TEST(GamesSaves, TheGamesClockGoesOnWhereItWasLeft) {
    const auto seconds = [](const GameState& game) { return game.RoundResults.back().RoundEndTime; };
    const auto pass = [](int seconds) {
        // Quarters are exact in binary, so the sums stay whole and can be compared without a
        // tolerance.
        for (int quarter = 0; quarter < 4 * seconds; ++quarter) Clock::Instance().Advance(0.25);
    };
    pass(100);
    Random::Instance().Seed(1);
    RandomGame game;
    game.Start(GameId::Block, 1000);
    pass(50);
    // Nothing was played since the start at 100, and the state carries no trace of the 50 seconds
    // that passed.
    const auto left = game.Model.TakeDataSnapshot();
    pass(1000);

    RandomGame restored;
    restored.Model.SetGameState(left);
    pass(7);
    while (restored.Model.IsRoundStarted()) restored.PlayOn();
    // The clock resumes at 100, and neither the 50 idle seconds nor the 1000 away count. The 7
    // after restoring make 107, and a game begun at 100 has lasted 7.
    EXPECT_EQ(seconds(restored.Model.TakeDataSnapshot()), 107);
    EXPECT_EQ(restored.Model.TakeDataSnapshot().GetGameDuration().TotalSeconds(), 7);
}

}  // namespace
}  // namespace Tavrinomek::Common
