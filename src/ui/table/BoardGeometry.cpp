#include "ui/table/BoardGeometry.h"

namespace Tavrinomek::Common {

bool Square::HasOverlap(const Square& other) const {
    const auto isBetween = [](int low, int value, int high) { return low < value && value < high; };
    const bool hasLeftInside = isBetween(Left, other.Left, Right);
    const bool hasRightInside = isBetween(Left, other.Right, Right);
    const bool hasTopInside = isBetween(Bottom, other.Top, Top);
    const bool hasBottomInside = isBetween(Bottom, other.Bottom, Top);

    const bool hasCornerInside = (hasLeftInside || hasRightInside) && (hasTopInside || hasBottomInside);
    const bool touchesTopEdge = other.Top == Top && (hasLeftInside || hasRightInside);
    const bool touchesRightEdge = other.Right == Right && hasTopInside;
    return other == *this || hasCornerInside || touchesTopEdge || touchesRightEdge;
}

int Square::CommonArea(const Square& other) const {
    const Square common{std::max(Left, other.Left), std::max(Bottom, other.Bottom), std::min(Right, other.Right),
                        std::min(Top, other.Top)};
    return Intersects(other) ? common.Area() : 0;
}

Square BoardDicePlacement::DiceRect() const {
    const int halfWidth = Size().X / 2;
    const int halfHeight = Size().Y / 2;
    return {CellPosition.X - halfWidth, CellPosition.Y - halfHeight, CellPosition.X + halfWidth,
            CellPosition.Y + halfHeight};
}

}  // namespace Tavrinomek::Common
