#include "platform/canvas/Curve.h"

#include <gtest/gtest.h>

namespace Engine {
namespace {

Curve Read(std::string_view text) { return ParseField<Curve>(text); }

TEST(Curve, RunsSmoothlyThroughItsKeysAndStandsStillOutside) {
    const struct {
        Curve Line;
        float Time, Value;
    } cases[] = {
        {Curve(), -1, 0},
        {Curve(), 0.25f, 0.15625f},
        {Curve(), 0.5f, 0.5f},
        {Curve(), 2, 1},
        {Curve(), NAN, 0},
        {Curve(std::vector<CurveKey>()), 1, 0},
        {Read("linear"), 0.25f, 0.25f},
        {Read("0 0 2, 1 1 0 0"), 0.5f, 0.75f},  // leaves steeply
        {Read("1 5, 0 3, 2 9"), 0, 3},          // in whatever order
        {Read("1 5, 0 3, 2 9"), 1, 5},
        {Read("0 1, 0 2, 1 2"), 0, 1},  // a jump
        {Curve::Linear(1, 10, 3, 20), 2, 15},
    };
    for (const auto& each : cases) EXPECT_FLOAT_EQ(each.Line.Evaluate(each.Time), each.Value) << each.Time;
    EXPECT_EQ(Read("0.5 0, 3 1").FirstTime(), 0.5f);
    EXPECT_EQ(Read("0.5 0, 3 1").LastTime(), 3);
    EXPECT_THROW(Read("0"), FieldError);
    EXPECT_THROW(Read(""), FieldError);
}

}  // namespace
}  // namespace Engine
