/*
 * Turns a graphic into coloured triangles in pixels and repeats only the steps that a change calls
 * for. Update compares the new place with the last one and has the graphic draw a new mesh if the
 * old one no longer fits. Then Resolve colours the mesh, or Move shifts the triangles that are
 * there, and FindAreas works out where they are seen. The old and the new areas both go into
 * Changes. Draw, Bounds and Covers depend on what the last Update left behind, so it has to come
 * first.
 */
#include "platform/canvas/DrawnGraphic.h"

#include "platform/canvas/Bitmap.h"
#include "platform/canvas/Coloring.h"
#include "platform/canvas/Graphic.h"

namespace Engine {

namespace {

constexpr float Tolerance = 0.01f;

// Most rows of a long list are far off. The next ones are prepared before they come into sight, a few in each frame, so
// that a page opens without a jerk.
constexpr float FarOff = 1000;
constexpr float OutOfSight = 300;  // not even its shadow can be seen
constexpr int MostPrepared = 20;

// Far enough out for any screen, near enough for whole numbers.
int Whole(float exact) { return int(std::clamp(exact, -1e6f, 1e6f)); }

// The tolerance keeps rounding errors from adding a row of pixels: 10.004 to 20.004 becomes 10 to
// 20, where a plain ceil would end at 21.
PixelRect PixelsAround(Vector2 from, Vector2 to) {
    return {Whole(std::floor(from.X + Tolerance)), Whole(std::floor(from.Y + Tolerance)),
            Whole(std::ceil(to.X - Tolerance)), Whole(std::ceil(to.Y - Tolerance))};
}

// Rounds inwards, for areas that must be filled entirely. A tiny gap is overlooked: 10.004 to
// 20.004 gives 10 to 20, not 11 to 20.
PixelRect PixelsInside(Vector2 from, Vector2 to) {
    return {Whole(std::ceil(from.X - Tolerance)), Whole(std::ceil(from.Y - Tolerance)),
            Whole(std::floor(to.X + Tolerance)), Whole(std::floor(to.Y + Tolerance))};
}

// Whether at least so many pixels of the canvas lie between it and what is seen.
bool IsBeyond(float allowance, const UIRect& rect, const Affine& toPixels, const SurfaceItem::View& view) {
    const Rect bounds = BoundsOf(rect, toPixels);
    const PixelRect& sight = view.Sight;
    // Allowances are given in units of the canvas: at a scale of 2, 300 of them are 600 pixels.
    allowance *= view.CanvasScale();
    // With an empty sight everything is beyond it, whatever the allowance.
    return sight.IsEmpty() || bounds.Right() + allowance < float(sight.Left) ||
           bounds.X - allowance > float(sight.Right) || bounds.Top() + allowance < float(sight.Top) ||
           bounds.Y - allowance > float(sight.Bottom);
}

// Starts inside out, so that the first point sets both ends. An empty box touches nothing; boxes
// that share only an edge do touch.
struct Box {
    Vector2 Least{INFINITY, INFINITY};
    Vector2 Most{-INFINITY, -INFINITY};

