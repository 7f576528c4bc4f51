// What the layout of a board is made of: places on a grid of cells, the straight lines of tiles and their corners. A
// tile covers 2 × 4 cells; x grows to the right, y upwards.
#pragma once

#include "base/Math.h"
#include "ui/table/DiceOrientation.h"

namespace Tavrinomek::Common {

struct BoardCell {
    int X = 0;
    int Y = 0;

    constexpr BoardCell operator+(BoardCell other) const { return {X + other.X, Y + other.Y}; }
    constexpr BoardCell operator-(BoardCell other) const { return {X - other.X, Y - other.Y}; }
    constexpr bool operator==(const BoardCell&) const = default;
};

constexpr BoardCell DiceCellsSizeVertical{2, 4};
constexpr BoardCell DiceCellsSizeHorizontal{4, 2};

// The area that a tile covers, by the lines of the grid.
struct Square {
    int Left = 0;
    int Bottom = 0;
    int Right = 0;
    int Top = 0;

    // Whether a corner of the other one lies inside or on certain edges of this one. Two tiles that cross each other
    // have none there, and the answer may differ the other way round.
    bool HasOverlap(const Square& other) const;

    // Whether they have any area in common.
    bool Intersects(const Square& other) const {
        return Left < other.Right && other.Left < Right && Bottom < other.Top && other.Bottom < Top;
    }

    int Area() const { return (Right - Left) * (Top - Bottom); }
    int CommonArea(const Square& other) const;

    Square Expand(int cells) const { return {Left - cells, Bottom - cells, Right + cells, Top + cells}; }
    bool operator==(const Square&) const = default;
};

struct BoardDicePlacement {
    DiceOrientation Orientation = DiceOrientation::None;
    DiceOrientation MoveDirection = DiceOrientation::None;  // of its line: Horizontal or Vertical
    BoardCell CellPosition;                                 // of its middle
    BoardCell LogicalPosition;  // on a coarser grid, where each tile is one step away from the one it was laid against

    bool IsDicePlacedHorizontally() const { return IsLying(Orientation); }
    BoardCell Size() const { return IsDicePlacedHorizontally() ? DiceCellsSizeHorizontal : DiceCellsSizeVertical; }
    Square DiceRect() const;
    bool operator==(const BoardDicePlacement&) const = default;
};

enum class BuildDirection { None = 0, Left = 1, Right = 2, Top = 3, Bottom = 4 };

// Where a line turns. Without a direction it goes on straight.
struct BoardCorner {
    DiceOrientation Orientation;
    BuildDirection Direction;
};

// A straight run of tiles.
struct DicesLine {
    DiceOrientation MoveDirection;
    bool IsSpinnerLine;  // it starts at the spinner, or branches off such a line
    int Count = 1;

    // How long it counts: lines at the spinner turn earlier.
    int Length() const { return IsSpinnerLine ? std::min(2 * Count, Count + 3) : Count; }
};

// The bounds of a whole board, in pixels from the middle of its first tile.
struct BoardRect : Engine::Rect {
    bool IsEmpty() const { return Width <= 0 || Height <= 0; }
};

}  // namespace Tavrinomek::Common
