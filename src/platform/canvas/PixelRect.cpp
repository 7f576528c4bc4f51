/*
 * Calculates with areas whose right and lower edges don't belong to them. Merge keeps a short list
 * of areas to be drawn, in which some may overlap; WithoutOverlaps cuts such a list into separate
 * pieces with the help of Difference. Any area with reversed edges counts as empty.
 */
#include "platform/canvas/PixelRect.h"

namespace Engine {

PixelRect Moved(const PixelRect& area, PixelWay way) {
    return {area.Left + way.X, area.Top + way.Y, area.Right + way.X, area.Bottom + way.Y};
}

PixelRect Intersection(const PixelRect& a, const PixelRect& b) {
    // Areas that don't touch give reversed edges, not zeros, so ask IsEmpty before using the
    // numbers.
    return {std::max(a.Left, b.Left), std::max(a.Top, b.Top), std::min(a.Right, b.Right), std::min(a.Bottom, b.Bottom)};
}

PixelRect Union(const PixelRect& a, const PixelRect& b) {
    // The coordinates of an empty area mean nothing and would stretch the result, for instance to
    // the corner 0, 0.
    if (a.IsEmpty()) return b;
    if (b.IsEmpty()) return a;
    return {std::min(a.Left, b.Left), std::min(a.Top, b.Top), std::max(a.Right, b.Right), std::max(a.Bottom, b.Bottom)};
}

std::vector<PixelRect> Difference(const PixelRect& whole, const PixelRect& part) {
    const PixelRect common = Intersection(whole, part);
    if (common.IsEmpty()) return {whole};
    // Strips above and below in full width, and between them what is left and right. A 10 by 10
    // area without its middle 6 by 6 gives 20 + 12 + 12 + 20 = 64 pixels.
    std::vector<PixelRect> rest{{whole.Left, whole.Top, whole.Right, common.Top},
                                {whole.Left, common.Top, common.Left, common.Bottom},
                                {common.Right, common.Top, whole.Right, common.Bottom},
                                {whole.Left, common.Bottom, whole.Right, whole.Bottom}};
    std::erase_if(rest, [](const PixelRect& piece) { return piece.IsEmpty(); });
    return rest;
}

void Merge(std::vector<PixelRect>& areas, PixelRect area) {
    if (area.IsEmpty()) return;
    constexpr int Allowance = 4000;
    constexpr size_t MostAreas = 40;
    while (true) {
        const auto wasteWith = [&](const PixelRect& other) {
            return Union(area, other).Area() - area.Area() - other.Area();
        };
        const auto nearest = std::ranges::min_element(areas, {}, wasteWith);
        // With 40 areas in the list the nearest is joined at any cost, which keeps the list from
        // growing further.
        const bool isAlone = nearest == areas.end() || (wasteWith(*nearest) > Allowance && areas.size() < MostAreas);
        if (isAlone) break;
        // The larger area may now be near to others, so the search starts again. Each round
        // removes one area, so it ends.
        area = Union(area, *nearest);
        areas.erase(nearest);
    }
    areas.push_back(area);
}

std::vector<PixelRect> WithoutOverlaps(const std::vector<PixelRect>& areas) {
    std::vector<PixelRect> all;
    for (const auto& area : areas) {
        std::vector<PixelRect> rest{area};
        for (const auto& earlier : areas) {
            // Compares addresses, not values: of two equal areas the first keeps the pixels and
            // the second loses all of them.
            if (&earlier == &area) break;
            std::vector<PixelRect> left;
            for (const auto& piece : rest) std::ranges::copy(Difference(piece, earlier), std::back_inserter(left));
            rest = std::move(left);
        }
        std::ranges::copy(rest, std::back_inserter(all));
    }
    return all;
}

}  // namespace Engine
