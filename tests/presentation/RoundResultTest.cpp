#include <gtest/gtest.h>

#include "core/text/Localization.h"
#include "core/text/StringIds.h"
#include "presentation/mappers/RoundResultMappers.h"

namespace Tavrinomek::Common {
namespace {

TEST(RoundResult, TellsWhatEachRoundBroughtToBoth) {
    DominoesPlayer ann, bob;
    ann.Id = "ann";
    bob.Id = "bob";
    const auto scores = [](int annsScore, int bobsScore) {
        return std::vector<PlayerScore>{{"ann", annsScore}, {"bob", bobsScore}};
    };
    GameState game;
    game.MaxScore = 100;
    game.RoundResults = {{.Round = 1,
                          .WinnerId = "bob",
                          .WinnerScore = 15,
                          .PlayersRoundScore = scores(5, 10),
                          .PlayerTotalScore = scores(0, 0),
                          .PlayerDicesScore = scores(13, 0)},
                         {.Round = 2,
                          .WinnerId = "ann",
                          .WinnerScore = 20,
                          .PlayersRoundScore = scores(0, 5),
                          .PlayerTotalScore = scores(5, 25),
                          .PlayerDicesScore = scores(2, 21)}};

    std::string shown;
    for (const auto& round : RoundResultViewModelMapper::Map(game, ann, bob)) {
        EXPECT_EQ(round.WaitTimerDuration.TotalSeconds(), 10);
        EXPECT_NE(round.WinCondition.find("100"), std::string::npos) << round.WinCondition;
        for (const auto& player : {round.MainPlayer, round.OpponentPlayer})
            shown +=
                fmt::format("{}: {} {} {}; ", player.Player.Id, player.HandScore, player.RoundScore, player.TotalScore);
    }
    EXPECT_EQ(shown, "ann: 13 5 5; bob: 0 25 25; ann: 2 20 25; bob: 21 5 30; ");
    EXPECT_EQ(RoundResultViewModelMapper::MapLast(game, ann, bob).Title,
              ToText(StringId::Round) + " 2 - " + ToText(StringId::YouWin));
    EXPECT_EQ(RoundResultViewModelMapper::MapLast(game, bob, ann).Title,
              ToText(StringId::Round) + " 2 - " + ToText(StringId::YouLose));
    bob.Id = "carol";  // who has his seat now
    EXPECT_EQ(RoundResultViewModelMapper::MapLast(game, ann, bob).OpponentPlayer.TotalScore, 30);
}

}  // namespace
}  // namespace Tavrinomek::Common
