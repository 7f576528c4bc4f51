// Everything that the player sees: all canvases in their order, drawn into one picture. Only what has changed is drawn
// anew; a frame in which nothing changes costs next to nothing.
#pragma once

#include <memory>
#include <vector>

#include "platform/canvas/DrawnGraphic.h"
#include "platform/canvas/Layer.h"
#include "platform/canvas/ScrolledPart.h"
#include "platform/scene/UIRect.h"

namespace Engine {

class CanvasGroup;
class Graphic;
class Mask;
class SceneObject;

class Display {
public:
    static Display& Instance();

    static constexpr Rect WholeCanvas{-UIRect::CanvasSize.X / 2, -UIRect::CanvasSize.Y / 2, UIRect::CanvasSize.X,
                                      UIRect::CanvasSize.Y};

    // Where it is drawn from now on, or a part of it. Without a painter nothing is drawn.
    void SetPainter(std::shared_ptr<Painter> painter, Rect part = WholeCanvas);

    // Forgets what was drawn: everything is drawn once more.
    void Refresh();

    // Draws what has changed, and tells where that was.
    std::vector<PixelRect> Draw();

    // From the pixels of the painter to the canvas, which lies in their middle as large as it fits in.
    Vector2 ToCanvas(Vector2 pixel) const { return _toScreen.Inverse().Apply(pixel); }

    // The topmost graphic that takes touches at that point of the canvas, or none.
    Graphic* Touched(Vector2 point);

private:
    // What everything below an object has in common.
    struct Branch {
        int Parent;
        const SceneObject* Object;
        const CanvasGroup* Group = nullptr;
        const Mask* Cut = nullptr;
        bool IgnoresMasks = false;
        std::shared_ptr<ScrolledPart> Part;  // that it lies in; its pixels are counted there. None: the screen
        int GraphicCount = 0;                // in the branch and in those below it

        bool IsLeaving = false;
        bool TakesTouches = true;
        Rect Clip;               // on the canvas
        PixelRect PixelClip;     // without that of the scrolled part
        float Opacity = 1;       // of each graphic by itself
        float WholeOpacity = 1;  // that of all sheets included
        float SheetOpacity = 1;
        Affine ToScreen;  // of its rectangle
        Layer Sheet;      // what lies in the branch comes to the screen by it
    };
    // By the numbers of their branches; -1 is the screen itself.
    struct Sheets {
        std::vector<int> Of;      // where what lies in a branch is drawn
        std::vector<int> Around;  // where a branch's own sheet is drawn
    };
    struct Item {
        Graphic* What;
        int Branch;
        int Order;  // of the nested canvas that it belongs to
        DrawnGraphic Drawn;
    };

    void CollectItems();  // if the tree has changed
    void Collect(const SceneObject& object, int branch, int order);
    std::shared_ptr<ScrolledPart> PartOf(const SceneObject& content, std::shared_ptr<ScrolledPart> around);
    void CountItemsOfParts();
    void TakeOver(std::vector<Item> old, const std::vector<Branch>& oldBranches);
    void TakeOverSheets(std::vector<Branch> old);
    void UpdateBranches();
    void UpdateParts();
    void UpdateItems();
    void UpdateSheets();
    PixelRect UpdatePart(ScrolledPart& part, const PixelRect& bounds);
    void AddDamage(ScrolledPart* part, PixelRect area);
    void AddDamage(const Branch& branch);  // where its sheet changes something
    Affine ToScreen(const UIRect& rect, const ScrolledPart* part) const;

    // What lies on the ground, which is a scrolled part or the screen itself; areas are those of the ground.
    using Ground = const ScrolledPart*;
    void Draw(Painter& painter, const std::vector<PixelRect>& areas, Ground ground) const;
    std::vector<PixelRect> PiecesOf(const PixelRect& area, Ground ground) const;
    void DrawPiece(Painter& painter, const PixelRect& area, Ground ground) const;
    Sheets SheetsAt(const PixelRect& area, Ground ground) const;
    void GoToSheet(int& current, int next, const Sheets& sheets, Painter& painter, const PixelRect& area,
                   Ground ground) const;

    std::vector<Branch> _branches;                      // parents first
    std::vector<Item> _items;                           // the last one is drawn on top
    std::vector<std::shared_ptr<ScrolledPart>> _parts;  // outer ones first
    std::shared_ptr<Painter> _painter;
    std::shared_ptr<Painter> _spareSheet;  // for the next part that moves; fresh memory takes long
    Affine _toScreen;
    PixelRect _screen;               // where the canvas lies
    std::vector<PixelRect> _damage;  // what has to be drawn anew
    bool _hasMoving = false;
};

}  // namespace Engine
