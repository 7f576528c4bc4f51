// Points, colours, rectangles and margins.
#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <numbers>

namespace Engine {

struct Vector2 {
    float X = 0;
    float Y = 0;

    constexpr Vector2 operator+(Vector2 other) const { return {X + other.X, Y + other.Y}; }
    constexpr Vector2 operator-(Vector2 other) const { return {X - other.X, Y - other.Y}; }
    constexpr Vector2 operator*(Vector2 other) const { return {X * other.X, Y * other.Y}; }
    constexpr Vector2 operator*(float factor) const { return {X * factor, Y * factor}; }
    constexpr Vector2 operator/(float divisor) const { return {X / divisor, Y / divisor}; }
    constexpr Vector2 operator-() const { return {-X, -Y}; }
    constexpr Vector2& operator+=(Vector2 other) { return *this = *this + other; }
    constexpr Vector2& operator-=(Vector2 other) { return *this = *this - other; }
    constexpr bool operator==(const Vector2&) const = default;
    float Length() const { return std::hypot(X, Y); }
};

struct Vector3 {
    float X = 0;
    float Y = 0;
    float Z = 0;

    constexpr Vector3() = default;
    constexpr Vector3(float x, float y, float z = 0) : X(x), Y(y), Z(z) {}
    constexpr Vector3(Vector2 flat) : X(flat.X), Y(flat.Y) {}

    constexpr Vector2 Flat() const { return {X, Y}; }
    constexpr Vector3 operator+(Vector3 other) const { return {X + other.X, Y + other.Y, Z + other.Z}; }
    constexpr Vector3 operator-(Vector3 other) const { return {X - other.X, Y - other.Y, Z - other.Z}; }
    constexpr Vector3 operator*(float factor) const { return {X * factor, Y * factor, Z * factor}; }
    constexpr Vector3 operator-() const { return {-X, -Y, -Z}; }
    constexpr Vector3& operator+=(Vector3 other) { return *this = *this + other; }
    constexpr bool operator==(const Vector3&) const = default;
    float Length() const { return std::sqrt(X * X + Y * Y + Z * Z); }
};

// Red, green, blue and opacity, each from 0 to 1.
struct Color {
    float R = 1;
    float G = 1;
    float B = 1;
    float A = 1;

    static constexpr Color FromHex(uint32_t rrggbb, float alpha = 1) {
        return {(rrggbb >> 16 & 255) / 255.0f, (rrggbb >> 8 & 255) / 255.0f, (rrggbb & 255) / 255.0f, alpha};
    }
    static constexpr Color White() { return {}; }
    static constexpr Color Black() { return {0, 0, 0, 1}; }
    static constexpr Color Clear() { return {0, 0, 0, 0}; }

    constexpr Color WithAlpha(float alpha) const { return {R, G, B, alpha}; }
    constexpr bool operator==(const Color&) const = default;
};

// A rectangle by its lower left corner; y grows upwards.
struct Rect {
    float X = 0;
    float Y = 0;
    float Width = 0;
    float Height = 0;

    constexpr float Right() const { return X + Width; }
    constexpr float Top() const { return Y + Height; }
    constexpr Vector2 Size() const { return {Width, Height}; }
    constexpr Vector2 Center() const { return {X + Width / 2, Y + Height / 2}; }
    constexpr bool Contains(Vector2 point) const {
        return point.X >= X && point.X < Right() && point.Y >= Y && point.Y < Top();
    }
    constexpr bool operator==(const Rect&) const = default;
};

// How far something keeps from the sides of what it lies in.
struct Margins {
    float Left = 0;
    float Top = 0;
    float Right = 0;
    float Bottom = 0;

    constexpr Margins() = default;
    constexpr explicit Margins(float all) : Margins(all, all, all, all) {}
    constexpr Margins(float left, float top, float right, float bottom)
        : Left(left), Top(top), Right(right), Bottom(bottom) {}

    constexpr Vector2 Size() const { return {Left + Right, Top + Bottom}; }
    constexpr bool operator==(const Margins&) const = default;
};

constexpr float Lerp(float from, float to, float progress) { return from + (to - from) * progress; }
constexpr Vector2 Lerp(Vector2 from, Vector2 to, float progress) { return from + (to - from) * progress; }
constexpr Vector3 Lerp(Vector3 from, Vector3 to, float progress) { return from + (to - from) * progress; }
constexpr Color Lerp(Color from, Color to, float progress) {
    return {Lerp(from.R, to.R, progress), Lerp(from.G, to.G, progress), Lerp(from.B, to.B, progress),
            Lerp(from.A, to.A, progress)};
}
constexpr float Clamp01(float value) { return std::clamp(value, 0.0f, 1.0f); }
constexpr float ShareOf(float part, float whole) { return whole == 0 ? 1 : part / whole; }  // all of nothing is all
constexpr float ToRadians(float degrees) { return degrees * std::numbers::pi_v<float> / 180; }

}  // namespace Engine
