// A rectangle with round corners, as cards, buttons and panels are made of: filled or only a frame, with an outline, a
// shadow, or soft edges; a slab with a thickness that lies on the table, or a hollow that is sunk into it.
//
//     <Shape corners="44" edge="12" light="#FFFFFF59" shadow="26" shadowOffset="0, -12" shadowColor="#0000004D"/>
#pragma once

#include "platform/canvas/Corners.h"
#include "platform/canvas/Graphic.h"

namespace Engine {

class Shape : public Graphic {
public:
    void SetCorners(Corners corners) { Change(_corners, corners); }
    void SetFrame(float width) { Change(_frame, width); }         // only a frame so wide is drawn; 0: the whole area
    void SetShadow(float softness, Vector2 offset, Color color);  // around the shape, which may be clear

    // A face that is pressed sinks into its side, up to the height of that, and the shadow shrinks.
    void SetSunk(float depth) { Change(_sunk, depth); }

protected:
    void Draw(Mesh& mesh) const override;

private:
    Corners _corners;
    float _frame = 0;
    float _softness = 0;  // the edges fade out over so many pixels, half of them outside
    float _outline = 0;
    Color _outlineColor = Color::Black();
    float _shadow = 0;  // the softness of the shadow
    Vector2 _shadowOffset{0, -6};
    Color _shadowColor = Color::Clear();
    float _edge = 0;  // so high the side is seen below the face, in the own colour under another one
    Color _edgeColor = Color::Black().WithAlpha(0.22f);
    float _sunk = 0;
    Color _light = Color::Clear();  // a line along the upper edge of the face
    float _innerShadow = 0;         // falls from the upper edge into a hollow
    Color _innerShadowColor = Color::Black().WithAlpha(0.35f);

    BOOST_DESCRIBE_CLASS(Shape, (Graphic), (), (),
                         (_corners, _frame, _softness, _outline, _outlineColor, _shadow, _shadowOffset, _shadowColor,
                          _edge, _edgeColor, _sunk, _light, _innerShadow, _innerShadowColor))
};

}  // namespace Engine
