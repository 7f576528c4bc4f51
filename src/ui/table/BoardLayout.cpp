#include "ui/table/BoardLayout.h"

namespace Tavrinomek::Common {

namespace {

using enum DiceOrientation;

constexpr int MaxAttempts = 11;

struct FreeSides {
    bool Top;
    bool Right;
    bool Bottom;
    bool Left;
};

// The side that a placed tile shows on its left, or at its bottom when it stands.
int LowerSide(const Dice& dice, DiceOrientation orientation) {
    const bool isSideA = orientation == Horizontal || orientation == VerticalReversed;
    return isSideA ? dice.SideA : dice.SideB;
}

BoardCorner CreateCorner(bool isAtDouble, int x, int middleX, DiceOrientation moveDirection, FreeSides free) {
    if (moveDirection == Horizontal) {
        if (free.Top || free.Bottom) {
            const bool turnsDown = free.Bottom && (x >= middleX || !free.Top || free.Right);
            return {Vertical, turnsDown ? BuildDirection::Bottom : BuildDirection::Top};
        }
        if (!free.Right && !free.Left) return {Vertical, BuildDirection::Top};
        if (isAtDouble) return {Horizontal, BuildDirection::None};
        return {Horizontal, free.Right ? BuildDirection::Right : BuildDirection::Left};
    }
    if (free.Right || free.Left) {
        const bool turnsRight = free.Right && (x < middleX || !free.Left || free.Top);
        return {Horizontal, turnsRight ? BuildDirection::Right : BuildDirection::Left};
    }
    if (free.Top || free.Bottom) return {Vertical, BuildDirection::None};
    return {Horizontal, BuildDirection::Left};
}

// One try to lay a board out, with lines of a certain length.
class LayoutAttempt {
public:
    LayoutAttempt(const std::vector<BoardDice>& dices, int maxLengthX, int maxLengthY)
        : _dices(dices), _maxLengthX(maxLengthX), _maxLengthY(maxLengthY) {
        _placements.reserve(dices.size());
    }

    // False as soon as a tile has no good place, unless any place will do.
    bool Run(bool takesAnyPlace) {
        if (_dices.empty()) return true;
        PlaceFirst();
        for (size_t i = 1; i < _dices.size(); ++i) {
            const bool hasGoodPlace = Place(int(i));
            if (!takesAnyPlace && (!hasGoodPlace || IsLastOverlapping())) return false;
        }
        return true;
    }

    std::vector<BoardDicePlacement> TakePlacements() { return std::move(_placements); }

private:
    void PlaceFirst() {
        _placements.push_back({_dices.front().IsDouble() ? Vertical : Horizontal, Horizontal});
        OpenLine(Horizontal, false);
    }

    // Lays the next tile against its neighbour; false when it had to take a bad place.
    bool Place(int index) {
        const BoardDice& dice = _dices[index];
        const int parent = FindParent(index);
        const int line = _lineOf[parent];
        const BoardDicePlacement& neighbour = _placements[parent];
        const FreeSides free = FindFreeSides(neighbour.LogicalPosition);
        const BoardCorner corner = CreateCorner(_dices[parent].IsDouble(), neighbour.LogicalPosition.X,
                                                (_lowest.X + _highest.X) / 2, _lines[line].MoveDirection, free);

        const bool goesOn = MayGoOn(dice, parent) && HasFreeEnd(_lines[line].MoveDirection, free);
        const BoardCorner way = goesOn ? BoardCorner{_lines[line].MoveDirection, BuildDirection::None} : corner;
        const bool isStraight = way.Direction == BuildDirection::None;
        const bool liesAcross = isStraight && dice.IsDouble();
        const auto across = way.Orientation == Horizontal ? Vertical : Horizontal;

        auto placement = BuildDicePlacement(dice, parent, liesAcross ? across : way.Orientation, way);
        bool turns = !isStraight;
        bool isGood = IsGoodPlacement(placement, parent);
        if (!isGood && isStraight && corner.Direction != BuildDirection::None) {
            const auto turned = BuildDicePlacement(dice, parent, corner.Orientation, corner);
            isGood = turns = IsGoodPlacement(turned, parent);
            if (isGood) placement = turned;
        }
        Save(placement);
        if (turns)
            OpenLine(placement.MoveDirection, _dices[parent].IsSpinner || _lines[line].IsSpinnerLine);
        else
            Lengthen(line);
        return isGood;
    }

    // The tile that this one was laid against.
    int FindParent(int index) const {
        const auto parent = _dices[index].FirstConnectedDice();
        for (int i = 0; parent && i < index; ++i)
            if (_dices[i] == *parent) return i;
        return index - 1;
    }

    bool MayGoOn(const BoardDice& dice, int parent) const {
        const DicesLine& line = _lines[_lineOf[parent]];
        const BoardCell place = _placements[parent].LogicalPosition;
        const bool isHorizontal = line.MoveDirection == Horizontal;
        const bool isInside =
            isHorizontal ? _lowest.X < place.X && place.X < _highest.X : _lowest.Y < place.Y && place.Y < _highest.Y;
        const bool isShort = line.Length() < (isHorizontal ? _maxLengthX : _maxLengthY);
        return _dices[parent].IsSpinner || isShort || dice.IsDouble() || isInside;
    }

