#include "platform/canvas/MemoryPainter.h"

#include <SDL_image.h>

#include "base/SideWork.h"
#include "platform/canvas/Bitmap.h"
#include "platform/canvas/Brushes.h"

namespace Engine {

namespace {

bool IsNear(float a, float b) { return std::abs(a - b) < 1e-3f; }

// A value that runs evenly over a triangle.
template <class T>
struct Plane {
    T AtOrigin, StepX, StepY;

    T At(float x, float y) const { return AtOrigin + StepX * x + StepY * y; }
};

// The line from one corner down to another.
struct Side {
    Side(const PixelVertex& from, const PixelVertex& to)
        : X(from.X), Y(from.Y), Slope(to.Y > from.Y ? (to.X - from.X) / (to.Y - from.Y) : 0) {}

    float At(float y) const { return X + (y - Y) * Slope; }

    float X, Y, Slope;
};

// The first pixel whose middle doesn't lie before this place.
int FirstPixel(float place, int least, int most) {
    const float exact = std::clamp(place - 0.5f, float(least), float(most));
    const int whole = int(exact);
    return whole + int(float(whole) < exact);
}

// The colours of a triangle: what each of its pixels is painted with.
class Paint {
public:
    // Without a texture it is painted in its colours.
    Paint(const PixelVertex& a, const PixelVertex& b, const PixelVertex& c, float area, const Brushes::Texture* texture)
        : _texture(texture) {
        const auto plane = [&]<class T>(T atA, T atB, T atC) {
            const T toB = (atB - atA) / area;
            const T toC = (atC - atA) / area;
            const T stepX = toB * (c.Y - a.Y) - toC * (b.Y - a.Y);
            const T stepY = toC * (b.X - a.X) - toB * (c.X - a.X);
            return Plane<T>{atA - stepX * a.X - stepY * a.Y, stepX, stepY};
        };
        const auto color = [](const PixelVertex& vertex) {
            return Brushes::Channels{vertex.B, vertex.G, vertex.R, vertex.A};
        };
        _color = plane(color(a), color(b), color(c));
        const Brushes::Channels step = _color.StepX;
        _isEvenAlongLines = IsNear(0, std::abs(step[0]) + std::abs(step[1]) + std::abs(step[2]) + std::abs(step[3]));
        if (!texture) return;
        _u = plane(a.U, b.U, c.U);
        _v = plane(a.V, b.V, c.V);
        const bool isAsLarge = IsNear(_u.StepX, 1) && IsNear(_v.StepY, 1) && IsNear(_u.StepY, 0) && IsNear(_v.StepX, 0);
        const bool isInStep =
            IsNear(_u.AtOrigin, std::round(_u.AtOrigin)) && IsNear(_v.AtOrigin, std::round(_v.AtOrigin));
        _isCopied = _isEvenAlongLines && isAsLarge && isInStep;
    }

    // Paints pixels of one line, the middle of the first being at (x, y).
    void DrawLine(uint32_t* pixels, int count, float x, float y) const {
        const Brushes::Channels color = _color.At(x, y);
        if (_texture)
            DrawTexture(pixels, count, {_u.At(x, y), _v.At(x, y), _u.StepX, _v.StepX}, color);
        else if (_isEvenAlongLines)
            Brushes::Fill(pixels, count, color);
        else
            Brushes::Fill(pixels, count, color, _color.StepX);
    }

private:
    void DrawTexture(uint32_t* pixels, int count, Brushes::Way way, Brushes::Channels color) const {
        const auto [points, width, height, isOpaque] = *_texture;
        const int column = int(std::floor(way.U));
        const int row = int(std::floor(way.V));
        const bool isInside = column >= 0 && row >= 0 && column + count <= width && row < height;
        if (_isCopied && isInside)
            Brushes::Copy(pixels, count, points + ptrdiff_t(row) * width + column, color, isOpaque);
        else
            Brushes::Draw(pixels, count, *_texture, way, color, _color.StepX);
    }

