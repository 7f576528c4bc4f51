// What a graphic draws: triangles, each corner with a colour and a point of a picture.
//
// Everything is given in the coordinates of the graphic's rectangle. Edges that shall look smooth fade out over one
// pixel of the screen, which is why a mesh knows how large that is.
#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "platform/base/Math.h"
#include "platform/canvas/Picture.h"

namespace Engine {

struct MeshVertex {
    Vector2 Position;
    Color Tint;
    Vector2 PicturePoint;  // (0, 0) is the picture's upper left corner, (1, 1) the lower right one
};

class Mesh {
public:
    // What is added from now on: in the colour of the graphic, or in the colours of its corners only, of which the
    // graphic merely takes the opacity. Emojis and shadows are of that kind.
    void UseOwnColors(bool usesOwnColors) { _usesOwnColors = usesOwnColors; }

    void AddTriangles(const std::vector<MeshVertex>& vertices, const std::vector<uint32_t>& corners,
                      const Picture& picture = {});
    void AddRect(Rect place, Color tint = {}, const Picture& picture = {}, Rect part = {0, 0, 1, 1});

private:
    friend class Display;

    struct Part {
        Picture Texture;
        bool UsesOwnColors;
        uint32_t End;  // in Corners
    };
    std::vector<MeshVertex> _vertices;
    std::vector<uint32_t> _corners;
    std::vector<Part> _parts;
    bool _usesOwnColors = false;
};

}  // namespace Engine
