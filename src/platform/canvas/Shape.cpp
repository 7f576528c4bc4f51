#include "platform/canvas/Shape.h"

#include "platform/canvas/Mesh.h"

namespace Engine {

ENGINE_COMPONENT(Shape)

void FieldOf<Corners>::Read(std::string_view text, Corners& value, const Elements&) {
    const auto radii = Detail::ParseNumbers(text, 1, 4);
    if (radii.size() != 1 && radii.size() != 4) throw FieldError("corners are one number or four");
    value = radii.size() == 1 ? Corners(radii[0]) : Corners(radii[0], radii[1], radii[2], radii[3]);
}

void Shape::SetCorners(Corners corners) {
    _corners = corners;
    MarkChanged();
}

void Shape::SetFrame(float width) {
    _frame = width;
    MarkChanged();
}

void Shape::SetSoftness(float width) {
    _softness = width;
    MarkChanged();
}

void Shape::SetOutline(float width, Color color) {
    _outline = width;
    _outlineColor = color;
    MarkChanged();
}

void Shape::SetShadow(float softness, Vector2 offset, Color color) {
    _shadow = softness;
    _shadowOffset = offset;
    _shadowColor = color;
    MarkChanged();
}

void Shape::Draw(Mesh& mesh) const { mesh.AddRect(Rect().LocalRect()); }

}  // namespace Engine
