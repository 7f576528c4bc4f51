#include "platform/canvas/Curve.h"

namespace Engine {

Curve::Curve(std::vector<CurveKey> keys) : _keys(std::move(keys)) {
    std::stable_sort(_keys.begin(), _keys.end(), [](const auto& a, const auto& b) { return a.Time < b.Time; });
}

Curve Curve::Linear(float fromTime, float fromValue, float toTime, float toValue) {
    const float slope = toTime == fromTime ? 0 : (toValue - fromValue) / (toTime - fromTime);
    return Curve({{fromTime, fromValue, slope, slope}, {toTime, toValue, slope, slope}});
}

float Curve::Evaluate(float time) const {
    if (_keys.empty()) return 0;
    if (!(time > FirstTime())) return _keys.front().Value;
    if (time >= LastTime()) return _keys.back().Value;

    const auto to = std::upper_bound(_keys.begin(), _keys.end(), time,
                                     [](float moment, const CurveKey& key) { return moment < key.Time; });
    const auto from = to - 1;
    const float length = to->Time - from->Time;
    const float t = (time - from->Time) / length;
    const float t2 = t * t;
    const float t3 = t2 * t;
    return (2 * t3 - 3 * t2 + 1) * from->Value + (t3 - 2 * t2 + t) * length * from->OutTangent +
           (3 * t2 - 2 * t3) * to->Value + (t3 - t2) * length * to->InTangent;
}

void FieldOf<Curve>::Read(std::string_view text, Curve& value, const Elements&) {
    if (text == "ease") {
        value = Curve();
    } else if (text == "linear") {
        value = Curve::Linear(0, 0, 1, 1);
    } else {
        std::vector<CurveKey> keys;
        for (const auto item : Detail::SplitList(text)) {
            const auto numbers = Detail::ParseNumbers(item, 2, 4, ' ');
            const float in = numbers.size() > 2 ? numbers[2] : 0;
            keys.push_back({numbers[0], numbers[1], in, numbers.size() > 3 ? numbers[3] : in});
        }
        if (keys.empty()) throw FieldError("a curve needs a key");
        value = Curve(std::move(keys));
    }
}

}  // namespace Engine
