// How a tile lies on the table.
#pragma once

#include <boost/describe/enum.hpp>

namespace Tavrinomek::Common {

enum class DiceOrientation {
    None = 0,
    Vertical = 1,           // standing, side A on top
    Horizontal = 2,         // lying, side A on the left
    VerticalReversed = 3,   // standing, side A at the bottom
    HorizontalReversed = 4  // lying, side A on the right
};
BOOST_DESCRIBE_ENUM(DiceOrientation, None, Vertical, Horizontal, VerticalReversed, HorizontalReversed)

constexpr bool IsLying(DiceOrientation orientation) {
    return orientation == DiceOrientation::Horizontal || orientation == DiceOrientation::HorizontalReversed;
}

// Counterclockwise from the standing tile. Throws std::invalid_argument for none.
float DegreesOf(DiceOrientation orientation);

}  // namespace Tavrinomek::Common
