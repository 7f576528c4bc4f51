// A value over time, drawn as a smooth line through a few keys: how a motion starts, speeds up and comes to rest.
#pragma once

#include <vector>

#include "platform/scene/Fields.h"

namespace Engine {

struct CurveKey {
    float Time = 0;
    float Value = 0;
    float InTangent = 0;  // how steeply the line arrives at the key and leaves it, in values a second
    float OutTangent = 0;

    bool operator==(const CurveKey&) const = default;
};

class Curve {
public:
    Curve() = default;  // eases in and out, from (0, 0) to (1, 1)
    explicit Curve(std::vector<CurveKey> keys);

    static Curve Linear(float fromTime, float fromValue, float toTime, float toValue);

    // Before the first key and after the last one, the value of that key.
    float Evaluate(float time) const;

    float FirstTime() const { return _keys.empty() ? 0 : _keys.front().Time; }
    float LastTime() const { return _keys.empty() ? 0 : _keys.back().Time; }

    bool operator==(const Curve&) const = default;

private:
    std::vector<CurveKey> _keys{{0, 0}, {1, 1}};
};

// "ease", "linear", or keys between commas: "time value", "time value tangent" or "time value in out".
template <>
struct FieldOf<Curve> : PlainField<Curve> {
    static void Read(std::string_view text, Curve& value, const Elements&);
};

}  // namespace Engine
