#include "platform/canvas/Shape.h"

#include "platform/canvas/Mesh.h"

namespace Engine {

ENGINE_COMPONENT(Shape)

void Shape::SetShadow(float softness, Vector2 offset, Color color) {
    _shadow = softness;
    _shadowOffset = offset;
    _shadowColor = color;
    MarkChanged();
}

namespace {

bool IsRoundAllOver(Vector2 size, const Corners& corners) {
    const float least = std::min({corners.TopLeft, corners.TopRight, corners.BottomRight, corners.BottomLeft});
    return least * 2 >= std::max(size.X, size.Y);
}

// A line of that width, in whole pixels where it stands still.
Vector2 LineWidth(const Mesh& mesh, float width) {
    if (!mesh.IsSharp()) return {width, width};
    const float pixels = std::max(1.0f, std::round(width * mesh.Scale().X));
    return mesh.Pixel() * pixels;
}

void AddFilled(Mesh& mesh, const RoundRect& shape, Vector2 outwards, Color tint) {
    const Vector2 half = mesh.Pixel() / 2;
    const auto inside = shape.Outline(outwards - half);
    mesh.AddArea(inside, tint);
    mesh.AddBand(inside, tint, shape.Outline(outwards + half), tint.WithAlpha(0));
}

void AddFrame(Mesh& mesh, const RoundRect& shape, Vector2 width, Color tint) {
    const Vector2 half = mesh.Pixel() / 2;
    const auto outside = shape.Outline(-half);
    const auto inside = shape.Outline(half - width);
    mesh.AddBand(shape.Outline(half), tint.WithAlpha(0), outside, tint);
    mesh.AddBand(outside, tint, inside, tint);
    mesh.AddBand(inside, tint, shape.Outline(-half - width), tint.WithAlpha(0));
}

constexpr int SoftBands = 6;

// How dark a soft shape is on the way from the inner end of its soft edges to the outer one.
Color Faded(Color tint, float way) {
    const float t = 1 - Clamp01(way);
    return tint.WithAlpha(tint.A * t * t * (3 - 2 * t));
}

// The softer, the rounder.
RoundRect SoftShape(const Mesh& mesh, Rect place, const Corners& corners, float softness) {
    const auto rounder = [&](float radius) { return std::max(radius, softness / 2); };
    return {place,
            {rounder(corners.TopLeft), rounder(corners.TopRight), rounder(corners.BottomRight),
             rounder(corners.BottomLeft)},
            mesh};
}

void AddSoft(Mesh& mesh, const RoundRect& shape, float softness, Color tint) {
    const auto way = [](int band) { return float(band) / SoftBands; };
    const auto outline = [&](int band) { return shape.Outline(Vector2{1, 1} * (softness * (way(band) - 0.5f))); };
    mesh.AddArea(outline(0), tint);
    for (int band = 0; band < SoftBands; ++band)
        mesh.AddBand(outline(band), Faded(tint, way(band)), outline(band + 1), Faded(tint, way(band + 1)));
}

using Line = std::vector<MeshVertex>;

// Closes an outline, with two further points on each of its sides, so far from the corners.
std::vector<Vector2> WithPointsOnSides(const std::vector<Vector2>& outline, float distance) {
    std::vector<Vector2> points;
    const size_t corner = outline.size() / 4;
    for (size_t i = 0; i < outline.size(); ++i) {
        points.push_back(outline[i]);
        if ((i + 1) % corner != 0) continue;
        const Vector2 next = outline[(i + 1) % outline.size()];
        const float length = (next - outline[i]).Length();
        const float share = length > 0 ? std::min(0.5f, distance / length) : 0;
        points.push_back(Lerp(outline[i], next, share));
        points.push_back(Lerp(next, outline[i], share));
    }
    points.push_back(points.front());
    return points;
}

// Lies only around what casts it, which may be clear.
void AddShadow(Mesh& mesh, RoundRect caster, const RoundRect& shadow, Vector2 offset, float softness, Color tint) {
    caster.FitTo(shadow);
    const float reach = softness / 2 + std::max(std::abs(offset.X), std::abs(offset.Y));
    const auto line = [&](int band) {
        // It begins a little below the caster, so that no gap is seen.
        const Vector2 distance = band == 0 ? -mesh.Pixel() : Vector2{1, 1} * (reach * float(band) / SoftBands);
        Line points;
        for (const Vector2 point : WithPointsOnSides(caster.Outline(distance), reach))
            points.push_back({point, Faded(tint, shadow.DistanceTo(point) / softness + 0.5f), {}});
        return points;
    };
    for (int band = 0; band < SoftBands; ++band) mesh.AddStrip(line(band), line(band + 1));
}

// The points of an outline from its left side over the top to the right side.
std::vector<Vector2> UpperHalf(const std::vector<Vector2>& outline) {
    const auto corner = ptrdiff_t(outline.size() / 4);
    std::vector<Vector2> half(outline.end() - corner, outline.end());
    half.insert(half.end(), outline.begin(), outline.begin() + corner);
    return half;
}

// The points from the right side over the bottom to the left side, which begin and end at that height.
std::vector<Vector2> LowerHalf(const std::vector<Vector2>& outline, float start) {
    const auto corner = ptrdiff_t(outline.size() / 4);
    std::vector<Vector2> half(outline.begin() + corner, outline.begin() + 3 * corner);
    half.insert(half.begin(), {half.front().X, start});
    half.push_back({half.back().X, start});
    return half;
}

template <class TintAt>
Line Colored(const std::vector<Vector2>& points, TintAt tintAt) {
    Line line;
    for (const Vector2 point : points) line.push_back({point, tintAt(point), {}});
    return line;
}

// What is seen of a slab below its face, in the colour of the graphic and then under the shade.
void AddSide(Mesh& mesh, const RoundRect& face, const RoundRect& whole, Color shade) {
    const Vector2 half = mesh.Pixel() / 2;
    const auto underFace = face.Outline(-half * 2);  // whose edges fade out above it
    const float start = underFace[underFace.size() / 4].Y;
    const auto add = [&](Color tint) {
        const auto line = [&](const std::vector<Vector2>& outline, float alpha) {
            return Colored(LowerHalf(outline, start), [&](Vector2) { return tint.WithAlpha(tint.A * alpha); });
        };
        mesh.AddStrip(line(underFace, 1), line(whole.Outline(-half), 1));
        mesh.AddStrip(line(whole.Outline(-half), 1), line(whole.Outline(half), 0));
    };
    add({});
    mesh.UseOwnColors(true);
    add(shade);
    mesh.UseOwnColors(false);
}

// Deepest at the upper edge, fading out downwards and along the sides.
void AddInnerShadow(Mesh& mesh, Rect face, const RoundRect& shape, float depth, Color shade) {
    const Vector2 half = mesh.Pixel() / 2;
    const Rect lit{face.X + depth / 3, face.Y, face.Width - depth * 2 / 3, face.Height - depth};
    const Vector2 narrowed{lit.Width / face.Width, lit.Height / face.Height};
    const auto edge = shape.Outline(-half);
    constexpr int Bands = 6;
    const auto line = [&](int band) {
        const float t = float(band) / Bands;
        std::vector<Vector2> points;
        for (const Vector2 point : edge)
            points.push_back(Lerp(point, lit.Center() + (point - face.Center()) * narrowed, t));
        points.push_back(points.front());
        return Colored(points, [&](Vector2 point) {
            const float height = Clamp01((point.Y - face.Y) / face.Height);
            return shade.WithAlpha(shade.A * height * (1 - t) * (1 - t));
        });
    };
    for (int band = 0; band < Bands; ++band) mesh.AddStrip(line(band), line(band + 1));
}

// Inside the upper edge, fading out towards the middle of the sides.
void AddLight(Mesh& mesh, Rect face, const RoundRect& shape, Color light) {
    const Vector2 half = mesh.Pixel() / 2;
    const Vector2 start = LineWidth(mesh, 3);
    const Vector2 end = start + LineWidth(mesh, 4);
    const float middle = face.Center().Y;
    const auto line = [&](Vector2 inwards, float alpha) {
        auto points = UpperHalf(shape.Outline(-inwards));
        points.insert(points.begin(), {points.front().X, middle});
        points.push_back({points.back().X, middle});
        return Colored(points, [&](Vector2 point) {
            return light.WithAlpha(light.A * alpha * Clamp01((point.Y - middle) / (face.Top() - middle)));
        });
    };
    const Line lines[] = {line(start - half, 0), line(start + half, 1), line(end - half, 1), line(end + half, 0)};
    for (int i = 0; i < 3; ++i) mesh.AddStrip(lines[i], lines[i + 1]);
}

}  // namespace

void Shape::Draw(Mesh& mesh) const {
    const Engine::Rect whole = Rect().LocalRect();
    // A small disc would lose its shape.
    Engine::Rect place = IsRoundAllOver(whole.Size(), _corners) ? whole : mesh.Sharpened(whole);
    const float edge = _edge > 0 ? LineWidth(mesh, _edge).Y : 0;
    const float sunk = _sunk > 0 ? std::min(edge, LineWidth(mesh, _sunk).Y) : 0;
    place.Height -= sunk;
    const Engine::Rect face{place.X, place.Y + edge - sunk, place.Width, place.Height - edge + sunk};
    const RoundRect shape(place, _corners, mesh);
    RoundRect faceShape(face, _corners, mesh);
    faceShape.FitTo(shape);

    if (_shadowColor.A > 0) {
        const float share = edge > 0 ? 1 - sunk / edge : 1;
        const Vector2 offset = _shadowOffset * share;
        const Engine::Rect below{place.X + offset.X, place.Y + offset.Y, place.Width, place.Height};
        const float softness = std::max(_shadow * share, 1.0f);
        mesh.UseOwnColors(true);
        mesh.UseOwnOpacity(true);
        AddShadow(mesh, shape, SoftShape(mesh, below, _corners, softness), offset, softness, _shadowColor);
        mesh.UseOwnOpacity(false);
        mesh.UseOwnColors(false);
    }
    if (_frame > 0) {
        AddFrame(mesh, shape, LineWidth(mesh, _frame), {});
    } else if (_softness > 0) {
        AddSoft(mesh, SoftShape(mesh, place, _corners, _softness), _softness, {});
    } else {
        if (edge > sunk) AddSide(mesh, faceShape, shape, _edgeColor);
        // An outline covers the edge; the colour of the area mustn't shine through there.
        AddFilled(mesh, faceShape, _outline > 0 ? LineWidth(mesh, _outline) * -0.5f : Vector2(), {});
        const float round = std::max(_corners.Largest(), mesh.IsSharp() ? 0 : mesh.Pixel().X);
        mesh.MarkSolid({place.X, place.Y + round, place.Width, place.Height - 2 * round});
    }
    mesh.UseOwnColors(true);
    if (_innerShadow > 0) AddInnerShadow(mesh, face, faceShape, _innerShadow, _innerShadowColor);
    if (_light.A > 0) AddLight(mesh, face, faceShape, _light);
    mesh.UseOwnOpacity(true);
    if (_outline > 0) AddFrame(mesh, shape, LineWidth(mesh, _outline), _outlineColor);
}

}  // namespace Engine
