#include "platform/canvas/Shape.h"

#include "platform/canvas/Mesh.h"

namespace Engine {

ENGINE_COMPONENT(Shape)

void FieldOf<Corners>::Read(std::string_view text, Corners& value, const Elements&) {
    const auto radii = Detail::ParseNumbers(text, 1, 4);
    if (radii.size() != 1 && radii.size() != 4) throw FieldError("corners are one number or four");
    value = radii.size() == 1 ? Corners(radii[0]) : Corners(radii[0], radii[1], radii[2], radii[3]);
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

// Fades out as a shadow does, quickest at the edge itself.
void AddSoft(Mesh& mesh, Rect place, const Corners& corners, float softness, Color tint) {
    const auto rounder = [&](float radius) { return std::max(radius, softness / 2); };
    const RoundRect shape(place,
                          {rounder(corners.TopLeft), rounder(corners.TopRight), rounder(corners.BottomRight),
                           rounder(corners.BottomLeft)},
                          mesh);
    constexpr int Bands = 6;
    const auto outline = [&](int band) {
        const float distance = softness * (float(band) / Bands - 0.5f);
        return shape.Outline({distance, distance});
    };
    const auto fading = [&](int band) {
        const float t = 1 - float(band) / Bands;
        return tint.WithAlpha(tint.A * t * t * (3 - 2 * t));
    };
    mesh.AddArea(outline(0), tint);
    for (int band = 0; band < Bands; ++band)
        mesh.AddBand(outline(band), fading(band), outline(band + 1), fading(band + 1));
}

}  // namespace

void Shape::Draw(Mesh& mesh) const {
    const Engine::Rect whole = Rect().LocalRect();
    // A small disc would lose its shape.
    const Engine::Rect place = IsRoundAllOver(whole.Size(), _corners) ? whole : mesh.Sharpened(whole);
    const RoundRect shape(place, _corners, mesh);

    if (_shadowColor.A > 0) {
        mesh.UseOwnColors(true);
        AddSoft(mesh, {place.X + _shadowOffset.X, place.Y + _shadowOffset.Y, place.Width, place.Height}, _corners,
                std::max(_shadow, 1.0f), _shadowColor);
        mesh.UseOwnColors(false);
    }
    if (_frame > 0) {
        AddFrame(mesh, shape, LineWidth(mesh, _frame), {});
    } else if (_softness > 0) {
        AddSoft(mesh, place, _corners, _softness, {});
    } else {
        // An outline covers the edge; the colour of the area mustn't shine through there.
        AddFilled(mesh, shape, _outline > 0 ? LineWidth(mesh, _outline) * -0.5f : Vector2(), {});
        const float round = std::max({_corners.TopLeft, _corners.TopRight, _corners.BottomRight, _corners.BottomLeft,
                                      mesh.IsSharp() ? 0 : mesh.Pixel().X});
        mesh.MarkSolid({place.X, place.Y + round, place.Width, place.Height - 2 * round});
    }
    if (_outline > 0) {
        mesh.UseOwnColors(true);
        AddFrame(mesh, shape, LineWidth(mesh, _outline), _outlineColor);
    }
}

}  // namespace Engine
