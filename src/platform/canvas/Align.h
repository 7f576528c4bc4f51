// Where something stands inside a larger place.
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

}  // namespace Engine
