/*
 * Keeps colours and opacities as two separate lists of keys and blends between neighbouring keys.
 * The constructor sorts both lists, and everything that looks up or compares neighbours relies on
 * that order. At looks up both lists and joins the results; Bends and HasSteps tell where a
 * straight blend isn't enough. Read makes both lists from one text.
 */
#include "platform/canvas/Gradient.h"

namespace Engine {

namespace {

template <class Key>
auto ValueAt(const std::vector<Key>& keys, float place, float neighbour) {
    if (keys.empty()) return decltype(Key::Value){1};
    // The neighbour chooses the pair of keys and the place only blends within it. With two keys at
    // 0.5, a neighbour of 0.3 gives the first one's value at 0.5, and 0.7 gives the second one's.
    // The places of the pair always differ, so the division is never by zero.
    const auto next = std::ranges::find_if(keys, [=](const Key& key) { return key.Place > neighbour; });
    if (next == keys.begin()) return next->Value;
    const Key& before = *(next - 1);
    if (next == keys.end()) return before.Value;
    return Lerp(before.Value, next->Value, Clamp01((place - before.Place) / (next->Place - before.Place)));
}

template <class Key>
void Sort(std::vector<Key>& keys) {
    // Keys at the same place must keep their order, which tells the two sides of a step apart.
    std::stable_sort(keys.begin(), keys.end(), [](const Key& a, const Key& b) { return a.Place < b.Place; });
}

}  // namespace

Gradient::Gradient(std::vector<ColorKey> colors, std::vector<AlphaKey> alphas)
    : _colors(std::move(colors)), _alphas(std::move(alphas)) {
    Sort(_colors);
    Sort(_alphas);
}

Color Gradient::At(float place, float neighbour) const {
    return ValueAt(_colors, place, neighbour).WithAlpha(ValueAt(_alphas, place, neighbour));
}

Gradient Gradient::Faded(float opacity) const {
    Gradient faded = *this;
    // One default key stands for full opacity everywhere, so that there is something to multiply.
    if (faded._alphas.empty()) faded._alphas.push_back({});
    for (auto& key : faded._alphas) key.Value *= opacity;
    return faded;
}

std::vector<float> Gradient::Bends() const {
    std::vector<float> bends;
    for (const auto& key : _colors) bends.push_back(key.Place);
    for (const auto& key : _alphas) bends.push_back(key.Place);
    std::sort(bends.begin(), bends.end());
    bends.erase(std::unique(bends.begin(), bends.end()), bends.end());
    // Colours at 0, 0.3 and 1 with opacities at 0.3 and 0.6 leave 0.3 and 0.6; the ends need no
    // cut.
    std::erase_if(bends, [](float place) { return place <= 0 || place >= 1; });
    return bends;
}

bool Gradient::HasSteps() const {
    const auto isStep = [](const auto& key, const auto& next) {
        return key.Place == next.Place && key.Value != next.Value;
    };
    return std::ranges::adjacent_find(_colors, isStep) != _colors.end() ||
           std::ranges::adjacent_find(_alphas, isStep) != _alphas.end();
}

void FieldOf<Gradient>::Read(std::string_view text, Gradient& value, const Elements&) {
    const auto items = Detail::SplitList(text);
    std::vector<ColorKey> colors;
    std::vector<AlphaKey> alphas;
    for (size_t i = 0; i < items.size(); ++i) {
        const auto blank = items[i].find(' ');
        const Color color = ParseColor(items[i].substr(0, blank));
        // Without a place of its own an item gets its even share: three items lie at 0, 0.5 and 1,
        // a single one at 0, which avoids dividing by zero.
        const float place = blank != std::string_view::npos ? Detail::ParseFloat(items[i].substr(blank))
                            : items.size() > 1              ? float(i) / float(items.size() - 1)
                                                            : 0;
        colors.push_back({color, place});
        alphas.push_back({color.A, place});
    }
    value = Gradient(std::move(colors), std::move(alphas));
}

}  // namespace Engine
