// The colours that a graphic gives to the corners of its mesh: its own one, its gradient, its opacity.
#pragma once

#include <vector>

#include "platform/canvas/Mesh.h"

namespace Engine {

class Gradient;
class Graphic;

class Coloring {
public:
    // Where the corners have colours of their own, only its opacity may count.
    Coloring(const Graphic& graphic, float opacity, bool usesOwnColors, bool usesOwnOpacity);

    // Of the corner of a triangle in whose middle the gradient is at `neighbour`.
    Color Of(const MeshVertex& vertex, float neighbour) const;
    float MiddleOf(const MeshVertex& a, const MeshVertex& b, const MeshVertex& c) const;

    bool HasSteps() const;  // neighbouring triangles may have different colours where they touch

    // Cuts triangles along the lines where the gradient bends, since colours run straight inside a triangle.
    void CutAtBends(std::vector<MeshVertex>& vertices, std::vector<uint32_t>& corners) const;

private:
    float PlaceOf(const MeshVertex& vertex) const;  // along the gradient, from 0 to 1 over the whole rectangle

    const Gradient& _gradient;
    bool _hasGradient;
    Color _color;
    Vector2 _middle;
    Vector2 _step;
};

}  // namespace Engine