    const Brushes::Texture* _texture;
    Plane<Brushes::Channels> _color;
    Plane<float> _u{};
    Plane<float> _v{};
    bool _isEvenAlongLines;
    bool _isCopied = false;  // the texture's points lie exactly on the pixels
};

}  // namespace

MemoryPainter::MemoryPainter(int width, int height)
    : _width(width),
      _height(height),
      _pixels(static_cast<uint32_t*>(std::calloc(size_t(width) * height, sizeof(uint32_t))), std::free),
      _sheets{{_pixels.get(), {0, 0, width, height}}} {}

MemoryPainter::MemoryPainter(const MemoryPainter& whole)
    : _width(whole._width), _height(whole._height), _ground(whole._ground) {}

void MemoryPainter::Move(PixelWay way) {
    for (auto& sheet : _sheets) sheet.Place = Moved(sheet.Place, -way);
}

void MemoryPainter::Clear(const PixelRect& area) {
    for (int y = area.Top; y < area.Bottom; ++y)
        std::fill_n(_sheets.back().At(area.Left, y), area.Right - area.Left, _ground);
}

void MemoryPainter::SetClip(const PixelRect& area) { _area = Intersection(area, _sheets.back().Place); }

void MemoryPainter::Draw(std::span<const PixelVertex> vertices, std::span<const uint32_t> corners,
                         const Bitmap* bitmap) {
    Brushes::Texture texture{};
    if (bitmap) texture = {bitmap->Pixels(), bitmap->Width(), bitmap->Height(), bitmap->IsOpaque()};
    for (size_t i = 0; i + 2 < corners.size(); i += 3)
        DrawTriangle(&vertices[corners[i]], &vertices[corners[i + 1]], &vertices[corners[i + 2]],
                     bitmap ? &texture : nullptr);
}

void MemoryPainter::BeginLayer(const PixelRect& area) {
    const size_t number = _sheets.size() - 1;
    if (number == _layers.size()) _layers.emplace_back();
    // Where it isn't shown point by point, two of them are needed each way.
    const PixelRect place = Union(area, {area.Left, area.Top, area.Left + 2, area.Top + 2});
    _layers[number].assign(size_t(place.Area()), 0);
    _sheets.push_back({_layers[number].data(), place});
}

void MemoryPainter::EndLayer(const PixelRect& area, std::span<const PixelVertex> vertices,
                             std::span<const uint32_t> corners) {
    const Sheet layer = _sheets.back();
    _sheets.pop_back();
    SetClip(area);
    const Brushes::Texture texture{layer.Points, layer.Place.Right - layer.Place.Left,
                                   layer.Place.Bottom - layer.Place.Top};
    const auto onLayer = [&](uint32_t corner) {
        PixelVertex vertex = vertices[corner];
        vertex.U -= float(layer.Place.Left);
        vertex.V -= float(layer.Place.Top);
        return vertex;
    };
    for (size_t i = 0; i + 2 < corners.size(); i += 3) {
        const PixelVertex triangle[] = {onLayer(corners[i]), onLayer(corners[i + 1]), onLayer(corners[i + 2])};
        DrawTriangle(&triangle[0], &triangle[1], &triangle[2], &texture);
    }
}

// Fresh memory takes long, so a sheet that nobody has any more serves again. It has room for twice as much as can be
// seen.
std::shared_ptr<Painter> MemoryPainter::MakeKeptSheet() {
    if (!_keptSheet || _keptSheet.use_count() > 1) _keptSheet = std::make_shared<MemoryPainter>(_width, 2 * _height);
    _keptSheet->_ground = 0;
    _keptSheet->_sheets.front().Place = {};
    return _keptSheet;
}

// Line follows line, so a sheet moves by beginning elsewhere in memory. Where its room before or behind it ends, it
// goes back to the middle.
PixelRect MemoryPainter::LieOver(const PixelRect& place) {
    Sheet& sheet = _sheets.front();
    const ptrdiff_t width = place.Right - place.Left;
    const ptrdiff_t area = place.Area();
    const ptrdiff_t most = ptrdiff_t(_width) * _height - area;
    const ptrdiff_t middle = most / 2;
    const bool isAsWide = sheet.Place.Right - sheet.Place.Left == width;
    const PixelRect common = Intersection(sheet.Place, place);
    if (!isAsWide || common.IsEmpty()) {
        sheet = {_pixels.get() + middle, place};
        return {};
    }
    ptrdiff_t start = sheet.Points - _pixels.get();
    start += (place.Top - sheet.Place.Top) * width + place.Left - sheet.Place.Left;
    if (start < 0 || start > most) {
        uint32_t* lines = sheet.At(sheet.Place.Left, common.Top);
        std::memmove(lines + middle - start, lines, size_t((common.Bottom - common.Top) * width) * sizeof *lines);
        start = middle;
    }
    sheet = {_pixels.get() + start, place};
    return common;
}

void MemoryPainter::ShowSheet(const Painter& sheet, const PixelRect& area) {
    const Sheet& shown = dynamic_cast<const MemoryPainter&>(sheet)._sheets.front();
    for (int y = area.Top; y < area.Bottom; ++y)
        Brushes::Copy(_sheets.back().At(area.Left, y), area.Right - area.Left, shown.At(area.Left, y),
                      {255, 255, 255, 255});
}

void MemoryPainter::DrawParts(const std::vector<PixelRect>& parts, const DrawPart& draw) {
    constexpr int Worthwhile = 80'000;  // fewer pixels aren't worth the way to another core
    std::vector<PixelRect> pieces;
    int area = 0;
    for (const auto& part : parts) {
        area += part.Area();
        const int height = part.Bottom - part.Top;
        const int count = std::clamp(part.Area() / Worthwhile, 1, std::max(1, height));
        for (int i = 0; i < count; ++i)
            pieces.push_back(
                {part.Left, part.Top + height * i / count, part.Right, part.Top + height * (i + 1) / count});
    }
    const int helpers = area < 2 * Worthwhile ? 0 : std::min(SideThreads::Instance().Count(), area / Worthwhile - 1);
    while (int(_helpers.size()) < helpers) _helpers.emplace_back(new MemoryPainter(*this));
    for (const auto& helper : _helpers) helper->_sheets = {_sheets.front()};
    ShareWork(int(pieces.size()), helpers, [&](int piece, int helper) {
        draw(helper < 0 ? *this : *_helpers[size_t(helper)], pieces[size_t(piece)]);
    });
}

// A pixel belongs to the triangle that holds its middle. Neighbours compute their common side from the same numbers, so
// that no pixel between them is missed or painted twice.
void MemoryPainter::DrawTriangle(const PixelVertex* a, const PixelVertex* b, const PixelVertex* c,
                                 const Brushes::Texture* texture) {
    const bool isBeside =
        std::max({a->Y, b->Y, c->Y}) <= float(_area.Top) || std::min({a->Y, b->Y, c->Y}) >= float(_area.Bottom) ||
        std::max({a->X, b->X, c->X}) <= float(_area.Left) || std::min({a->X, b->X, c->X}) >= float(_area.Right);
    if (isBeside) return;
    const auto isAbove = [](const PixelVertex* p, const PixelVertex* q) {
        return p->Y != q->Y ? p->Y < q->Y : p->X < q->X;
    };
    if (isAbove(b, a)) std::swap(a, b);
    if (isAbove(c, b)) std::swap(b, c);
    if (isAbove(b, a)) std::swap(a, b);

    const int top = FirstPixel(a->Y, _area.Top, _area.Bottom);
    const int bottom = FirstPixel(c->Y, _area.Top, _area.Bottom);
    const float area = (b->X - a->X) * (c->Y - a->Y) - (c->X - a->X) * (b->Y - a->Y);
    const bool isClear = a->A + b->A + c->A <= 0;
    if (top >= bottom || std::abs(area) < 1e-6f || isClear) return;

    const Paint paint(*a, *b, *c, area, texture);
    const Side longSide(*a, *c);
    const Side upperSide(*a, *b);
    const Side lowerSide(*b, *c);
    for (int line = top; line < bottom; ++line) {
        const float y = float(line) + 0.5f;
        const float one = longSide.At(y);
        const float other = y < b->Y ? upperSide.At(y) : lowerSide.At(y);
        const int left = FirstPixel(std::min(one, other), _area.Left, _area.Right);
        const int right = FirstPixel(std::max(one, other), _area.Left, _area.Right);
        if (left < right) paint.DrawLine(_sheets.back().At(left, line), right - left, float(left) + 0.5f, y);
    }
}

bool MemoryPainter::SavePng(const std::string& file) const {
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(const_cast<uint32_t*>(Pixels()), _width, _height, 32,
                                                              4 * _width, SDL_PIXELFORMAT_ARGB8888);
    const bool isSaved = surface && IMG_SavePNG(surface, file.c_str()) == 0;
    SDL_FreeSurface(surface);
    return isSaved;
}

}  // namespace Engine
