/*
 * Works out where a group needs a sheet of its own, and draws an area partly on that sheet and
 * partly straight to the screen. The constructor settles the places that need it and the triangles
 * through which the sheet is laid on the screen, with mask and opacity as their alpha. Draw then
 * splits an area along these places and calls the same drawing function for each piece. Without
 * places, everything is drawn directly.
 */
#include "platform/canvas/Layer.h"

#include "platform/canvas/Canvas.h"
#include "platform/canvas/Mesh.h"

namespace Engine {

namespace {

// How much is seen between the ends of a rectangle: nothing at an end itself, everything further in than it fades.
float FadeAt(float place, float start, float end, float startFade, float endFade) {
    // A fade of 0 means a hard end and must not be divided by. With a fade of 20 from 0, a point
    // at 5 gets 0.25.
    const float atStart = startFade > 0 ? Clamp01((place - start) / startFade) : 1;
    const float atEnd = endFade > 0 ? Clamp01((end - place) / endFade) : 1;
    return atStart * atEnd;
}

// The corners and ends of an upright mask, where it cuts more than its sides do.
std::vector<PixelRect> PlacesOf(Rect mask, const Corners& corners, const Margins& fade, const Affine& toPixels,
                                const PixelRect& clip) {
    std::vector<PixelRect> places;
    int area = 0;
    const auto add = [&](Rect place) {
        // Two opposite corners are enough because the mask is upright. Minimum and maximum are
        // needed as the way to pixels may turn an axis round, and rounding goes outwards so that
        // no pixel that is partly touched is missed.
        const Vector2 a = toPixels.Apply({place.X, place.Y});
        const Vector2 b = toPixels.Apply({place.Right(), place.Top()});
        const PixelRect pixels{int(std::floor(std::min(a.X, b.X))), int(std::floor(std::min(a.Y, b.Y))),
                               int(std::ceil(std::max(a.X, b.X))), int(std::ceil(std::max(a.Y, b.Y)))};
        const PixelRect seen = Intersection(pixels, clip);
        if (place.Width <= 0 || place.Height <= 0 || seen.IsEmpty()) return;
        places.push_back(seen);
        area += seen.Area();
    };
    const auto square = [&](float x, float y, float side) { add({x, y, side, side}); };
    square(mask.X, mask.Top() - corners.TopLeft, corners.TopLeft);
    square(mask.Right() - corners.TopRight, mask.Top() - corners.TopRight, corners.TopRight);
    square(mask.Right() - corners.BottomRight, mask.Y, corners.BottomRight);
    square(mask.X, mask.Y, corners.BottomLeft);
    add({mask.X, mask.Y, fade.Left, mask.Height});
    add({mask.Right() - fade.Right, mask.Y, fade.Right, mask.Height});
    add({mask.X, mask.Top() - fade.Top, mask.Width, fade.Top});
    add({mask.X, mask.Y, mask.Width, fade.Bottom});
    // If the places take up more than half the clip, one sheet for all of it replaces the many
    // small ones. Places that overlap count twice here, so this is an estimate.
    return area * 2 > clip.Area() ? std::vector{clip} : places;
}

// A corner of what the sheet shows: its points lie exactly on the pixels of the screen.
PixelVertex OnSheet(Vector2 at, float opacity) {
    const float alpha = 255 * opacity;
    return {at.X, at.Y, alpha, alpha, alpha, alpha, at.X, at.Y};
}

void FadeEnds(std::vector<MeshVertex>& vertices, std::vector<uint32_t>& corners, Rect place, const Margins& fade) {
    // Alpha runs evenly between the corners of a triangle. Without a cut where a fade ends, it
    // would stretch across the whole mask. All cuts come before the loop below, so that the new
    // corners get their alpha too.
    const auto cut = [&](float Vector2::* axis, float at) {
        std::vector<float> sides;
        for (const auto& vertex : vertices) sides.push_back(vertex.Position.*axis - at);
        CutTriangles(vertices, corners, std::move(sides));
    };
    if (fade.Left > 0) cut(&Vector2::X, place.X + fade.Left);
    if (fade.Right > 0) cut(&Vector2::X, place.Right() - fade.Right);
    if (fade.Top > 0) cut(&Vector2::Y, place.Top() - fade.Top);
    if (fade.Bottom > 0) cut(&Vector2::Y, place.Y + fade.Bottom);
    for (auto& vertex : vertices) {
        const Vector2 at = vertex.Position;
        vertex.Tint.A *= FadeAt(at.X, place.X, place.Right(), fade.Left, fade.Right) *
                         FadeAt(at.Y, place.Y, place.Top(), fade.Bottom, fade.Top);
    }
}

}  // namespace

Layer::Layer(float opacity, const Mask* mask, const Affine& toPixels, float canvasScale, const PixelRect& clip) {
    Mesh mesh(toPixels, canvasScale, true);
    const Corners corners = mask ? mask->GetCorners() : Corners();
    const Margins fade = mask ? mask->FadedEnds() : Margins();
    const Rect place = mask ? mesh.Sharpened(mask->Rect().LocalRect()) : Rect();
    // Less opacity concerns every pixel, and a mask that isn't sharp has no upright places to rely
    // on. Both need the sheet everywhere.
    const bool isWhole = opacity < 1 || (mask && !mesh.IsSharp());
    _places = isWhole ? std::vector{clip} : PlacesOf(place, corners, fade, toPixels, clip);
    // With full opacity and no mask, the empty rectangle gives no places, and the layer is the
    // same as a default one.
    if (_places.empty() || clip.IsEmpty()) return;

    if (mask) {
        const RoundRect outline(place, corners, mesh);
        // The area ends half a pixel inside the outline, and a band from there to half a pixel
        // outside fades to nothing. That makes an edge one pixel wide, centred on the outline.
        const Vector2 half = mesh.Pixel() / 2;
        mesh.AddArea(outline.Outline(-half), {});
        mesh.AddBand(outline.Outline(-half), {}, outline.Outline(half), Color().WithAlpha(0));
        FadeEnds(mesh._vertices, mesh._corners, place, fade);
        for (const auto& vertex : mesh._vertices)
            _vertices.push_back(OnSheet(toPixels.Apply(vertex.Position), vertex.Tint.A * opacity));
        _corners = mesh._corners;
    } else {
        // Without a mask the sheet is laid down as it is: the clip as two triangles, equally
        // opaque throughout.
        const Vector2 from{float(clip.Left), float(clip.Top)};
        const Vector2 to{float(clip.Right), float(clip.Bottom)};
        for (const Vector2 corner : {from, {to.X, from.Y}, to, {from.X, to.Y}})
            _vertices.push_back(OnSheet(corner, opacity));
        _corners = {0, 1, 2, 0, 2, 3};
    }
}

bool Layer::IsNeeded(const PixelRect& area) const {
    return std::ranges::any_of(_places, [&](const auto& place) { return !Intersection(place, area).IsEmpty(); });
}

void Layer::Draw(Painter& painter, const PixelRect& area, const Painter::DrawPart& draw) const {
    if (_places.empty()) return draw(painter, area);
    // What no place has claimed yet. Each place takes its share out of every piece and leaves the
    // rest to the next, so where places overlap, as a corner and a faded end do, nothing is drawn
    // twice.
    std::vector<PixelRect> beside{area};
    for (const auto& place : _places) {
        // The exchange empties the list while the loop runs over the old pieces, so that the
        // remains can be collected in it.
        for (const auto& piece : std::exchange(beside, {})) {
            const PixelRect common = Intersection(piece, place);
            if (!common.IsEmpty()) {
                // Begin and end must get the same rectangle. The triangles are those of the whole
                // layer, not of this piece.
                painter.BeginLayer(common);
                draw(painter, common);
                painter.EndLayer(common, _vertices, _corners);
            }
            std::ranges::copy(Difference(piece, common), std::back_inserter(beside));
        }
    }
    for (const auto& piece : beside) draw(painter, piece);
}

}  // namespace Engine
