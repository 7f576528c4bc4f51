// What a scroll area moves, as the display draws it: as if it stood still, and then moved by whole pixels. So rows stay
// sharp, keep together and needn't be worked out anew. While it moves, a sheet keeps what is seen of it, and only what
// comes into sight is painted.
#pragma once

#include <memory>
#include <vector>

#include "platform/canvas/Painter.h"
#include "platform/scene/UIRect.h"

namespace Engine {

class SceneObject;

// Whether two places are the same but for what rounding adds to those that are far away.
bool IsNear(const Affine& a, const Affine& b);

struct ScrolledPart {
    ScrolledPart(const SceneObject& content, std::shared_ptr<ScrolledPart> around)
        : Content(&content), Around(std::move(around)) {}

    const SceneObject* Content;
    std::shared_ptr<ScrolledPart> Around;  // it lies in another one, or directly on the screen

    // Finds out how far the content has moved.
    void Follow(const Affine& canvasToScreen);

    // From its own coordinates, in which it stands still, to those around it, and to the screen.
    PixelWay Step;
    PixelWay ToScreen;
    Vector2 ExactWay;  // to the screen, not rounded

    bool HasMoved = false;    // since the last picture
    bool IsScrolled = false;  // it has moved, and everything in it has the same coordinates as before

    // Which of the display's branches and items lie in it. If others are drawn in between, it can't have a sheet.
    int Branch = -1;
    int FirstItem = -1;
    int EndItem = -1;
    int ItemCount = 0;
    bool IsOnePiece() const { return EndItem - FirstItem == ItemCount; }

    PixelRect Window;  // what may be seen of it
    PixelRect Shown;   // where it was seen in the last picture, in the coordinates around it
    std::shared_ptr<Painter> Sheet;
    PixelRect SheetPlace;           // empty: what is on it is out of date
    std::vector<PixelRect> Damage;  // of the sheet

private:
    Affine _frame;  // where the object lies in which it moves
    Affine _start;  // where its own coordinates are those around it
};

}  // namespace Engine
