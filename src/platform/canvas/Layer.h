// A sheet that a part of the scene is drawn on before it comes to the screen: a group that fades as one, or what a mask
// with round corners or soft ends lets through.
#pragma once

#include <vector>

#include "platform/canvas/Painter.h"
#include "platform/scene/UIRect.h"

namespace Engine {

class Mask;

class Layer {
public:
    Layer() = default;  // none: everything goes to the screen directly

    // What lies within `clip`, less opaque and cut by the mask, if there is one, which lies there in pixels.
    // `canvasScale` as for a Mesh.
    Layer(float opacity, const Mask* mask, const Affine& maskToPixels, float canvasScale, const PixelRect& clip);

    // Elsewhere the sheet would change nothing, and what is on it may as well be drawn directly.
    const std::vector<PixelRect>& Places() const { return _places; }
    bool IsNeeded(const PixelRect& area) const;

    // Has an area drawn, by way of the sheet where it is needed.
    void Draw(Painter& painter, const PixelRect& area, const Painter::DrawPart& draw) const;

    bool operator==(const Layer&) const = default;

private:
    std::vector<PixelRect> _places;
    std::vector<PixelVertex> _vertices;
    std::vector<uint32_t> _corners;
};

}  // namespace Engine
