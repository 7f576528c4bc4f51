#include "platform/canvas/Mesh.h"

namespace Engine {

void Mesh::AddTriangles(const std::vector<MeshVertex>& vertices, const std::vector<uint32_t>& corners,
                        const Picture& picture) {
    const auto first = uint32_t(_vertices.size());
    _vertices.insert(_vertices.end(), vertices.begin(), vertices.end());
    for (const uint32_t corner : corners) _corners.push_back(first + corner);
    const bool isOfSameKind =
        !_parts.empty() && _parts.back().Texture == picture && _parts.back().UsesOwnColors == _usesOwnColors;
    if (!isOfSameKind) _parts.push_back({picture, _usesOwnColors, 0});
    _parts.back().End = uint32_t(_corners.size());
}

void Mesh::AddRect(Rect place, Color tint, const Picture& picture, Rect part) {
    AddTriangles({{{place.X, place.Top()}, tint, {part.X, part.Y}},
                  {{place.Right(), place.Top()}, tint, {part.Right(), part.Y}},
                  {{place.Right(), place.Y}, tint, {part.Right(), part.Top()}},
                  {{place.X, place.Y}, tint, {part.X, part.Top()}}},
                 {0, 1, 2, 0, 2, 3}, picture);
}

}  // namespace Engine