    static bool HasFreeEnd(DiceOrientation direction, FreeSides free) {
        return direction == Horizontal ? free.Right || free.Left : free.Top || free.Bottom;
    }

    FreeSides FindFreeSides(BoardCell place) const {
        return {IsLogicalPlaceEmpty(place + BoardCell{0, 1}), IsLogicalPlaceEmpty(place + BoardCell{1, 0}),
                IsLogicalPlaceEmpty(place + BoardCell{0, -1}), IsLogicalPlaceEmpty(place + BoardCell{-1, 0})};
    }

    bool IsLogicalPlaceEmpty(BoardCell place) const {
        return std::none_of(_placements.begin(), _placements.end(),
                            [&](const auto& placement) { return placement.LogicalPosition == place; });
    }

    BoardDicePlacement BuildDicePlacement(const Dice& dice, int parent, DiceOrientation orientation,
                                          BoardCorner way) const {
        const BoardDicePlacement& neighbour = _placements[parent];
        const int side = _dices[parent].GetCommonSide(dice);
        const FreeSides free = FindFreeSides(neighbour.LogicalPosition);
        const bool isNeighbourLying = neighbour.IsDicePlacedHorizontally();
        const bool isAtUpperEnd = side != LowerSide(_dices[parent], neighbour.Orientation);
        const bool turns = way.Direction != BuildDirection::None;

        BoardCell step;
        BoardCell shift;  // a corner tile lies at the end of its neighbour, not at the middle
        if (way.Orientation == Horizontal) {
            step.X = (isNeighbourLying && isAtUpperEnd) || !free.Left ? 1 : -1;
            if (turns && !isNeighbourLying) shift.Y = isAtUpperEnd || free.Top ? 1 : -1;
        } else {
            step.Y = (!isNeighbourLying && isAtUpperEnd) || free.Top ? 1 : -1;
            if (turns && isNeighbourLying) shift.X = isAtUpperEnd ? 1 : -1;
        }
        switch (way.Direction) {
            case BuildDirection::Left: step.X = -1; break;
            case BuildDirection::Right: step.X = 1; break;
            case BuildDirection::Top: step.Y = 1; break;
            case BuildDirection::Bottom: step.Y = -1; break;
            case BuildDirection::None: break;
        }

        const bool isTurnedRound = orientation == Horizontal
                                       ? (step.X < 0 && side == dice.SideA) || (step.X > 0 && side == dice.SideB)
                                       : (step.Y > 0 && side == dice.SideA) || (step.Y < 0 && side == dice.SideB);
        if (isTurnedRound) orientation = orientation == Horizontal ? HorizontalReversed : VerticalReversed;

        BoardDicePlacement placement{orientation, way.Orientation, {}, neighbour.LogicalPosition + step};
        const BoardCell sizes = neighbour.Size() + placement.Size();
        placement.CellPosition = neighbour.CellPosition + shift + BoardCell{sizes.X / 2 * step.X, sizes.Y / 2 * step.Y};
        return placement;
    }

    // Whether it keeps a cell's distance from all tiles but its neighbour.
    bool IsGoodPlacement(const BoardDicePlacement& placement, int parent) const {
        const Square room = placement.DiceRect().Expand(1);
        for (int i = 0; i < int(_placements.size()); ++i) {
            const Square other = _placements[i].DiceRect();
            if (i != parent && (room.HasOverlap(other) || other.HasOverlap(room))) return false;
        }
        return true;
    }

    void Save(const BoardDicePlacement& placement) {
        const BoardCell place = placement.LogicalPosition;
        _lowest = {std::min(_lowest.X, place.X), std::min(_lowest.Y, place.Y)};
        _highest = {std::max(_highest.X, place.X), std::max(_highest.Y, place.Y)};
        _placements.push_back(placement);
    }

    void OpenLine(DiceOrientation direction, bool isSpinnerLine) {
        _lineOf.push_back(int(_lines.size()));
        _lines.push_back({direction, isSpinnerLine});
    }

    void Lengthen(int line) {
        _lineOf.push_back(line);
        ++_lines[line].Count;
    }

    bool IsLastOverlapping() const {
        const Square last = _placements.back().DiceRect();
        return std::any_of(_placements.begin(), _placements.end() - 1,
                           [&](const auto& placement) { return placement.DiceRect().Intersects(last); });
    }

