// Colours that pass into one another: what a graphic is painted with from one side to the other.
#pragma once

#include <vector>

#include "platform/scene/Fields.h"

namespace Engine {

struct ColorKey {
    Color Value;  // its opacity has no meaning here
    float Place = 0;

    bool operator==(const ColorKey&) const = default;
};

struct AlphaKey {
    float Value = 1;
    float Place = 0;

    bool operator==(const AlphaKey&) const = default;
};

// Places run from 0 to 1. Without keys it is white, which leaves a graphic in its own colour.
class Gradient {
public:
    Gradient() = default;
    Gradient(std::vector<ColorKey> colors, std::vector<AlphaKey> alphas);

    // Where the colour changes at once, the one that the neighbouring place has, too.
    Color At(float place, float neighbour) const;
    Color At(float place) const { return At(place, place); }
    Gradient Faded(float opacity) const;  // the same, less opaque
    bool IsNone() const { return _colors.empty() && _alphas.empty(); }

    const std::vector<AlphaKey>& Alphas() const { return _alphas; }

    // The places between 0 and 1 where the line of colours bends.
    std::vector<float> Bends() const;
    bool HasSteps() const;  // somewhere the colour changes at once

    bool operator==(const Gradient&) const = default;

private:
    std::vector<ColorKey> _colors;
    std::vector<AlphaKey> _alphas;
};

// "#FF8000, #FF4000", evenly spread, or with places: "#FF8000 0, #FFB04080 0.3, #FF4000 1".
template <>
struct FieldOf<Gradient> : PlainField<Gradient> {
    static void Read(std::string_view text, Gradient& value, const Elements&);
};

}  // namespace Engine
