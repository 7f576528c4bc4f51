// Rounding, easing curves for animations, and small edits of colours and vectors.
#pragma once

#include <cmath>
#include <cstdint>

#include "platform/base/Math.h"

namespace Tavrinomek::Core {

// The number rounded to a multiple of the base; one halfway goes to the even multiple. 1 for the base 0.
int32_t Round(int32_t target, int32_t roundBase);

// Motions over the time from 0 to 1; a higher factor makes the first two sharper.
float InterpolateAccelerate(float input, float factor);
float InterpolateDecelerate(float input, float factor);
float InterpolateAccelerateDeccelerate(float target);
float InterpolateDeccelerateAccelerate(float target);

// How bright a colour looks, from 0 to 1.
constexpr float Lumens(Engine::Color color) { return 0.3f * color.R + 0.59f * color.G + 0.11f * color.B; }

// A copy with one part replaced by what the function makes of it: SetA(color, [](float a) { return a / 2; }).
template <auto Part>
constexpr auto WithPart = [](auto target, auto action) {
    target.*Part = action(target.*Part);
    return target;
};
constexpr auto SetR = WithPart<&Engine::Color::R>;
constexpr auto SetG = WithPart<&Engine::Color::G>;
constexpr auto SetB = WithPart<&Engine::Color::B>;
constexpr auto SetA = WithPart<&Engine::Color::A>;

// The same for vectors of two or three parts.
constexpr auto WithX = [](auto target, auto action) { return WithPart<&decltype(target)::X>(target, action); };
constexpr auto WithY = [](auto target, auto action) { return WithPart<&decltype(target)::Y>(target, action); };
constexpr auto WithZ = WithPart<&Engine::Vector3::Z>;

constexpr Engine::Vector2 ToVector2(float target) { return {target, target}; }
constexpr Engine::Vector3 ToVector3(float target) { return {target, target, target}; }
constexpr Engine::Vector3 ToVector3(Engine::Vector2 target, float z) { return {target.X, target.Y, z}; }
constexpr Engine::Vector3 ToVectorX(float target) { return {target, 0, 0}; }
constexpr Engine::Vector3 ToVectorY(float target) { return {0, target, 0}; }
constexpr Engine::Vector3 ToVectorZ(float target) { return {0, 0, target}; }

// What stands in for a vector that a division by nothing has spoilt; only x is looked at.
inline Engine::Vector3 NanTo(float value, Engine::Vector3 target) {
    return std::isnan(target.X) ? ToVector3(value) : target;
}
inline Engine::Vector3 NanToZero(Engine::Vector3 target) { return NanTo(0, target); }
inline Engine::Vector3 NanToOne(Engine::Vector3 target) { return NanTo(1, target); }
inline Engine::Vector3 NanToTinyOne(Engine::Vector3 target) { return NanTo(0.01f, target); }
inline Engine::Vector3 NanTo360(Engine::Vector3 target) { return NanTo(360, target); }

}  // namespace Tavrinomek::Core