    const std::vector<BoardDice>& _dices;
    const int _maxLengthX;
    const int _maxLengthY;
    std::vector<BoardDicePlacement> _placements;
    std::vector<DicesLine> _lines;
    std::vector<int> _lineOf;  // of each placed tile
    BoardCell _lowest;         // the ends of the board on the logical grid
    BoardCell _highest;
};

// 0 for an empty board, 1 for one that holds the whole set.
float Fullness(int dicesCount) { return std::min(dicesCount / 28.0f, 1.0f); }

}  // namespace

std::vector<BoardDicePlacement> LayOutBoard(const std::vector<BoardDice>& dices) {
    const int lengthX = GetMaxSideLengthX(int(dices.size()));
    const int lengthY = GetMaxSideLengthY(int(dices.size()));
    for (int attempt = 0;; ++attempt) {
        LayoutAttempt layout(dices, lengthX + attempt, lengthY + attempt);
        const bool isLastAttempt = attempt == MaxAttempts - 1;
        if (layout.Run(isLastAttempt)) return layout.TakePlacements();
    }
}

std::optional<BoardDicePlacement> FindNextPlacement(const std::vector<BoardDice>& dices, const Dice& next,
                                                    const Dice& neighbour) {
    auto dicesThen = dices;
    dicesThen.push_back({next});
    dicesThen.back().ConnectedDices.push_back(neighbour);
    auto placements = LayOutBoard(dicesThen);
    const BoardDicePlacement placement = placements.back();
    placements.pop_back();
    if (placements != LayOutBoard(dices)) return std::nullopt;
    return placement;
}

BoardCell FindOpenEnd(const std::vector<BoardDice>& dices, const std::vector<BoardDicePlacement>& placements, int index,
                      const Dice& next) {
    const BoardDice& dice = dices[index];
    const BoardDicePlacement& place = placements[index];
    const BoardCell edge{place.Size().X / 2, place.Size().Y / 2};
    const BoardCell right{edge.X, 0}, left{-edge.X, 0}, top{0, edge.Y}, bottom{0, -edge.Y};
    if (!dice.IsDouble()) {
        const bool isLowerEnd = dice.GetCommonSide(next) == LowerSide(dice, place.Orientation);
        if (place.IsDicePlacedHorizontally()) return isLowerEnd ? left : right;
        return isLowerEnd ? bottom : top;
    }

    std::vector<BoardCell> taken;
    for (const Dice& neighbour : dice.ConnectedDices) {
        const auto at = std::find(dices.begin(), dices.end(), neighbour) - dices.begin();
        const BoardCell way = placements.at(at).CellPosition - place.CellPosition;
        const bool isBeside = std::abs(way.X) > std::abs(way.Y);
        taken.push_back(isBeside ? (way.X > 0 ? right : left) : (way.Y > 0 ? top : bottom));
    }
    if (taken.empty()) return {};
    const BoardCell opposite = BoardCell{} - taken.front();
    for (const BoardCell side : {opposite, right, left, top, bottom})
        if (std::ranges::find(taken, side) == taken.end()) return side;
    return {};
}

bool IsBoardHasDicesOverlaps(const std::vector<BoardDicePlacement>& placements) {
    for (size_t i = 0; i < placements.size(); ++i)
        for (size_t j = 0; j < i; ++j)
            if (placements[i].DiceRect().Intersects(placements[j].DiceRect())) return true;
    return false;
}

BoardRect MeasureBoard(const std::vector<BoardDicePlacement>& placements, int cellSize) {
    Square all;
    for (const auto& placement : placements) {
        const Square dice = placement.DiceRect();
        all = {std::min(all.Left, dice.Left), std::min(all.Bottom, dice.Bottom), std::max(all.Right, dice.Right),
               std::max(all.Top, dice.Top)};
    }
    const auto pixels = [&](int cells) { return float(cells * cellSize); };
    return {{pixels(all.Left), pixels(all.Bottom), pixels(all.Right - all.Left), pixels(all.Top - all.Bottom)}};
}

BoardCell FindFreePlace(const std::vector<BoardDicePlacement>& placements, BoardCell size, const Square& room) {
    const BoardCell half{(size.X + 1) / 2, (size.Y + 1) / 2};
    const auto& latest = placements.back();
    const BoardCell reach = BoardCell{latest.Size().X / 2, latest.Size().Y / 2} + half;
    BoardCell best;
    auto least = std::pair(std::numeric_limits<int>::max(), 0);
    const auto consider = [&](BoardCell way) {
        const BoardCell middle = latest.CellPosition + way;
        const Square place{middle.X - half.X, middle.Y - half.Y, middle.X + half.X, middle.Y + half.Y};
        int lost = place.Area() - place.CommonArea(room);
        for (const auto& other : placements) lost += place.CommonArea(other.DiceRect());
        const BoardCell toMiddle{2 * middle.X - room.Left - room.Right, 2 * middle.Y - room.Bottom - room.Top};
        const auto cost = std::pair(lost, toMiddle.X * toMiddle.X + toMiddle.Y * toMiddle.Y);
        if (cost >= least) return;
        least = cost;
        best = middle;
    };
    for (const int side : {1, -1}) {
        for (int x = -half.X; x <= half.X; ++x) consider({x, side * reach.Y});
        for (int y = -half.Y; y <= half.Y; ++y) consider({side * reach.X, y});
    }
    return best;
}

int GetMaxSideLengthX(int dicesCount) { return int(4 + 2 * Fullness(dicesCount)); }

int GetMaxSideLengthY(int dicesCount) { return int(2 + 2 * Fullness(dicesCount)); }

}  // namespace Tavrinomek::Common
