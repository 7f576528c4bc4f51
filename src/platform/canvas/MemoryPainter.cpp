#include "platform/canvas/MemoryPainter.h"

#include <SDL_image.h>

#include "platform/canvas/Bitmap.h"

namespace Engine {

namespace {

// Two pixels, or the four channels of one, are worked on at a time.
using Bytes8 = uint8_t __attribute__((vector_size(8)));
using Words8 = uint16_t __attribute__((vector_size(16)));
using Bytes4 = uint8_t __attribute__((vector_size(4)));
using Integers4 = int32_t __attribute__((vector_size(16)));
using Floats4 = float __attribute__((vector_size(16)));  // blue, green, red, opacity

constexpr uint32_t Black = 0xFF000000;

template <class To, class From>
To As(const From& value) {
    static_assert(sizeof(To) == sizeof(From));
    To result;
    std::memcpy(&result, &value, sizeof result);
    return result;
}

Words8 Load(const uint32_t* pixels) {
    Bytes8 bytes;
    std::memcpy(&bytes, pixels, sizeof bytes);
    return __builtin_convertvector(bytes, Words8);
}

void Store(uint32_t* pixels, Words8 words) {
    const auto bytes = __builtin_convertvector(words, Bytes8);
    std::memcpy(pixels, &bytes, sizeof bytes);
}

// a * b / 255, rounded.
Words8 Times(Words8 a, Words8 b) {
    const Words8 product = a * b + 128;
    return (product + (product >> 8)) >> 8;
}

Words8 OpacityOf(Words8 pixels) { return __builtin_shufflevector(pixels, pixels, 3, 3, 3, 3, 7, 7, 7, 7); }

Words8 Twice(uint32_t pixel) {
    const uint32_t two[] = {pixel, pixel};
    return Load(two);
}

uint32_t Pack(Floats4 color) {
    color = color + 0.5f;
    color = color < 0.0f ? Floats4{} : color;
    color = color > 255.0f ? Floats4{255, 255, 255, 255} : color;
    return As<uint32_t>(__builtin_convertvector(__builtin_convertvector(color, Integers4), Bytes4));
}

uint32_t Blend(uint32_t below, uint32_t source) {
    const uint32_t rest = 255 - (source >> 24);
    const auto times = [rest](uint32_t two) {
        const uint32_t product = two * rest + 0x800080;
        return (product + (product >> 8 & 0xFF00FF)) >> 8 & 0xFF00FF;
    };
    return source + (times(below & 0xFF00FF) | times(below >> 8 & 0xFF00FF) << 8);
}

void FillFlat(uint32_t* pixels, int count, uint32_t color) {
    if (color >> 24 == 255) {
        std::fill_n(pixels, count, color);
    } else if (color) {
        const Words8 source = Twice(color);
        const Words8 rest = 255 - OpacityOf(source);
        int i = 0;
        for (; i + 2 <= count; i += 2) Store(pixels + i, source + Times(Load(pixels + i), rest));
        if (i < count) pixels[i] = Blend(pixels[i], color);
    }
}

void FillSmooth(uint32_t* pixels, int count, Floats4 color, Floats4 step) {
    for (int i = 0; i < count; ++i, color += step) pixels[i] = Blend(pixels[i], Pack(color));
}

// The bitmap's points lie exactly on the pixels.
void CopyLine(uint32_t* pixels, int count, const uint32_t* source, uint32_t tint) {
    const Words8 factor = Twice(tint);
    const auto draw = [&](uint32_t* two, Words8 points) {
        if (tint != 0xFFFFFFFF) points = Times(points, factor);
        Store(two, points + Times(Load(two), 255 - OpacityOf(points)));
    };
    int i = 0;
    for (; i + 2 <= count; i += 2) draw(pixels + i, Load(source + i));
    if (i == count) return;
    uint32_t last[] = {pixels[i], 0};
    draw(last, Twice(source[i]));
    pixels[i] = last[0];
}

// The colour between the four nearest points.
Floats4 Sample(const uint32_t* points, int width, int height, float u, float v) {
    u = std::clamp(u - 0.5f, 0.0f, float(width - 1));
    v = std::clamp(v - 0.5f, 0.0f, float(height - 1));
    const int x = int(u);
    const int y = int(v);
    const uint32_t* upper = points + ptrdiff_t(y) * width + x;
    const uint32_t* lower = y + 1 < height ? upper + width : upper;
    const int right = x + 1 < width ? 1 : 0;
    const auto color = [](uint32_t point) { return __builtin_convertvector(As<Bytes4>(point), Floats4); };
    const Floats4 above = color(upper[0]) + (color(upper[right]) - color(upper[0])) * (u - float(x));
    const Floats4 below = color(lower[0]) + (color(lower[right]) - color(lower[0])) * (u - float(x));
    return above + (below - above) * (v - float(y));
}

bool IsNear(float a, float b) { return std::abs(a - b) < 1e-3f; }

// A value that runs evenly over a triangle.
template <class T>
struct Plane {
    T AtOrigin, StepX, StepY;

