// What certain places of a league or a tournament win.
#pragma once

#include "game/records/ShopItem.h"

namespace Tavrinomek::Common {

// A range of places, both ends included.
struct PositionRange {
    int Start = 0;
    int End = 0;

    bool InRange(int place) const { return Start <= place && place <= End; }
    bool InRange(int start, int end) const { return InRange(start) && InRange(end); }
    bool InRange(const PositionRange& other) const { return InRange(other.Start, other.End); }
    bool operator==(const PositionRange&) const = default;
};

struct Award {
    PositionRange Place;
    std::vector<ContentItem> Content;
};

}  // namespace Tavrinomek::Common

template <>
struct std::hash<Tavrinomek::Common::PositionRange> {
    size_t operator()(const Tavrinomek::Common::PositionRange& range) const {
        return uint32_t(range.End) - 1521134295u * uint32_t(range.Start) - 24436431u;
    }
};
