#include "platform/canvas/DrawnGraphic.h"

#include "platform/canvas/Bitmap.h"
#include "platform/canvas/Graphic.h"
#include "platform/canvas/ScrolledPart.h"

namespace Engine {

namespace {

Color Times(Color a, Color b) { return {a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A}; }

// The colours that a graphic gives to the corners of its mesh.
class Coloring {
public:
    Coloring(const Graphic& graphic, float opacity, bool usesOwnColors, bool usesOwnOpacity)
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

    // Of the corner of a triangle in whose middle the gradient is at `neighbour`.
    Color Of(const MeshVertex& vertex, float neighbour) const {
        const Color color = Times(vertex.Tint, _color);
        return _hasGradient ? Times(color, _gradient.At(PlaceOf(vertex), neighbour)) : color;
    }

    float MiddleOf(const MeshVertex& a, const MeshVertex& b, const MeshVertex& c) const {
        return _hasGradient ? (PlaceOf(a) + PlaceOf(b) + PlaceOf(c)) / 3 : 0;
    }

    // Neighbouring triangles may have different colours where they touch.
    bool HasSteps() const { return _hasGradient && _gradient.HasSteps(); }

    // Cuts triangles along the lines where the gradient bends, since colours run straight inside a triangle.
    void CutAtBends(std::vector<MeshVertex>& vertices, std::vector<uint32_t>& corners) const {
        if (!_hasGradient) return;
        for (const float bend : _gradient.Bends()) {
            std::vector<float> sides;
            for (const auto& vertex : vertices) sides.push_back(PlaceOf(vertex) - bend);
            CutTriangles(vertices, corners, std::move(sides));
        }
    }

private:
    // How far along the gradient a point lies, from 0 to 1 over the whole rectangle.
    float PlaceOf(const MeshVertex& vertex) const {
        const Vector2 way = (vertex.Position - _middle) * _step;
        return Clamp01(0.5f + way.X + way.Y);
    }

