// A rectangle with round corners, as cards, buttons and panels are made of: filled or only a frame, with an outline, a
// shadow, or soft edges.
#pragma once

#include "platform/canvas/Align.h"
#include "platform/canvas/Graphic.h"

namespace Engine {

// Radii in canvas pixels. Half the side or more makes a circle or a pill.
struct Corners {
    float TopLeft = 0;
    float TopRight = 0;
    float BottomRight = 0;
    float BottomLeft = 0;

    constexpr Corners() = default;
    constexpr explicit Corners(float all) : Corners(all, all, all, all) {}
    constexpr Corners(float topLeft, float topRight, float bottomRight, float bottomLeft)
        : TopLeft(topLeft), TopRight(topRight), BottomRight(bottomRight), BottomLeft(bottomLeft) {}
    constexpr bool operator==(const Corners&) const = default;
};

// "24" or "24, 24, 0, 0", clockwise from the top left.
template <>
struct FieldOf<Corners> : PlainField<Corners> {
    static void Read(std::string_view text, Corners& value, const Elements&);
};

class Shape : public Graphic {
public:
    void SetCorners(Corners corners) { Change(_corners, corners); }
    void SetFrame(float width) { Change(_frame, width); }  // only a frame so wide is drawn; 0: the whole area

    // The edges fade out over so many pixels, half of them outside.
    void SetSoftness(float width) { Change(_softness, width); }
    void SetOutline(float width, Color color);
    void SetShadow(float softness, Vector2 offset, Color color);

protected:
    void Draw(Mesh& mesh) const override;

private:
    Corners _corners;
    float _frame = 0;
    float _softness = 0;
    float _outline = 0;
    Color _outlineColor = Color::Black();
    float _shadow = 0;  // the softness of the shadow
    Vector2 _shadowOffset{0, -6};
    Color _shadowColor = Color::Clear();

    BOOST_DESCRIBE_CLASS(Shape, (Graphic), (), (),
                         (_corners, _frame, _softness, _outline, _outlineColor, _shadow, _shadowOffset, _shadowColor))
};

}  // namespace Engine
