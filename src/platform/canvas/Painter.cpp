/*
 * Combines rectangles of pixels edge by edge; an empty result is an ordinary one, which IsEmpty
 * has to recognise.
 */
#include "platform/canvas/Painter.h"

namespace Engine {

PixelRect Moved(const PixelRect& area, PixelWay way) {
    return {area.Left + way.X, area.Top + way.Y, area.Right + way.X, area.Bottom + way.Y};
}

PixelRect Intersection(const PixelRect& a, const PixelRect& b) {
    // Areas that lie apart give crossed edges: 0 to 10 and 20 to 30 become 20 to 10.
    return {std::max(a.Left, b.Left), std::max(a.Top, b.Top), std::min(a.Right, b.Right), std::min(a.Bottom, b.Bottom)};
}

PixelRect Union(const PixelRect& a, const PixelRect& b) {
    if (a.IsEmpty()) return b;
    if (b.IsEmpty()) return a;
    return {std::min(a.Left, b.Left), std::min(a.Top, b.Top), std::max(a.Right, b.Right), std::max(a.Bottom, b.Bottom)};
}

std::vector<PixelRect> Difference(const PixelRect& whole, const PixelRect& part) {
    const PixelRect common = Intersection(whole, part);
    if (common.IsEmpty()) return {whole};
    // The strips above and below take the full width, those beside only the common height, so that
    // no pixel is covered twice.
    std::vector<PixelRect> rest{{whole.Left, whole.Top, whole.Right, common.Top},
                                {whole.Left, common.Top, common.Left, common.Bottom},
                                {common.Right, common.Top, whole.Right, common.Bottom},
                                {whole.Left, common.Bottom, whole.Right, whole.Bottom}};
    std::erase_if(rest, [](const PixelRect& piece) { return piece.IsEmpty(); });
    return rest;
}

}  // namespace Engine
