#include "core/Numbers.h"

#include <numbers>

namespace Tavrinomek::Core {
namespace {

float NanToNothing(double value) { return std::isnan(value) ? 0 : float(value); }

}  // namespace

int32_t Round(int32_t target, int32_t roundBase) {
    if (roundBase == 0) return 1;
    const double multiple = std::nearbyint(double(float(target) / float(roundBase)));
    return int32_t(int64_t(multiple) * roundBase);
}

float InterpolateAccelerate(float input, float factor) {
    return factor == 1 ? input * input : float(std::pow(input, 2.0 * factor));
}

float InterpolateDecelerate(float input, float factor) {
    const double left = 1.0 - input;
    return NanToNothing(1 - (factor == 1 ? left * left : std::pow(left, 2.0 * factor)));
}

float InterpolateAccelerateDeccelerate(float target) {
    return NanToNothing(std::cos((target + 1.0) * std::numbers::pi) / 2 + 0.5);
}

float InterpolateDeccelerateAccelerate(float target) {
    const float decelerating = InterpolateDecelerate(target, 1);
    const float accelerating = target * target;
    return NanToNothing(decelerating + std::min(accelerating, 1.0f) * (accelerating - decelerating));
}

}  // namespace Tavrinomek::Core
