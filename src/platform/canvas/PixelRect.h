// Areas of the screen, counted in whole pixels from its upper left corner, y growing downwards.
#pragma once

#include <vector>

namespace Engine {

struct PixelWay {
    int X = 0;
    int Y = 0;

    constexpr PixelWay operator-() const { return {-X, -Y}; }
    constexpr PixelWay operator+(PixelWay other) const { return {X + other.X, Y + other.Y}; }
    constexpr bool operator==(const PixelWay&) const = default;
};

struct PixelRect {
    int Left = 0;
    int Top = 0;
    int Right = 0;  // the first column behind it
    int Bottom = 0;

    constexpr bool IsEmpty() const { return Left >= Right || Top >= Bottom; }
    constexpr int Area() const { return IsEmpty() ? 0 : (Right - Left) * (Bottom - Top); }
    constexpr bool Contains(const PixelRect& other) const {
        return Left <= other.Left && Top <= other.Top && Right >= other.Right && Bottom >= other.Bottom;
    }
    constexpr bool operator==(const PixelRect&) const = default;
};

PixelRect Moved(const PixelRect& area, PixelWay way);
PixelRect Intersection(const PixelRect& a, const PixelRect& b);
PixelRect Union(const PixelRect& a, const PixelRect& b);
std::vector<PixelRect> Difference(const PixelRect& whole, const PixelRect& part);  // the whole without the part

// Adds an area to others. Those that nearly touch become one: drawing a little more costs less than drawing the same
// graphics twice.
void Merge(std::vector<PixelRect>& areas, PixelRect area);

// The same pixels, each of them in one area only.
std::vector<PixelRect> WithoutOverlaps(const std::vector<PixelRect>& areas);

}  // namespace Engine
