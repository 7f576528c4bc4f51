// Rounding, easing curves for animations, and small edits of colours and vectors.
#pragma once

#include <cmath>
#include <cstdint>

#include "base/Math.h"

namespace Tavrinomek::Core {

// The number rounded to a multiple of the base; one halfway goes to the even multiple. 1 for the base 0.
int32_t Round(int32_t target, int32_t roundBase);

// Motions over the time from 0 to 1; a higher factor makes the first two sharper.
float InterpolateAccelerate(float input, float factor);
float InterpolateDecelerate(float input, float factor);
float InterpolateAccelerateDeccelerate(float target);
float InterpolateDeccelerateAccelerate(float target);

// How bright a colour looks, from 0 to 1.
constexpr float Lumens(Color color) { return 0.3f * color.R + 0.59f * color.G + 0.11f * color.B; }

// A copy with one part replaced by what the function makes of it: SetA(color, [](float a) { return a / 2; }).
template <auto Part>
constexpr auto WithPart = [](auto target, auto action) {
    target.*Part = action(target.*Part);
    return target;
};
constexpr auto SetR = WithPart<&Color::R>;
constexpr auto SetG = WithPart<&Color::G>;
constexpr auto SetB = WithPart<&Color::B>;
constexpr auto SetA = WithPart<&Color::A>;

// The same for vectors of two or three parts.
constexpr auto WithX = [](auto target, auto action) { return WithPart<&decltype(target)::X>(target, action); };
constexpr auto WithY = [](auto target, auto action) { return WithPart<&decltype(target)::Y>(target, action); };
constexpr auto WithZ = WithPart<&Vector3::Z>;

constexpr Vector2 ToVector2(float target) { return {target, target}; }
constexpr Vector3 ToVector3(float target) { return {target, target, target}; }
constexpr Vector3 ToVector3(Vector2 target, float z) { return {target.X, target.Y, z}; }
constexpr Vector3 ToVectorX(float target) { return {target, 0, 0}; }
constexpr Vector3 ToVectorY(float target) { return {0, target, 0}; }
constexpr Vector3 ToVectorZ(float target) { return {0, 0, target}; }

// What stands in for a vector that a division by nothing has spoilt; only x is looked at.
inline Vector3 NanTo(float value, Vector3 target) { return std::isnan(target.X) ? ToVector3(value) : target; }
inline Vector3 NanToZero(Vector3 target) { return NanTo(0, target); }
inline Vector3 NanToOne(Vector3 target) { return NanTo(1, target); }
inline Vector3 NanToTinyOne(Vector3 target) { return NanTo(0.01f, target); }
inline Vector3 NanTo360(Vector3 target) { return NanTo(360, target); }

}  // namespace Tavrinomek::Core
