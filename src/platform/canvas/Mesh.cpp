/*
 * Gathers triangles in one list of vertices and one of corner numbers, and builds shapes whose
 * edges fade over a pixel of the screen. The shape methods end in AddTriangles, which starts a new
 * part where the picture or the kind of colours changes, so UseOwnColors and UseOwnOpacity count
 * only for what is added after them. RoundRect makes outlines with a number of steps that follows
 * from the mesh's scale, and two of them fit together in AddBand only if their steps are equal.
 * CutTriangles works on plain lists, outside of a mesh.
 */
#include "platform/canvas/Mesh.h"

#include <numbers>

namespace Engine {

namespace {

// Where two lines meet that run so far outside of the edges before and after a corner.
Vector2 Outwards(Vector2 before, Vector2 after, float beforeDistance, float afterDistance) {
    // Finds the point that lies beforeDistance along the normal `before` and afterDistance along
    // `after`, both of length 1. For (0, 1) and (1, 0) with 0.5 each the determinant is -1 and the
    // point (0.5, 0.5).
    const float determinant = before.X * after.Y - before.Y * after.X;
    // Lines that are almost parallel meet far away or nowhere, so the step straight out from the
    // first edge is taken instead.
    if (std::abs(determinant) < 0.05f) return before * beforeDistance;
    const Vector2 corner = Vector2{after.Y * beforeDistance - before.Y * afterDistance,
                                   before.X * afterDistance - after.X * beforeDistance} /
                           determinant;
    constexpr float Longest = 2;  // at a sharp tip
    return corner / std::max(1.0f, corner.Length() / Longest);
}

bool IsAlongAnAxis(Vector2 vector) {
    const float length = vector.Length();
    // The small share forgives what rounding leaves behind after a turn by 90 degrees.
    return length > 0 && std::min(std::abs(vector.X), std::abs(vector.Y)) < length * 1e-4f;
}

// The radius of a corner that shares a side with another one, so that both find room there.
float RadiusBeside(float other, float radius, float outwards, float halfSide) {
    radius = std::max(0.0f, radius + outwards);
    other = std::max(0.0f, other + outwards);
    // Without `outwards`, radii of 10 and 30 on a side of 20 become 2 * 10 * 10 / 40 = 5 and,
    // asked the other way round, 15. Together they fill the side exactly.
    return radius + other > 2 * halfSide ? 2 * halfSide * radius / (radius + other) : radius;
}

MeshVertex Between(const MeshVertex& from, const MeshVertex& to, float share) {
    return {Lerp(from.Position, to.Position, share), Lerp(from.Tint, to.Tint, share),
            Lerp(from.PicturePoint, to.PicturePoint, share)};
}

}  // namespace

Vector2 Mesh::Pixel() const {
    const Vector2 scale = Scale();
    // The limit avoids a division by 0 when something is scaled to nothing; a pixel then measures
    // 1000 units.
    return {1 / std::max(scale.X, 1e-3f), 1 / std::max(scale.Y, 1e-3f)};
}

bool Mesh::IsSharp() const { return _isSharp && IsAlongAnAxis(_toScreen.XAxis) && IsAlongAnAxis(_toScreen.YAxis); }

Rect Mesh::Sharpened(Rect place) const {
    if (!IsSharp()) return place;
    const Vector2 corner = _toScreen.Apply({place.X, place.Y});
    const Vector2 opposite = _toScreen.Apply({place.Right(), place.Top()});
    // The size is rounded for itself, so that equal things remain equal; nothing vanishes by it.
    const auto rounded = [](float size) { return std::abs(size) < 1 ? std::copysign(1.0f, size) : std::round(size); };
    const Vector2 from{std::round(corner.X), std::round(corner.Y)};
    // A place from 10.4 with a size of 5.3 goes from 10 to 15. Rounding both ends would make it 10
    // to 16, but 10 to 15 for the same thing at 10.0. The sign of the size stays, so what is
    // mirrored remains so.
    const Vector2 to = from + Vector2{rounded(opposite.X - corner.X), rounded(opposite.Y - corner.Y)};
    const Affine back = _toScreen.Inverse();
    const Vector2 start = back.Apply(from);
    const Vector2 end = back.Apply(to);
    return {start.X, start.Y, end.X - start.X, end.Y - start.Y};
}

void Mesh::AddTriangles(const std::vector<MeshVertex>& vertices, const std::vector<uint32_t>& corners,
                        const Picture& picture) {
    const auto first = uint32_t(_vertices.size());
    _vertices.insert(_vertices.end(), vertices.begin(), vertices.end());
    for (const uint32_t corner : corners) _corners.push_back(first + corner);
    // Only the last part is compared, since joining an earlier one would change the order of
    // drawing. A part begins where the one before it ends: 6 corners and then 3 with another
    // picture give the ends 6 and 9.
    const bool isOfSameKind = !_parts.empty() && _parts.back().Texture == picture &&
                              _parts.back().UsesOwnColors == _usesOwnColors &&
                              _parts.back().UsesOwnOpacity == _usesOwnOpacity;
    if (!isOfSameKind) _parts.push_back({picture, _usesOwnColors, _usesOwnOpacity, 0});
    _parts.back().End = uint32_t(_corners.size());
}

void Mesh::AddRect(Rect place, const Picture& picture, Rect part, Color tint) {
    // The upper edge of the place gets part.Y, because places grow upwards but picture points
    // downwards.
    AddTriangles({{{place.X, place.Top()}, tint, {part.X, part.Y}},
                  {{place.Right(), place.Top()}, tint, {part.Right(), part.Y}},
                  {{place.Right(), place.Y}, tint, {part.Right(), part.Top()}},
                  {{place.X, place.Y}, tint, {part.X, part.Top()}}},
                 {0, 1, 2, 0, 2, 3}, picture);
}

void Mesh::AddArea(const std::vector<Vector2>& outline, Color tint) {
    std::vector<MeshVertex> vertices;
    for (const Vector2 point : outline) vertices.push_back({point, tint, {}});
    // From side to side, which makes fewer slivers than a fan.
    std::vector<uint32_t> corners;
    // Five points give (0, 1, 4), (1, 3, 4) and (1, 2, 3).
    for (uint32_t low = 0, high = uint32_t(outline.size()) - 1; low + 1 < high; ++low, --high) {
        corners.insert(corners.end(), {low, low + 1, high});
        if (low + 2 < high) corners.insert(corners.end(), {low + 1, high - 1, high});
    }
    AddTriangles(vertices, corners);
}

void Mesh::AddStrip(const std::vector<MeshVertex>& from, const std::vector<MeshVertex>& to) {
    std::vector<MeshVertex> vertices;
    std::vector<uint32_t> corners;
    for (uint32_t i = 0; i < from.size(); ++i) {
        vertices.push_back(from[i]);
        vertices.push_back(to[i]);
        const uint32_t end = 2 * i;
        // The two lines alternate, from[i] at 2 * i and to[i] right behind it. For i = 1 the
        // triangles are (0, 1, 2) and (2, 1, 3).
        if (i > 0) corners.insert(corners.end(), {end - 2, end - 1, end, end, end - 1, end + 1});
    }
    AddTriangles(vertices, corners);
}

void Mesh::AddBand(const std::vector<Vector2>& from, Color fromTint, const std::vector<Vector2>& to, Color toTint) {
    const auto line = [](const std::vector<Vector2>& outline, Color tint) {
        std::vector<MeshVertex> vertices;
        for (const Vector2 point : outline) vertices.push_back({point, tint, {}});
        // The first point comes once more, so that the band closes between the last corner and the
        // first.
        vertices.push_back(vertices.front());
        return vertices;
    };
    AddStrip(line(from, fromTint), line(to, toTint));
}

void Mesh::AddCutout(const std::vector<CutCorner>& corners, Rect place, const Picture& picture, Rect part, Color tint) {
    const Vector2 scale = Scale();
    const auto edge = [&](const CutCorner& from, const CutCorner& to) { return (to.Position - from.Position) * scale; };
    std::vector<CutCorner> outline;  // without corners that lie in the same place
    // Lengths are in pixels of the screen. An edge without length has no direction to be at right
    // angles to. Of corners in one place the last stays, and with it the IsHard for the edge that
    // really goes on from there.
    for (size_t i = 0; i < corners.size(); ++i)
        if (edge(corners[i], corners[(i + 1) % corners.size()]).Length() > 0.01f) outline.push_back(corners[i]);
    const size_t count = outline.size();
    if (count < 3) return;

    std::vector<MeshVertex> vertices;
    const auto add = [&](Vector2 point, float alpha) {
        const Vector2 onPicture{part.X + (point.X - place.X) / place.Width * part.Width,
                                part.Y + (place.Top() - point.Y) / place.Height * part.Height};
        vertices.push_back({point, tint.WithAlpha(tint.A * alpha), onPicture});
    };
    // Half a pixel inwards and half a pixel outwards make one pixel of fading. With 0 the corner
    // only slides along the hard edge, so no gap opens towards the neighbouring area.
    const auto fade = [](const CutCorner& corner) { return corner.IsHard ? 0.0f : 0.5f; };
    for (size_t i = 0; i < count; ++i) {
        const CutCorner& before = outline[(i + count - 1) % count];
        const CutCorner& corner = outline[i];
        // At right angles to the edges as they are seen on the screen.
        const Vector2 arriving = edge(before, corner);
        const Vector2 leaving = edge(corner, outline[(i + 1) % count]);
        // Clockwise with y upwards, a left turn points outwards: the upper edge (1, 0) gives (0,
        // 1). The arriving edge fades as the corner before says, where it begins. Pixel() leads
        // from the screen back to units.
        const Vector2 outwards =
            Outwards(Vector2{-arriving.Y, arriving.X} / arriving.Length(),
                     Vector2{-leaving.Y, leaving.X} / leaving.Length(), fade(before), fade(corner)) *
            Pixel();
        add(corner.Position - outwards, 1);
        add(corner.Position + outwards, 0);
    }
    std::vector<uint32_t> triangles;
    // Even numbers are inner points, odd ones the clear points outside. The inside is a fan from
    // point 0, which works only because the outline is convex.
    for (uint32_t i = 0; i < count; ++i) {
        const uint32_t next = uint32_t((i + 1) % count);
        if (!outline[i].IsHard)
            triangles.insert(triangles.end(), {2 * i, 2 * i + 1, 2 * next, 2 * next, 2 * i + 1, 2 * next + 1});
        if (i >= 2) triangles.insert(triangles.end(), {0, 2 * (i - 1), 2 * i});
    }
    AddTriangles(vertices, triangles, picture);
}

void CutTriangles(std::vector<MeshVertex>& vertices, std::vector<uint32_t>& corners, std::vector<float> sides) {
    const auto isBefore = [&](uint32_t corner) { return sides[corner] < 0; };
    std::vector<uint32_t> cut;
    cut.reserve(corners.size() * 2);
    for (size_t i = 0; i < corners.size(); i += 3) {
        std::array<uint32_t, 3> triangle{corners[i], corners[i + 1], corners[i + 2]};
        const auto before = std::ranges::count_if(triangle, isBefore);
        // A corner exactly on the line counts as behind it, so a triangle that merely touches the
        // line from there stays whole.
        if (before == 0 || before == 3) {
            cut.insert(cut.end(), triangle.begin(), triangle.end());
            continue;
        }
        // The corner that is alone on its side comes first.
        while (isBefore(triangle[0]) != (before == 1))
            std::rotate(triangle.begin(), triangle.begin() + 1, triangle.end());
        // The two sides differ in sign here, so the divisor can't be 0. With -1 and 3 the share is
        // -1 / -4 = 0.25. `sides` grows along with the vertices, so that the same number serves
        // for both.
        const auto crossing = [&](uint32_t alone, uint32_t other) {
            vertices.push_back(Between(vertices[alone], vertices[other], sides[alone] / (sides[alone] - sides[other])));
            sides.push_back(0);
            return uint32_t(vertices.size() - 1);
        };
        const uint32_t toSecond = crossing(triangle[0], triangle[1]);
        const uint32_t toThird = crossing(triangle[0], triangle[2]);
        cut.insert(cut.end(), {triangle[0], toSecond, toThird, toSecond, triangle[1], triangle[2], toSecond,
                               triangle[2], toThird});
    }
    corners = std::move(cut);
}

RoundRect::RoundRect(Rect place, const Corners& corners, const Mesh& mesh)
    : _place(place), _radii{corners.TopLeft, corners.TopRight, corners.BottomRight, corners.BottomLeft} {
    // Where two corners have no room beside each other, all become smaller.
    float share = 1;
    for (int corner = 0; corner < 4; ++corner) {
        const float side = corner % 2 == 0 ? place.Width : place.Height;
        const float both = std::max(0.0f, _radii[corner]) + std::max(0.0f, _radii[(corner + 1) % 4]);
        // Radii of 20 and 20 on a side of 30 give 30 / 40 = 0.75, so 15 each. The smallest share
        // counts for all four corners.
        if (both > side) share = std::min(share, std::max(0.0f, side) / both);
    }
    float most = 0;
    for (float& radius : _radii) most = std::max(most, radius = std::max(0.0f, radius) * share);
    const Vector2 scale = mesh.Scale();
    const float pixels = most * std::max(scale.X, scale.Y);
    // 100 pixels of radius give 18 steps. Without any round corner, 0 steps leave one point for
    // each.
    _steps = most > 0 ? std::clamp(int(std::ceil(1.8f * std::sqrt(pixels))), 2, 24) : 0;
}

float RoundRect::DistanceTo(Vector2 point) const {
    const Vector2 way = point - _place.Center();
    const int corner = way.Y >= 0 ? (way.X >= 0 ? 1 : 0) : (way.X >= 0 ? 2 : 3);
    const float radius = _radii[corner];
    // Measured from the centre of the corner's arc. In a place of 100 by 60 with radius 10, the
    // middle has (-40, -20), which gives 0 - 20 - 10 = -30, the way to the upper edge.
    const Vector2 beyond{std::abs(way.X) - _place.Width / 2 + radius, std::abs(way.Y) - _place.Height / 2 + radius};
    const float outside = Vector2{std::max(0.0f, beyond.X), std::max(0.0f, beyond.Y)}.Length();
    return outside + std::min(0.0f, std::max(beyond.X, beyond.Y)) - radius;
}

std::vector<Vector2> RoundRect::Outline(Vector2 outwards) const {
    std::vector<Vector2> points;
    // What shrinks by more than half a side collapses in the middle instead of turning inside out.
    const Vector2 half{std::max(0.0f, _place.Width / 2 + outwards.X), std::max(0.0f, _place.Height / 2 + outwards.Y)};
    for (const int corner : {1, 2, 3, 0}) {  // the upper edge lies between the last point and the first
        const Vector2 side{corner == 0 || corner == 3 ? -1.0f : 1.0f, corner < 2 ? 1.0f : -1.0f};
        // `corner ^ 1` is the neighbour along the width, `3 - corner` the one along the height.
        const Vector2 radius{RadiusBeside(_radii[corner ^ 1], _radii[corner], outwards.X, half.X),
                             RadiusBeside(_radii[3 - corner], _radii[corner], outwards.Y, half.Y)};
        // Where two corners meet, they end in one point: where they overlap by a hair, a line shines through.
        const auto straight = [](float length) { return std::abs(length) < 1e-3f ? 0 : length; };
        const Vector2 middle =
            _place.Center() + side * Vector2{straight(half.X - radius.X), straight(half.Y - radius.Y)};
        // The steps are walked for a radius of 0 too: points pile up, but their number stays the
        // same, which AddBand needs.
        for (int step = 0; step <= _steps; ++step) {
            const float turned = _steps == 0 ? 0 : float(step) / float(_steps);
            const float angle = turned * std::numbers::pi_v<float> / 2;
            const float ahead = std::sin(angle);
            const float aside = std::max(0.0f, std::cos(angle));
            // Odd corners begin at the upper or lower edge, even ones at the right or left, so
            // sine and cosine change places to keep going clockwise.
            const Vector2 direction = corner % 2 == 1 ? Vector2{ahead, aside} : Vector2{aside, ahead};
            points.push_back(middle + side * direction * radius);
        }
    }
    return points;
}

}  // namespace Engine
