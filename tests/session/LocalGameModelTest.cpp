#include "session/LocalGameModel.h"

#include <gmock/gmock.h>

#include "session/TableMappers.h"

namespace Tavrinomek::Common {
namespace {

PlayerDice Tile(int a, int b, std::initializer_list<DiceConnection> places, bool canBePlaced = true) {
    PlayerDice dice;
    dice.SideA = a;
    dice.SideB = b;
    dice.CanBePlaced = canBePlaced;
    dice.Connections.assign(places.begin(), places.end());
    return dice;
}

BoardDice Laid(int a, int b) {
    BoardDice dice;
    dice.SideA = a;
    dice.SideB = b;
    return dice;
}

class LocalGameModelTest : public testing::Test {
protected:
    LocalGameModelTest() {
        _table.SetGame(GameId::AllFives);
        _table.SetPlayersId("me", "bob");
        _table.SetBoardDices({Laid(1, 5), Laid(5, 5), Laid(2, 5)});
        PlayerHand mine("me"), bobs("bob", {{0, 0}});
        mine.IsActiveHand = true;
        mine.Dices = {_twoPlaces, _onePlace, _noPlace};
        _table.SetPlayersHand({mine, bobs});
        for (const auto option : {SettingsOption::ShowMatchingTiles, SettingsOption::ShowScoringHints})
            _table.SetOption(option, true);
    }

    // How each board tile is marked, with the score that the picked tile would make there.
    std::string Marks() const {
        std::string marks;
        for (const auto& dice : BoardDiceViewModelMapper::Map(_table)) {
            marks += "-x?!"[int(dice.SelectionState)];
            if (dice.IsConnectable) marks += std::to_string(dice.Score);
        }
        return marks;
    }

    // How each tile of the hand is shown: face down, locked, free, picked or played.
    std::string Hand(const std::string& player) const {
        std::string hand;
        for (const auto& dice : PlayerHandViewModelMapper::Map(_table, player).PlayerDices)
            hand += !dice.IsVisible ? '#' : dice.IsLocked ? 'x' : "o?!"[int(dice.SelectionState)];
        return hand;
    }

    const PlayerDice _twoPlaces = Tile(1, 2, {{{1, 5}, 7}, {{2, 5}, 5}});
    const PlayerDice _onePlace = Tile(1, 1, {{{1, 5}, 10}});
    const PlayerDice _noPlace = Tile(3, 4, {}, false);
    LocalGameModel _table;
};

TEST_F(LocalGameModelTest, ShowsWhereThePickedTileMayGo) {
    EXPECT_EQ(Marks(), "---");
    EXPECT_EQ(Hand("me"), "oox");
    EXPECT_EQ(Hand("bob"), "#");

    _table.SetPlayerActiveHandDice(_twoPlaces);
    EXPECT_EQ(Marks(), "?7-?5");
    EXPECT_EQ(Hand("me"), "?ox");
    _table.SetPlayerBoardConnectionDice({2, 5});
    EXPECT_EQ(Marks(), "x7-!5");
    EXPECT_EQ(Hand("me"), "!ox");
    _table.SetPlayerActiveHandDice(_twoPlaces);
    EXPECT_EQ(Marks(), "x7-!5") << "picked again, it keeps its place";
    _table.SetPlayerActiveDiceConfirmation(false);
    EXPECT_EQ(Marks(), "x7-?5");
    _table.SetPlayerBoardConnectionDice({5, 5});
    EXPECT_EQ(Marks(), "?7-?5") << "it doesn't fit there";

    _table.SetPlayerActiveHandDice(_onePlace);
    EXPECT_EQ(Marks(), "!10--") << "the only place needs no choice";
    const auto before = _table.BoardDices();
    _table.SetBoardDices({Laid(1, 5), Laid(5, 5), Laid(2, 5), Laid(1, 1)});
    EXPECT_EQ(Marks(), "----") << "it lies there";
    _table.SetBoardDices(before);
    _table.SetPlayerActiveHandDice(_noPlace);
    EXPECT_EQ(Marks(), "---");
    _table.ClearPlayerHandSelection();
    EXPECT_EQ(Hand("me"), "oox");
}

// The board makes room there before one is picked.
TEST_F(LocalGameModelTest, KnowsWhichEndsTheHandFits) {
    const auto ends = [this] {
        std::vector<Dice> next;
        for (const auto& dice : BoardDiceViewModelMapper::Map(_table)) next.push_back(dice.NextDice);
        return next;
    };
    EXPECT_THAT(ends(), testing::ElementsAre(_twoPlaces, Dice::None(), _twoPlaces));
    _table.SetPlayerActiveHandDice(_onePlace);
    EXPECT_THAT(ends(), testing::ElementsAre(_onePlace, Dice::None(), _twoPlaces));
    _table.ClearPlayersHand();
    _table.ClearPlayerHandSelection();
    EXPECT_THAT(ends(), testing::Each(Dice::None()));
}

TEST_F(LocalGameModelTest, WithoutTheHintAnyTileMayBeTried) {
    _table.SetOption(SettingsOption::ShowMatchingTiles, false);
    EXPECT_EQ(Hand("me"), "ooo");
    PlayerHand opening = _table.PlayersHand().at("me");
    opening.IsFirstMove = true;
    _table.SetPlayerHand("me", opening);
    EXPECT_EQ(Hand("me"), "oox") << "the tile that must open the game is no secret";
    opening.IsActiveHand = false;
    _table.SetPlayerHand("me", opening);
    EXPECT_EQ(Hand("me"), "ooo") << "the round is over";
    PlayerHand bobs = _table.PlayersHand().at("bob");
    bobs.IsActiveHand = true;
    _table.SetPlayersHand({opening, bobs});
    EXPECT_EQ(Hand("me"), "xxx");
}

TEST_F(LocalGameModelTest, ABoneyardThatClosesLetsGoOfThePickedTile) {
    _table.SetBoneyardDices({{0, 1}, Dice::None(), {0, 2}}, true);
    _table.SetPlayerActiveBoneyardDice({0, 2});
    _table.SetPlayerBoneyardDiceConfirmed(true);
    EXPECT_EQ(_table.BoneyardDicesCount(), 2);
    EXPECT_EQ(BoneyardViewModelMapper::Map(_table).BoneyardDices[2].SelectionState, DiceSelectionState::Confirmed);
    int changes = 0;
    _table.OnBoneyardChanged().Subscribe(Bind([&] { ++changes; }));
    _table.SetBoneyardDices({{0, 1}, Dice::None(), {0, 2}}, true);
    EXPECT_EQ(changes, 0);
    _table.SetBoneyardDices({{0, 1}, Dice::None(), {0, 2}}, false);
    EXPECT_EQ(changes, 1);
    EXPECT_EQ(BoneyardViewModelMapper::Map(_table).BoneyardDices[2].SelectionState, DiceSelectionState::None);
}

}  // namespace
}  // namespace Tavrinomek::Common
