#include "ui/views/SunshineView.h"

#include "platform/canvas/Mesh.h"
#include "platform/scene/Fields.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(SunshineView)

void SunshineView::Draw(Mesh& mesh) const {
    const Vector2 middle = Rect().LocalRect().Center() + _offset;
    const float outer = Rect().Size().X / 2;
    const float inner = outer / std::max(_innerRadius, 1.0f);
    const Color end = _shineSprite.IsNone() ? Color().WithAlpha(0) : Color();
    for (int ray = 0; ray < _shineCount; ++ray) {
        const float angle = 360 * float(ray) / float(_shineCount);
        const auto corner = [&](float side, float radius, Color tint) {
            const float turn = ToRadians(angle + side * _shineWidth);
            const Vector2 part{(side + 1) / 2, radius == inner ? 1.0f : 0.0f};
            return MeshVertex{middle + Vector2{std::cos(turn), std::sin(turn)} * radius, tint, part};
        };
        mesh.AddTriangles({corner(-1, inner, {}), corner(-1, outer, end), corner(1, outer, end), corner(1, inner, {})},
                          {0, 1, 2, 0, 2, 3}, _shineSprite);
    }
}

}  // namespace Tavrinomek::Common
