// Everything that the player sees: all canvases in their order, drawn into one picture. Only what has changed is drawn
// anew; a frame in which nothing changes costs next to nothing.
#pragma once

#include <vector>

#include "platform/base/Math.h"

namespace Engine {

class CanvasGroup;
class Graphic;
class Mask;
class SceneObject;

class Display {
public:
    static Display& Instance();

    // The topmost graphic that takes touches at that point of the canvas, or none.
    Graphic* Touched(Vector2 point);

private:
    // What everything below an object has in common.
    struct Branch {
        int Parent;
        const SceneObject* Object;
        const CanvasGroup* Group;
        const Mask* Cut;
        bool IsLeaving;

        float Opacity;
        bool TakesTouches;
        Rect Clip;  // on the canvas
    };
    struct Item {
        Graphic* What;
        int Branch;
        int Order;  // of the nested canvas that it belongs to
    };

    void CollectItems();  // if the tree has changed
    void Collect(const SceneObject& object, int branch, int order);
    void UpdateBranches();

    std::vector<Branch> _branches;  // parents first
    std::vector<Item> _items;       // the last one is drawn on top
};

}  // namespace Engine