    void Add(Vector2 point) {
        Least = {std::min(Least.X, point.X), std::min(Least.Y, point.Y)};
        Most = {std::max(Most.X, point.X), std::max(Most.Y, point.Y)};
    }
    bool Touches(const Box& other) const {
        return Least.X <= other.Most.X && other.Least.X <= Most.X && Least.Y <= other.Most.Y && other.Least.Y <= Most.Y;
    }
};

// A gradient without alpha keys passes, since all_of is true for an empty list.
bool IsOpaque(const Graphic& graphic) {
    const auto& alphas = graphic.GetGradient().Alphas();
    return graphic.GetColor().A >= 1 && graphic.GradientIntensity() >= 1 &&
           std::all_of(alphas.begin(), alphas.end(), [](const AlphaKey& key) { return key.Value >= 1; });
}

}  // namespace

void DrawnGraphic::Update(const View& view, Changes& changes) {
    const UIRect& rect = _graphic->Rect();
    Place place{view.PlaceOf(rect), rect.Size(), view.Opacity, view.Clip};
    // Keeping the last transform makes the exact comparisons below work, so that a tiny difference
    // doesn't count as motion.
    if (IsNear(place.ToPixels, _place.ToPixels)) place.ToPixels = _place.ToPixels;
    // The flags may be taken before the early returns: these leave no mesh behind, and without one
    // a new mesh is drawn anyway.
    const bool hasNewMesh = std::exchange(_graphic->_hasNewMesh, false);
    const bool hasNewColors = std::exchange(_graphic->_hasNewColors, false);
    const auto addAreas = [&] { changes.Areas.insert(changes.Areas.end(), _areas.begin(), _areas.end()); };
    if (place.Opacity <= 0 || IsBeyond(FarOff, rect, place.ToPixels, view)) {
        // This must come before Forget, which empties the areas; otherwise the place that the
        // graphic leaves wouldn't be reported.
        addAreas();
        if (_mesh) Forget();
        return;
    }
    const bool isAheadOfTime = !_mesh && IsBeyond(OutOfSight, rect, place.ToPixels, view);
    // Only graphics out of sight are counted. The 21st waits for a later update; one that is in
    // sight is never put off.
    if (isAheadOfTime && ++changes.Prepared > MostPrepared) {
        changes.GoOn = true;
        return;
    }
    // MotionSince reads the new _place and the old _motion, so the one is exchanged before the
    // call and the other after it.
    const Place before = std::exchange(_place, place);
    const Affine drawn = std::exchange(_toPixels, place.ToPixels);
    const Motion motion = MotionSince(before);
    // A brisk motion can end just where the pixels already are. Then the sharp mesh still fits and
    // coming to rest needs no new one.
    const bool isInPlace = _mesh && _mesh->_isSharp && IsNear(drawn, place.ToPixels);
    const bool hasComeToRest = std::exchange(_motion, motion) != Motion::None && motion == Motion::None && !isInPlace;
    if (_mesh && !hasNewMesh && !hasNewColors && !hasComeToRest && !_isIncomplete && place == before) return;

    const bool isSharp = motion != Motion::Gentle;
    const bool needsMesh = !_mesh || hasNewMesh || hasComeToRest || _isIncomplete || !place.IsAsLargeAs(before) ||
                           _mesh->_isSharp != isSharp;
    if (needsMesh) {
        Mesh mesh(place.ToPixels, view.CanvasScale(), isSharp);
        _graphic->Draw(mesh);
        _isIncomplete = mesh._isIncomplete;
        // An incomplete mesh is taken only when there is none yet. Otherwise the old one stays on
        // show, and _isIncomplete makes the next update try again.
        if (!_mesh || !_isIncomplete) _mesh = std::move(mesh);
    }
    // All that moves together goes on by the same whole pixels.
    if (motion == Motion::Brisk) {
        // Steps are counted from where the mesh was made, so errors don't add up: from 10.25 to 14
        // is 3.75, rounded to 4, and it is drawn at 14.25, as sharp as before.
        const Vector2 start = _mesh->_toScreen.Origin;
        const Vector2 since = place.ToPixels.Origin - start;
        _toPixels.Origin = start + Vector2{std::round(since.X), std::round(since.Y)};
    }
    // Here the areas are still those of the last drawing; the call after FindAreas adds the new
    // ones.
    addAreas();
    // Shifting is enough while mesh, colours and opacity stay the same. If only the clip has
    // changed, the way is zero and FindAreas does the rest.
    if (needsMesh || hasNewColors || _parts.empty() || place.Opacity != before.Opacity)
        Resolve();
    else
        Move(_toPixels.Origin - drawn.Origin);
    FindAreas();
    addAreas();
    changes.GoOn |= motion != Motion::None || _isIncomplete;
}

// The first step decides: 1.2 pixels along either axis is brisk, 0.6 is gentle. After that the
// kind stays until the graphic rests, so that it doesn't change its look while slowing down; only
// a change of size or axes makes it gentle midway.
DrawnGraphic::Motion DrawnGraphic::MotionSince(const Place& before) const {
    if (!_mesh || _place.ToPixels == before.ToPixels) return Motion::None;
    if (!_place.IsAsLargeAs(before)) return Motion::Gentle;
    if (_motion != Motion::None) return _motion;
    const Vector2 way = _place.ToPixels.Origin - before.ToPixels.Origin;
    return std::max(std::abs(way.X), std::abs(way.Y)) >= 1 ? Motion::Brisk : Motion::Gentle;
}
void DrawnGraphic::Move(Vector2 way) {
    for (auto& part : _parts) {
        for (auto& vertex : part.Vertices) {
            vertex.X += way.X;
            vertex.Y += way.Y;
        }
    }
}

void DrawnGraphic::Resolve() {
    _parts.clear();
    // A copy, because cutting works on the vertices and the mesh must stay as it is for the next
    // change of colours.
    auto vertices = _mesh->_vertices;
    uint32_t start = 0;
    for (const auto& part : _mesh->_parts) {
        // Each part's corners run from the end of the part before it up to its own End.
        const Coloring coloring(*_graphic, _place.Opacity, part.UsesOwnColors, part.UsesOwnOpacity);
        std::vector<uint32_t> corners(_mesh->_corners.begin() + start, _mesh->_corners.begin() + part.End);
        start = part.End;
        coloring.CutAtBends(vertices, corners);

        Part& resolved = _parts.emplace_back(Part{part.Texture, {}, {}});
        // Made after the cut, so that it has room for every vertex that the corners can name by
        // then.
        std::vector<int> known(vertices.size(), -1);
        const bool hasSteps = coloring.HasSteps();
        float middle = 0;
        for (size_t i = 0; i < corners.size(); ++i) {
            const uint32_t corner = corners[i];
            if (i % 3 == 0)
                middle = coloring.MiddleOf(vertices[corner], vertices[corners[i + 1]], vertices[corners[i + 2]]);
            // Corners share a vertex unless the gradient has steps. Then a point on a step needs
            // another colour in the triangle on its other side, so two triangles with a common
            // edge get 6 vertices instead of 4.
            if (known[corner] < 0 || hasSteps) {
                known[corner] = int(resolved.Vertices.size());
                resolved.Vertices.push_back(
                    ToPixels(vertices[corner], coloring.Of(vertices[corner], middle), part.Texture.Size()));
            }
            resolved.Corners.push_back(uint32_t(known[corner]));
        }
    }
}

PixelVertex DrawnGraphic::ToPixels(const MeshVertex& vertex, Color color, Vector2 pictureSize) const {
    const Vector2 at = _toPixels.Apply(vertex.Position);
    const Vector2 point = vertex.PicturePoint * pictureSize;
    const float alpha = Clamp01(color.A) * 255;
    return {at.X,    at.Y,   Clamp01(color.R) * alpha, Clamp01(color.G) * alpha, Clamp01(color.B) * alpha, alpha,
            point.X, point.Y};
}

void DrawnGraphic::FindAreas() {
    _areas.clear();
    _bounds = {};
    const auto add = [&](const Box& box) {
        const PixelRect area = Intersection(PixelsAround(box.Least, box.Most), _place.Clip);
        if (area.IsEmpty()) return;
        _areas.push_back(area);
        _bounds = Union(_bounds, area);
    };
    Box box;
    for (const auto& part : _parts) {
        for (size_t i = 0; i < part.Corners.size(); i += 3) {
            Box triangle;
            for (const uint32_t corner : {part.Corners[i], part.Corners[i + 1], part.Corners[i + 2]})
                triangle.Add({part.Vertices[corner].X, part.Vertices[corner].Y});
            // In a scattered mesh a triangle away from the current box starts a new area. The
            // first one of a part joins without this test, as the box may still be empty.
            if (_mesh->_isScattered && i > 0 && !box.Touches(triangle)) add(std::exchange(box, {}));
            box.Add(triangle.Least);
            box.Add(triangle.Most);
        }
    }
    // The last box is still open here. Without any triangles it is inside out, which makes an
    // empty area that isn't kept.
    add(box);

    _solid = {};
    const Rect solid = _mesh->_solid;
    const bool isNowhere = solid.Width <= 0 || solid.Height <= 0;  // between round ends, say
    // Covers may only say yes where every pixel is fully opaque, so one doubtful condition leaves
    // _solid empty.
    if (_place.Opacity < 1 || !IsOpaque(*_graphic) || !_mesh->IsSharp() || isNowhere) return;
    const Vector2 corner = _toPixels.Apply({solid.X, solid.Y});
    const Vector2 opposite = _toPixels.Apply({solid.Right(), solid.Top()});
    // An axis of the transform can point the other way, so the corners are put in order first.
    _solid = Intersection(PixelsInside({std::min(corner.X, opposite.X), std::min(corner.Y, opposite.Y)},
                                       {std::max(corner.X, opposite.X), std::max(corner.Y, opposite.Y)}),
                          _place.Clip);
}

void DrawnGraphic::Draw(Painter& painter, const PixelRect& area) const {
    // The bounds already lie within the clip of the place, so this keeps to that clip, too.
    const PixelRect seen = Intersection(area, _bounds);
    if (seen.IsEmpty()) return;
    painter.SetClip(seen);
    for (const auto& part : _parts) painter.Draw(part.Vertices, part.Corners, part.Texture.Points().get());
}

Graphic* DrawnGraphic::Touched(Vector2 point) {
    const UIRect& rect = _graphic->Rect();
    const Affine& toCanvas = rect.ToCanvas();
    // A transform that squeezes the graphic to a line or a point has no inverse; the check must
    // come before Inverse is called.
    const bool isFlat = toCanvas.XAxis.X * toCanvas.YAxis.Y == toCanvas.XAxis.Y * toCanvas.YAxis.X;
    const bool isHit =
        _graphic->TakesTouches() && !isFlat && rect.LocalRect().Contains(toCanvas.Inverse().Apply(point));
    return isHit ? _graphic : nullptr;
}

}  // namespace Engine
