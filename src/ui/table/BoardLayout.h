// Where the tiles of a board lie, worked out from nothing but their order: straight lines that turn before they get too
// long, doubles across them, four lines at a spinner. When tiles would overlap, all of it is laid out anew with longer
// lines.
#pragma once

#include <vector>

#include "game/rules/Dice.h"
#include "ui/table/BoardGeometry.h"

namespace Tavrinomek::Common {

// The place of each tile. They have to be in the order in which they were laid.
std::vector<BoardDicePlacement> LayOutBoard(const std::vector<BoardDice>& dices);

// Where a tile would lie that is laid next, against that one, as the board lies now. None if the others would have to
// make room for it.
std::optional<BoardDicePlacement> FindNextPlacement(const std::vector<BoardDice>& dices, const Dice& next,
                                                    const Dice& neighbour);

// The edge at which a tile that lies there would take the next one, in cells from its middle. None for a double that
// was laid first: it is open on all sides.
BoardCell FindOpenEnd(const std::vector<BoardDice>& dices, const std::vector<BoardDicePlacement>& placements, int index,
                      const Dice& next);

// The middle of a place beside the last tile where something of that size covers no other one and lies in the room, or
// as little as may be. Rather towards the middle of the room: the next tile may come at the outer end.
BoardCell FindFreePlace(const std::vector<BoardDicePlacement>& placements, BoardCell size, const Square& room);

bool IsBoardHasDicesOverlaps(const std::vector<BoardDicePlacement>& placements);

BoardRect MeasureBoard(const std::vector<BoardDicePlacement>& placements, int cellSize);

// How many tiles a line may have before it turns, on a board of so many tiles.
int GetMaxSideLengthX(int dicesCount);
int GetMaxSideLengthY(int dicesCount);

}  // namespace Tavrinomek::Common
