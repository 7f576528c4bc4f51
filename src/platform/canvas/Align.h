// Where something stands inside a larger place, and how far it keeps from the sides.
#pragma once

#include "platform/scene/Fields.h"

namespace Engine {

// In scene files: "top-left", "top", … as for anchors.
enum class Align { TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight };

// The share of the free room that lies left of it and below it: 0, a half or 1.
constexpr Vector2 FreeRoomBefore(Align align) { return {float(int(align) % 3) / 2, 1 - float(int(align) / 3) / 2}; }

template <>
struct FieldOf<Align> : PlainField<Align> {
    static void Read(std::string_view text, Align& value, const Elements&);
};

struct Margins {
    float Left = 0;
    float Top = 0;
    float Right = 0;
    float Bottom = 0;

    constexpr Margins() = default;
    constexpr explicit Margins(float all) : Margins(all, all, all, all) {}
    constexpr Margins(float left, float top, float right, float bottom)
        : Left(left), Top(top), Right(right), Bottom(bottom) {}

    constexpr Vector2 Size() const { return {Left + Right, Top + Bottom}; }
    constexpr bool operator==(const Margins&) const = default;
};

// "left, top, right, bottom"; one number for all sides, two for left and right, top and bottom.
template <>
struct FieldOf<Margins> : PlainField<Margins> {
    static void Read(std::string_view text, Margins& value, const Elements&);
};

}  // namespace Engine
