// A graphic as it was last put on the screen: its triangles in pixels, and what they were made from, so that a change
// is noticed and only what is necessary is worked out anew.
#pragma once

#include <optional>
#include <vector>

#include "platform/canvas/Mesh.h"
#include "platform/canvas/Painter.h"

namespace Engine {

class Graphic;

class DrawnGraphic {
public:
    // Where and how a graphic is to be seen.
    struct View {
        Affine ToScreen;
        Vector2 Size;
        float Opacity = 1;
        PixelRect Clip;

        bool operator==(const View&) const = default;
    };

    // Follows the graphic, and adds the areas of the screen on which something has changed. Far from what is in sight
    // it isn't drawn at all.
    void Update(Graphic& graphic, View view, const PixelRect& sight, float canvasScale, std::vector<PixelRect>& damage);

    // It moves, and is to be drawn once more when it has come to rest; or its picture isn't ready.
    bool IsUnderWay() const { return _isMoving || _isIncomplete; }

    const PixelRect& Bounds() const { return _bounds; }
    const PixelRect& Solid() const { return _solid; }  // nothing can be seen through this part

    void Draw(Painter& painter, const PixelRect& area) const;

private:
    struct Part {
        Picture Texture;
        std::vector<PixelVertex> Vertices;
        std::vector<uint32_t> Corners;
    };
    void Resolve(const Graphic& graphic);
    PixelVertex ToPixels(const MeshVertex& vertex, Color color, Vector2 pictureSize) const;
    void Move(Vector2 way);
    void FindAreas(bool isOpaque);

    View _view;
    Affine _toScreen;  // as it is drawn
    std::optional<Mesh> _mesh;
    bool _isIncomplete = false;
    bool _isMoving = false;
    bool _isBrisk = false;  // goes from pixel to pixel and stays sharp; what moves gently passes in between
    std::vector<Part> _parts;
    std::vector<PixelRect> _areas;  // where it is seen: one, unless it is scattered
    PixelRect _bounds;              // all of them
    PixelRect _solid;
};

}  // namespace Engine
