// Something that is drawn as a whole: the screen, a scene on it, what fades as a group or is cut by a mask. On it lie
// graphics and further surfaces, whose pictures become parts of its own.
#pragma once

#include <memory>

#include "platform/canvas/Layer.h"
#include "platform/canvas/SurfaceItem.h"

namespace Engine {

class CanvasGroup;

class Surface : public SurfaceItem {
public:
    // What the scene says about it.
    struct Role {
        Surface* Ground = nullptr;               // that it lies on; the screen lies on none
        std::vector<const CanvasGroup*> Groups;  // that fade it as a whole, or close it to touches
        const Mask* Cut = nullptr;
        bool HoldsCanvases = false;  // those with an order of their own, further up on it, don't leave it
    };
    const Role& GetRole() const { return _role; }
    void SetRole(Role role) { _role = std::move(role); }

    // What is added lies in front of what has a lower order or was added before. It takes the place of what lay there
    // when it is complete.
    void Add(std::shared_ptr<SurfaceItem> item, int order = 0) { _added.push_back({order, std::move(item)}); }
    void Complete();

    // Draws it anew in these areas, on a ground of its own.
    void Paint(Painter& painter, const std::vector<PixelRect>& areas) const;

    void Update(const View& view, Changes& changes) override;
    void Forget() override;
    PixelRect Bounds() const override { return _bounds; }
    bool IsSingle() const override;
    bool Covers(const PixelRect& area) const override;
    void Draw(Painter& painter, const PixelRect& area) const override;
    Graphic* Touched(Vector2 point) override;

private:
    struct Added {
        int Order;
        std::shared_ptr<SurfaceItem> Item;
    };
    void UpdateLayer(float opacity, const View& view, const PixelRect& clip, Changes& changes);
    void DrawItems(Painter& painter, const PixelRect& area) const;

    Role _role;
    std::vector<std::shared_ptr<SurfaceItem>> _items;  // the last one is drawn on top
    std::vector<Added> _added;
    std::vector<PixelRect> _left;  // where something is gone or has changed places since the last picture
    PixelRect _bounds;             // of all that lies on it
    Affine _cutToPixels;
    Layer _layer;  // by way of which it is drawn where it fades or is cut
};

}  // namespace Engine
