/*
 * Lays tiles with PlaceDiceToBoard and compares what the layout functions make of them with places
 * worked out by hand, or with rules that hold for any board. The random tests seed the shared
 * Random first, so that a board number in a failure means the same board on the next run; where a
 * loop counts boards, even numbers play Draw and odd ones AllFives. Tiles and placements are
 * matched by index, so the tests rely on LayOutBoard keeping the order of laying.
 */
#include "ui/table/BoardLayout.h"

#include <gtest/gtest.h>

#include "base/Random.h"
#include "tests/ui/table/RandomBoard.h"

namespace Tavrinomek::Common {

// Gtest finds this by argument-dependent lookup, so it has to stay outside the unnamed namespace
// below. It prints the cell and then the orientation as a number, such as "(4, 0) 2".
std::ostream& operator<<(std::ostream& out, const BoardDicePlacement& placement) {
    return out << '(' << placement.CellPosition.X << ", " << placement.CellPosition.Y << ") "
               << int(placement.Orientation);
}

namespace {

using enum DiceOrientation;

// One move and the place expected for it, which depends on the moves listed before it.
struct Laid {
    Dice What;
    Dice On;  // none for the first tile
    // The middle of the tile, where its halves meet. A tile covers 4 by 2 cells, so two tiles in
    // line are 4 apart, and a tile and the double across its end are 2 + 1 = 3 apart.
    BoardCell Cell;
    DiceOrientation Orientation;
};

// The name becomes part of the test's name, for which gtest wants letters and digits and no
// duplicates within the suite.
struct Board {
    const char* Name;
    GameId Variant;
    std::vector<Laid> Dices;
};

// Without this, gtest would show a failing parameter as raw bytes.
void PrintTo(const Board& board, std::ostream* out) { *out << board.Name; }

class BoardLayoutOf : public testing::TestWithParam<Board> {};

TEST_P(BoardLayoutOf, PutsEachTileInItsPlace) {
    GameState game;
    game.Game = GetParam().Variant;
    // The order of the list counts: a tile's neighbour has to lie on the board before the tile is
    // laid against it.
    for (const auto& laid : GetParam().Dices) PlaceDiceToBoard(game, laid.What, laid.On);

    const auto placements = LayOutBoard(game.BoardDices);

    for (size_t i = 0; i < placements.size(); ++i) {
        const auto& expected = GetParam().Dices[i];
        EXPECT_EQ(placements[i].CellPosition, expected.Cell) << expected.What.ToString() << ' ' << placements[i];
        EXPECT_EQ(placements[i].Orientation, expected.Orientation) << expected.What.ToString();
    }
}

// The cells follow from the size of the tiles. In the first board 0-1 lies at (12, 0) and covers X
// from 10 to 14; 1-4 turns off under its right half, so its middle is at X 13 and at Y 0 - 1 - 2 =
// -3. The double 4-4 lies across the end of that, at -3 - 2 - 1 = -6, and 4-6 runs back from it,
// at X 13 - 2 - 2 = 9. A spinner's other two arms start at its short sides, 2 + 2 = 4 cells from
// its middle.
INSTANTIATE_TEST_SUITE_P(, BoardLayoutOf,
                         testing::Values(Board{"LineThatTurns",
                                               GameId::Draw,
                                               {{{3, 5}, {}, {0, 0}, Horizontal},
                                                {{2, 5}, {3, 5}, {4, 0}, HorizontalReversed},
                                                {{0, 2}, {2, 5}, {8, 0}, HorizontalReversed},
                                                {{0, 1}, {0, 2}, {12, 0}, Horizontal},
                                                {{1, 4}, {0, 1}, {13, -3}, Vertical},
                                                {{4, 4}, {1, 4}, {13, -6}, Horizontal},
                                                {{4, 6}, {4, 4}, {9, -6}, HorizontalReversed},
                                                {{3, 6}, {3, 5}, {-1, 3}, VerticalReversed}}},
                                         Board{"SpinnerFirst",
                                               GameId::AllFives,
                                               {{{6, 6}, {}, {0, 0}, Vertical},
                                                {{5, 6}, {6, 6}, {-3, 0}, Horizontal},
                                                {{2, 6}, {6, 6}, {3, 0}, HorizontalReversed},
                                                {{3, 6}, {6, 6}, {0, -4}, VerticalReversed},
                                                {{1, 6}, {6, 6}, {0, 4}, Vertical},
                                                {{5, 5}, {5, 6}, {-6, 0}, Vertical},
                                                {{3, 4}, {3, 6}, {-3, -5}, HorizontalReversed}}},
                                         Board{"SpinnerSecond",
                                               GameId::AllFives,
                                               {{{2, 3}, {}, {0, 0}, Horizontal},
                                                {{3, 3}, {2, 3}, {3, 0}, Vertical},
                                                {{3, 5}, {3, 3}, {6, 0}, Horizontal},
                                                {{0, 3}, {3, 3}, {3, -4}, VerticalReversed},
                                                {{1, 3}, {3, 3}, {3, 4}, Vertical},
                                                {{1, 2}, {2, 3}, {-4, 0}, Horizontal}}}),
                         [](const auto& info) { return std::string(info.param.Name); });

TEST(BoardLayout, OfAnyBoardHasNoOverlaps) {
    Random::Instance().Seed(7);
    for (int i = 0; i < 1000; ++i) {
        const auto dices = RandomBoard(i % 2 ? GameId::AllFives : GameId::Draw);
        const auto placements = LayOutBoard(dices);
        // An ASSERT, so that the first bad board ends the test instead of flooding the output.
        ASSERT_FALSE(IsBoardHasDicesOverlaps(placements)) << "board " << i;
    }
}

// A tile whose pips don't meet those of the tile that it was laid against would look like a wrong move.
TEST(BoardLayout, JoinsEqualSides) {
    // Gives the pips on the half of a tile that faces a cell, here the middle of its neighbour.
    // With 3-5 at (0, 0), Horizontal, and 2-5 at (4, 0), HorizontalReversed, the first is seen
    // from its upper X and shows side B, 5; the second is seen from its lower X and, being
    // reversed, shows side B too, 5.
    const auto shownAt = [](const BoardDicePlacement& placement, const Dice& dice, BoardCell cell) {
        // Comparing along the tile's own axis works for turns as well, since a tile that turns off
        // lies one cell beyond the middle, as X 13 does beside 12. For a double across the line
        // either half will do.
        const bool isLowerHalf = placement.IsDicePlacedHorizontally() ? cell.X < placement.CellPosition.X
                                                                      : cell.Y < placement.CellPosition.Y;
        // The vertical pair is the other way round: Vertical has side A at the larger Y.
        const bool isSideALower = placement.Orientation == Horizontal || placement.Orientation == VerticalReversed;
        return isLowerHalf == isSideALower ? dice.SideA : dice.SideB;
    };
    Random::Instance().Seed(8);
    for (int i = 0; i < 300; ++i) {
        const auto dices = RandomBoard(i % 2 ? GameId::AllFives : GameId::Draw);
        const auto placements = LayOutBoard(dices);
        // The first tile has no neighbour to compare with, so the loop starts at the second.
        for (size_t child = 1; child < dices.size(); ++child) {
            const auto parent = std::find(dices.begin(), dices.end(), *dices[child].FirstConnectedDice());
            const auto& at = placements[parent - dices.begin()];
            const auto& placed = placements[child];
            EXPECT_EQ(shownAt(placed, dices[child], at.CellPosition), shownAt(at, *parent, placed.CellPosition))
                << "board " << i << ", " << dices[child].ToString() << " on " << parent->ToString();
        }
    }
}

TEST(BoardLayout, TellsWhereTheNextTileWillLie) {
    Random::Instance().Seed(9);
    int unknown = 0;
    for (int i = 0; i < 100; ++i) {
        const auto board = RandomBoard(i % 2 ? GameId::AllFives : GameId::Draw);
        // The range excludes its upper end and starts at 1, so this is a tile of the board but not
        // the first, which has no neighbour.
        const auto next = board.begin() + Random::Instance().Range(1, int(board.size()));
        const std::vector<BoardDice> before(board.begin(), next);
        // One tile more than before, so the last placement of this board is the place that was to
        // be foretold.
        const std::vector<BoardDice> after(board.begin(), next + 1);
        const auto expected = FindNextPlacement(before, *next, *next->FirstConnectedDice());
        if (expected)
            EXPECT_EQ(*expected, LayOutBoard(after).back()) << "board " << i;
        else
            ++unknown;
    }
    // An empty answer is allowed, but only for 5 boards of 100. Without this limit a function that
    // gives no answer at all would pass.
    EXPECT_LE(unknown, 5);
}

// What the board shows where it can't tell yet where the next tile will lie.
TEST(BoardLayout, KnowsTheOpenEndOfATile) {
    Random::Instance().Seed(10);
    for (int i = 0; i < 200; ++i) {
        GameState game;
        game.Game = i % 2 ? GameId::AllFives : GameId::Draw;
        const auto whole = RandomBoard(game.Game);
        // From 2 on, so that at least two tiles are joined and the neighbour has a side that is
        // taken.
        const auto next = whole.begin() + Random::Instance().Range(2, int(whole.size()));
        // The moves are made again rather than copied, so that ConnectedDices names only tiles
        // that are on this shorter board; the lookups below index placements by them.
        for (auto dice = whole.begin(); dice != next; ++dice)
            PlaceDiceToBoard(game, *dice, dice->FirstConnectedDice().value_or(Dice()));

        const auto& board = game.BoardDices;
        const Dice neighbour = *next->FirstConnectedDice();
        const auto place = FindNextPlacement(board, *next, neighbour);
        if (!place) continue;
        const auto placements = LayOutBoard(board);
        const int at = int(std::find(board.begin(), board.end(), neighbour) - board.begin());
        const BoardCell end = FindOpenEnd(board, placements, at, *next);
        // The end serves as a direction, and the sign of the dot product tells whether a tile lies
        // that way. With an end of (1, 0), a tile 4 cells to the right gives 4 and one that turns
        // off at (1, -3) gives 1, while one to the left gives -4 and one straight above gives 0.
        const auto liesThere = [&](const BoardDicePlacement& other) {
            const BoardCell way = other.CellPosition - placements[at].CellPosition;
            return way.X * end.X + way.Y * end.Y > 0;
        };
        // For a double only the second check applies: the end must be free of joined tiles, but
        // the next tile may go to another side.
        if (!neighbour.IsDouble()) EXPECT_TRUE(liesThere(*place)) << "board " << i << ", " << next->ToString();
        for (const Dice& joined : board[at].ConnectedDices)
            EXPECT_FALSE(liesThere(placements[std::find(board.begin(), board.end(), joined) - board.begin()]))
                << "board " << i << ", " << next->ToString();
    }
}

TEST(BoardLayout, FindsAPlaceBesideTheLastTile) {
    constexpr BoardCell size{4, 4};
    for (int seed = 0; seed < 20; ++seed) {
        Random::Instance().Seed(seed);
        const std::vector<BoardDice> all = RandomBoard(GameId::AllFives);
        // The same board is tried at each length from one tile on, so the last tile is a different
        // one each time.
        for (size_t count = 1; count <= all.size(); ++count) {
            const auto placements = LayOutBoard({all.begin(), all.begin() + count});
            const BoardCell middle = FindFreePlace(placements, size, {-20, -20, 20, 20});
            // The place comes back as its middle, so half of the 4 cells goes to either side.
            const Square place{middle.X - 2, middle.Y - 2, middle.X + 2, middle.Y + 2};
            const auto isCovered = [&](const auto& tile) { return place.Intersects(tile.DiceRect()); };
            EXPECT_FALSE(isCovered(placements.back()));
            // The last tile has to stay uncovered at every length, but a larger board may have
            // others covered, so the stricter check ends at six tiles.
            if (count <= 6) EXPECT_TRUE(std::ranges::none_of(placements, isCovered)) << seed << ": " << count;
        }
    }
}

TEST(BoardLayout, MeasuresTheWholeBoard) {
    GameState game;
    PlaceDiceToBoard(game, {5, 6}, {});
    PlaceDiceToBoard(game, {6, 6}, {5, 6});
    // The 5-6 covers X from -2 to 2 and the double across its end X from 2 to 4 and Y from -2 to
    // 2. That makes 6 by 4 cells from (-2, -2), and at 10 per cell a rectangle given by its corner
    // and its size.
    const BoardRect bounds = MeasureBoard(LayOutBoard(game.BoardDices), 10);
    EXPECT_EQ(bounds, (Rect{-20, -20, 60, 40}));
    EXPECT_TRUE(MeasureBoard({}, 10).IsEmpty());
}

}  // namespace
}  // namespace Tavrinomek::Common
