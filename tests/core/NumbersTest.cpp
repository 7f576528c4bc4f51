#include "core/Numbers.h"

#include <gtest/gtest.h>

namespace Tavrinomek::Core {
namespace {

TEST(Numbers, RoundsToAMultiple) {
    const int cases[][3] = {{12, 5, 10}, {13, 5, 15}, {-12, 5, -10}, {5, 2, 4}, {7, 2, 8}, {12, 0, 1}};
    for (const auto& [target, base, rounded] : cases) EXPECT_EQ(Round(target, base), rounded) << target;
}

TEST(Numbers, EasingCurves) {
    EXPECT_FLOAT_EQ(InterpolateAccelerate(0.5f, 1.5f), 0.125f);
    EXPECT_NEAR(InterpolateAccelerate(0.3f, 1), InterpolateAccelerate(0.3f, 1.0001f), 1e-4);
    EXPECT_FLOAT_EQ(InterpolateDecelerate(1, 2), 1);
    EXPECT_EQ(InterpolateDecelerate(2, 0.75f), 0);  // a root of a negative number
    for (const float time : {0.0f, 0.5f, 1.0f}) {
        EXPECT_NEAR(InterpolateAccelerateDeccelerate(time), time, 1e-6);
        EXPECT_NEAR(InterpolateDeccelerateAccelerate(time), time == 0.5f ? 0.625f : time, 1e-6);
    }
}

TEST(Numbers, VectorsAndColours) {
    EXPECT_EQ(NanToTinyOne({NAN, 1, 2}), ToVector3(0.01f));
    EXPECT_TRUE(std::isnan(NanToZero({1, NAN, 2}).Y));
    const auto half = [](float value) { return value / 2; };
    EXPECT_EQ(SetA(Color::FromHex(0xFF0000), half), Color(1, 0, 0, 0.5f));
    EXPECT_EQ(WithY(Vector2{2, 4}, half), (Vector2{2, 2}));
    EXPECT_FLOAT_EQ(Lumens(Color::White()), 1);
}

}  // namespace
}  // namespace Tavrinomek::Core