    T At(float x, float y) const { return AtOrigin + StepX * x + StepY * y; }
};

}  // namespace

// The colours of a triangle: what each of its pixels is painted with.
class MemoryPainter::Paint {
public:
    Paint(const PixelVertex& a, const PixelVertex& b, const PixelVertex& c, float area, const Points* points)
        : _points(points) {
        const auto plane = [&]<class T>(T atA, T atB, T atC) {
            const T toB = (atB - atA) / area;
            const T toC = (atC - atA) / area;
            const T stepX = toB * (c.Y - a.Y) - toC * (b.Y - a.Y);
            const T stepY = toC * (b.X - a.X) - toB * (c.X - a.X);
            return Plane<T>{atA - stepX * a.X - stepY * a.Y, stepX, stepY};
        };
        const auto color = [](const PixelVertex& vertex) { return Floats4{vertex.B, vertex.G, vertex.R, vertex.A}; };
        _color = plane(color(a), color(b), color(c));
        const Floats4 step = _color.StepX;
        _isEvenAlongLines = IsNear(0, std::abs(step[0]) + std::abs(step[1]) + std::abs(step[2]) + std::abs(step[3]));
        if (!points) return;
        _u = plane(a.U, b.U, c.U);
        _v = plane(a.V, b.V, c.V);
        const bool isAsLarge = IsNear(_u.StepX, 1) && IsNear(_v.StepY, 1) && IsNear(_u.StepY, 0) && IsNear(_v.StepX, 0);
        const bool isInStep =
            IsNear(_u.AtOrigin, std::round(_u.AtOrigin)) && IsNear(_v.AtOrigin, std::round(_v.AtOrigin));
        _isCopied = _isEvenAlongLines && isAsLarge && isInStep;
    }

    // Paints pixels of one line, the middle of the first being at (x, y).
    void DrawLine(uint32_t* pixels, int count, float x, float y) const {
        const Floats4 color = _color.At(x, y);
        if (_points)
            DrawPoints(pixels, count, x, y, color);
        else if (_isEvenAlongLines)
            FillFlat(pixels, count, Pack(color));
        else
            FillSmooth(pixels, count, color, _color.StepX);
    }

private:
    void DrawPoints(uint32_t* pixels, int count, float x, float y, Floats4 color) const {
        const int column = int(std::floor(_u.At(x, y)));
        const int row = int(std::floor(_v.At(x, y)));
        const auto [points, width, height] = *_points;
        const bool isInside = column >= 0 && row >= 0 && column + count <= width && row < height;
        if (_isCopied && isInside)
            return CopyLine(pixels, count, points + ptrdiff_t(row) * width + column, Pack(color));
        for (int i = 0; i < count; ++i, color += _color.StepX) {
            const float at = x + float(i);
            pixels[i] =
                Blend(pixels[i], Pack(Sample(points, width, height, _u.At(at, y), _v.At(at, y)) * color / 255.0f));
        }
    }

