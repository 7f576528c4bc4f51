// A graphic as it was last drawn: its triangles in pixels, and what they were made from, so that a change is noticed
// and only what is necessary is worked out anew.
#pragma once

#include <optional>

#include "platform/canvas/Mesh.h"
#include "platform/canvas/Painter.h"
#include "platform/canvas/SurfaceItem.h"

namespace Engine {

class DrawnGraphic : public SurfaceItem {
public:
    explicit DrawnGraphic(Graphic& graphic) : _graphic(&graphic) {}

    void Update(const View& view, Changes& changes) override;  // far from what is in sight it isn't drawn at all
    void Forget() override { *this = DrawnGraphic(*_graphic); }
    PixelRect Bounds() const override { return _bounds; }
    bool IsSingle() const override { return true; }
    bool Covers(const PixelRect& area) const override { return _solid.Contains(area); }
    void Draw(Painter& painter, const PixelRect& area) const override;
    Graphic* Touched(Vector2 point) override;

private:
    // Where and how the graphic is to be seen.
    struct Place {
        Affine ToPixels;
        Vector2 Size;
        float Opacity = 1;
        PixelRect Clip;

        bool operator==(const Place&) const = default;
        bool IsAsLargeAs(const Place& other) const {
            return Size == other.Size && ToPixels.XAxis == other.ToPixels.XAxis &&
                   ToPixels.YAxis == other.ToPixels.YAxis;
        }
    };
    // What goes briskly moves from pixel to pixel and stays sharp; what moves gently passes in between. When it has
    // come to rest it is drawn once more.
    enum class Motion { None, Gentle, Brisk };

    struct Part {
        Picture Texture;
        std::vector<PixelVertex> Vertices;
        std::vector<uint32_t> Corners;
    };
    Motion MotionSince(const Place& before) const;
    void Resolve();
    PixelVertex ToPixels(const MeshVertex& vertex, Color color, Vector2 pictureSize) const;
    void Move(Vector2 way);
    void FindAreas();

    Graphic* _graphic;
    Place _place;
    Affine _toPixels;  // as it is drawn
    Motion _motion = Motion::None;
    std::optional<Mesh> _mesh;
    bool _isIncomplete = false;  // its picture isn't ready
    std::vector<Part> _parts;
    std::vector<PixelRect> _areas;  // where it is seen: one, unless it is scattered
    PixelRect _bounds;              // all of them
    PixelRect _solid;               // nothing can be seen through this part
};

}  // namespace Engine