    const Gradient& _gradient;
    bool _hasGradient;
    Color _color;
    Vector2 _middle;
    Vector2 _step;
};

constexpr float Tolerance = 0.01f;

// Far enough out for any screen, near enough for whole numbers.
int Whole(float exact) { return int(std::clamp(exact, -1e6f, 1e6f)); }

PixelRect PixelsAround(Vector2 from, Vector2 to) {
    return {Whole(std::floor(from.X + Tolerance)), Whole(std::floor(from.Y + Tolerance)),
            Whole(std::ceil(to.X - Tolerance)), Whole(std::ceil(to.Y - Tolerance))};
}

PixelRect PixelsInside(Vector2 from, Vector2 to) {
    return {Whole(std::ceil(from.X - Tolerance)), Whole(std::ceil(from.Y - Tolerance)),
            Whole(std::floor(to.X + Tolerance)), Whole(std::floor(to.Y + Tolerance))};
}

// So far away from what is seen of it that not even its shadow can be seen: most rows of a long list.
bool IsFarOff(const UIRect& rect, const Affine& toScreen, const PixelRect& sight, float canvasScale) {
    const Rect place = rect.LocalRect();
    const Vector2 middle = toScreen.Apply(place.Center());
    const Vector2 reach{std::abs(toScreen.XAxis.X) * place.Width + std::abs(toScreen.YAxis.X) * place.Height,
                        std::abs(toScreen.XAxis.Y) * place.Width + std::abs(toScreen.YAxis.Y) * place.Height};
    const float allowance = 1000 * canvasScale;
    return sight.IsEmpty() || middle.X + reach.X / 2 + allowance < float(sight.Left) ||
           middle.X - reach.X / 2 - allowance > float(sight.Right) ||
           middle.Y + reach.Y / 2 + allowance < float(sight.Top) ||
           middle.Y - reach.Y / 2 - allowance > float(sight.Bottom);
}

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

bool IsOpaque(const Graphic& graphic) {
    const auto& alphas = graphic.GetGradient().Alphas();
    return graphic.GetColor().A >= 1 && graphic.GradientIntensity() >= 1 &&
           std::all_of(alphas.begin(), alphas.end(), [](const AlphaKey& key) { return key.Value >= 1; });
}

}  // namespace

void DrawnGraphic::Update(Graphic& graphic, View view, const PixelRect& sight, float canvasScale,
                          std::vector<PixelRect>& damage) {
    if (IsNear(view.ToScreen, _view.ToScreen)) view.ToScreen = _view.ToScreen;
    const bool hasNewMesh = std::exchange(graphic._hasNewMesh, false);
    const bool hasNewColors = std::exchange(graphic._hasNewColors, false);
    const auto addDamage = [&] { damage.insert(damage.end(), _areas.begin(), _areas.end()); };
    if (view.Opacity <= 0 || IsFarOff(graphic.Rect(), view.ToScreen, sight, canvasScale)) {
        addDamage();
        if (_mesh) *this = {};
        return;
    }
    const bool wasMoving = _isMoving;
    const View old = std::exchange(_view, view);
    const Affine drawn = std::exchange(_toScreen, view.ToScreen);
    _isMoving = _mesh && view.ToScreen != old.ToScreen;
    const bool isInPlace = _mesh && _mesh->_isSharp && IsNear(drawn, view.ToScreen);
    const bool hasComeToRest = wasMoving && !_isMoving && !isInPlace;
    if (_mesh && !hasNewMesh && !hasNewColors && !hasComeToRest && !_isIncomplete && view == old) return;

    const bool isAsLarge =
        view.Size == old.Size && view.ToScreen.XAxis == old.ToScreen.XAxis && view.ToScreen.YAxis == old.ToScreen.YAxis;
    const Vector2 way = view.ToScreen.Origin - old.ToScreen.Origin;
    const bool setsOffBriskly = !wasMoving && std::max(std::abs(way.X), std::abs(way.Y)) >= 1;
    _isBrisk = _isMoving && isAsLarge && (_isBrisk || setsOffBriskly);
    const bool isSharp = !_isMoving || _isBrisk;
    const bool needsMesh =
        !_mesh || hasNewMesh || !isAsLarge || hasComeToRest || _isIncomplete || _mesh->_isSharp != isSharp;
    if (needsMesh) {
        Mesh mesh(view.ToScreen, canvasScale, isSharp);
        graphic.Draw(mesh);
        _isIncomplete = mesh._isIncomplete;
        if (!_mesh || !_isIncomplete) _mesh = std::move(mesh);
    }
    // All that moves together goes on by the same whole pixels.
    if (_isBrisk) {
        const Vector2 start = _mesh->_toScreen.Origin;
        const Vector2 since = view.ToScreen.Origin - start;
        _toScreen.Origin = start + Vector2{std::round(since.X), std::round(since.Y)};
    }
    addDamage();
    if (needsMesh || hasNewColors || _parts.empty() || view.Opacity != old.Opacity)
        Resolve(graphic);
    else
        Move(_toScreen.Origin - drawn.Origin);
    FindAreas(IsOpaque(graphic) && view.Opacity >= 1);
    addDamage();
}

void DrawnGraphic::Move(Vector2 way) {
    for (auto& part : _parts) {
        for (auto& vertex : part.Vertices) {
            vertex.X += way.X;
            vertex.Y += way.Y;
        }
    }
}

void DrawnGraphic::Resolve(const Graphic& graphic) {
    _parts.clear();
    auto vertices = _mesh->_vertices;
    uint32_t start = 0;
    for (const auto& part : _mesh->_parts) {
        const Coloring coloring(graphic, _view.Opacity, part.UsesOwnColors, part.UsesOwnOpacity);
        std::vector<uint32_t> corners(_mesh->_corners.begin() + start, _mesh->_corners.begin() + part.End);
        start = part.End;
        coloring.CutAtBends(vertices, corners);

        Part& resolved = _parts.emplace_back(Part{part.Texture, {}, {}});
        std::vector<int> known(vertices.size(), -1);
        const bool hasSteps = coloring.HasSteps();
        float middle = 0;
        for (size_t i = 0; i < corners.size(); ++i) {
            const uint32_t corner = corners[i];
            if (i % 3 == 0)
                middle = coloring.MiddleOf(vertices[corner], vertices[corners[i + 1]], vertices[corners[i + 2]]);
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
    const Vector2 at = _toScreen.Apply(vertex.Position);
    const Vector2 point = vertex.PicturePoint * pictureSize;
    const float alpha = Clamp01(color.A) * 255;
    return {at.X,    at.Y,   Clamp01(color.R) * alpha, Clamp01(color.G) * alpha, Clamp01(color.B) * alpha, alpha,
            point.X, point.Y};
}

void DrawnGraphic::FindAreas(bool isOpaque) {
    _areas.clear();
    _bounds = {};
    const auto add = [&](const Box& box) {
        const PixelRect area = Intersection(PixelsAround(box.Least, box.Most), _view.Clip);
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
            if (_mesh->_isScattered && i > 0 && !box.Touches(triangle)) add(std::exchange(box, {}));
            box.Add(triangle.Least);
            box.Add(triangle.Most);
        }
    }
    add(box);

    _solid = {};
    const Rect solid = _mesh->_solid;
    const bool isNowhere = solid.Width <= 0 || solid.Height <= 0;  // between round ends, say
    if (!isOpaque || !_mesh->IsSharp() || isNowhere) return;
    const Vector2 corner = _toScreen.Apply({solid.X, solid.Y});
    const Vector2 opposite = _toScreen.Apply({solid.Right(), solid.Top()});
    _solid = Intersection(PixelsInside({std::min(corner.X, opposite.X), std::min(corner.Y, opposite.Y)},
                                       {std::max(corner.X, opposite.X), std::max(corner.Y, opposite.Y)}),
                          _view.Clip);
}

void DrawnGraphic::Draw(Painter& painter, const PixelRect& area) const {
    const PixelRect seen = Intersection(area, _bounds);
    if (seen.IsEmpty()) return;
    painter.SetClip(seen);
    for (const auto& part : _parts) painter.Draw(part.Vertices, part.Corners, part.Texture.Points().get());
}

}  // namespace Engine