    const Points* _points;
    Plane<Floats4> _color;
    Plane<float> _u{};
    Plane<float> _v{};
    bool _isEvenAlongLines;
    bool _isCopied = false;  // the bitmap's points lie exactly on the pixels
};

namespace {

// The line from one corner down to another.
struct Side {
    Side(const PixelVertex& from, const PixelVertex& to)
        : X(from.X), Y(from.Y), Slope(to.Y > from.Y ? (to.X - from.X) / (to.Y - from.Y) : 0) {}

    float At(float y) const { return X + (y - Y) * Slope; }

    float X, Y, Slope;
};

// The first pixel whose middle doesn't lie before this place.
int FirstPixel(float place, int least, int most) {
    return int(std::ceil(std::clamp(place - 0.5f, float(least), float(most))));
}

}  // namespace

MemoryPainter::MemoryPainter(int width, int height)
    : _width(width), _height(height), _sheets{std::vector<uint32_t>(size_t(width) * height)} {}

void MemoryPainter::Clear(const PixelRect& area) {
    for (int y = area.Top; y < area.Bottom; ++y) std::fill_n(Line(y) + area.Left, area.Right - area.Left, Black);
}

void MemoryPainter::SetClip(const PixelRect& area) { _area = Intersection(area, {0, 0, _width, _height}); }

void MemoryPainter::Draw(std::span<const PixelVertex> vertices, std::span<const uint32_t> corners,
                         const Bitmap* bitmap) {
    const Points points = bitmap ? Points{bitmap->Pixels(), bitmap->Width(), bitmap->Height()} : Points();
    DrawTriangles(vertices, corners, bitmap ? &points : nullptr);
}

void MemoryPainter::BeginLayer(const PixelRect& area) {
    if (++_sheet == _sheets.size()) _sheets.emplace_back(size_t(_width) * _height);
    for (int y = area.Top; y < area.Bottom; ++y) std::fill_n(Line(y) + area.Left, area.Right - area.Left, 0);
}

void MemoryPainter::EndLayer(const PixelRect& area, std::span<const PixelVertex> vertices,
                             std::span<const uint32_t> corners) {
    const Points points{_sheets[_sheet--].data(), _width, _height};
    SetClip(area);
    DrawTriangles(vertices, corners, &points);
}

void MemoryPainter::DrawTriangles(std::span<const PixelVertex> vertices, std::span<const uint32_t> corners,
                                  const Points* points) {
    for (size_t i = 0; i + 2 < corners.size(); i += 3)
        DrawTriangle(&vertices[corners[i]], &vertices[corners[i + 1]], &vertices[corners[i + 2]], points);
}

// A pixel belongs to the triangle that holds its middle. Neighbours compute their common side from the same numbers, so
// that no pixel between them is missed or painted twice.
void MemoryPainter::DrawTriangle(const PixelVertex* a, const PixelVertex* b, const PixelVertex* c,
                                 const Points* points) {
    const auto isAbove = [](const PixelVertex* p, const PixelVertex* q) {
        return p->Y != q->Y ? p->Y < q->Y : p->X < q->X;
    };
    if (isAbove(b, a)) std::swap(a, b);
    if (isAbove(c, b)) std::swap(b, c);
    if (isAbove(b, a)) std::swap(a, b);

    const int top = FirstPixel(a->Y, _area.Top, _area.Bottom);
    const int bottom = FirstPixel(c->Y, _area.Top, _area.Bottom);
    const float area = (b->X - a->X) * (c->Y - a->Y) - (c->X - a->X) * (b->Y - a->Y);
    if (top >= bottom || std::abs(area) < 1e-6f) return;

    const Paint paint(*a, *b, *c, area, points);
    const Side longSide(*a, *c);
    const Side upperSide(*a, *b);
    const Side lowerSide(*b, *c);
    for (int line = top; line < bottom; ++line) {
        const float y = float(line) + 0.5f;
        const float one = longSide.At(y);
        const float other = y < b->Y ? upperSide.At(y) : lowerSide.At(y);
        const int left = FirstPixel(std::min(one, other), _area.Left, _area.Right);
        const int right = FirstPixel(std::max(one, other), _area.Left, _area.Right);
        if (left < right) paint.DrawLine(Line(line) + left, right - left, float(left) + 0.5f, y);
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
