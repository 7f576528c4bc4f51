#include "platform/canvas/Coloring.h"

#include "platform/canvas/Graphic.h"

namespace Engine {

namespace {

Color Times(Color a, Color b) { return {a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A}; }

}  // namespace

Coloring::Coloring(const Graphic& graphic, float opacity, bool usesOwnColors, bool usesOwnOpacity)
    : _gradient(graphic.GetGradient()), _hasGradient(!usesOwnColors && !_gradient.IsNone()) {
    const Color color = graphic.GetColor();
    const float alpha = (usesOwnOpacity ? 1 : color.A) * opacity * Clamp01(graphic.GradientIntensity());
    _color = (usesOwnColors ? Color::White() : color).WithAlpha(alpha);

    const Rect place = graphic.Rect().LocalRect();
    const float angle = ToRadians(graphic.GradientAngle());
    const Vector2 direction{std::sin(angle), -std::cos(angle)};
    const float length = std::abs(direction.X) * place.Width + std::abs(direction.Y) * place.Height;
    _middle = place.Center();
    _step = length > 0 ? direction / length : Vector2();
}

Color Coloring::Of(const MeshVertex& vertex, float neighbour) const {
    const Color color = Times(vertex.Tint, _color);
    return _hasGradient ? Times(color, _gradient.At(PlaceOf(vertex), neighbour)) : color;
}

float Coloring::MiddleOf(const MeshVertex& a, const MeshVertex& b, const MeshVertex& c) const {
    return _hasGradient ? (PlaceOf(a) + PlaceOf(b) + PlaceOf(c)) / 3 : 0;
}

bool Coloring::HasSteps() const { return _hasGradient && _gradient.HasSteps(); }

void Coloring::CutAtBends(std::vector<MeshVertex>& vertices, std::vector<uint32_t>& corners) const {
    if (!_hasGradient) return;
    for (const float bend : _gradient.Bends()) {
        std::vector<float> sides;
        for (const auto& vertex : vertices) sides.push_back(PlaceOf(vertex) - bend);
        CutTriangles(vertices, corners, std::move(sides));
    }
}

float Coloring::PlaceOf(const MeshVertex& vertex) const {
    const Vector2 way = (vertex.Position - _middle) * _step;
    return Clamp01(0.5f + way.X + way.Y);
}

}  // namespace Engine
