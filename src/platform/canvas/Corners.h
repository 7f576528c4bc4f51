// The radii of a rectangle's corners.
#pragma once

#include "platform/scene/Fields.h"

namespace Engine {

// In canvas pixels. Half the side or more makes a circle or a pill.
struct Corners {
    float TopLeft = 0;
    float TopRight = 0;
    float BottomRight = 0;
    float BottomLeft = 0;

    constexpr Corners() = default;
    constexpr explicit Corners(float all) : Corners(all, all, all, all) {}
    constexpr Corners(float topLeft, float topRight, float bottomRight, float bottomLeft)
        : TopLeft(topLeft), TopRight(topRight), BottomRight(bottomRight), BottomLeft(bottomLeft) {}
    constexpr float Largest() const { return std::max({TopLeft, TopRight, BottomRight, BottomLeft}); }
    constexpr bool operator==(const Corners&) const = default;
};

// "24" or "24, 24, 0, 0", clockwise from the top left.
template <>
struct FieldOf<Corners> : PlainField<Corners> {
    static void Read(std::string_view text, Corners& value, const Elements&);
};

}  // namespace Engine
