#include "platform/canvas/Display.h"

#include "platform/base/Singletons.h"
#include "platform/canvas/Canvas.h"
#include "platform/canvas/Graphic.h"
#include "platform/scene/SceneChanges.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Scenes.h"

namespace Engine {

namespace {

constexpr Rect WholeCanvas{-540, -960, 1080, 1920};

Rect Common(Rect a, Rect b) {
    const float x = std::max(a.X, b.X);
    const float y = std::max(a.Y, b.Y);
    return {x, y, std::max(0.0f, std::min(a.Right(), b.Right()) - x), std::max(0.0f, std::min(a.Top(), b.Top()) - y)};
}

// The upright rectangle around a turned one.
Rect Bounds(const UIRect& rect) {
    const Affine& toCanvas = rect.ToCanvas();
    const Rect local = rect.LocalRect();
    const Vector2 middle = toCanvas.Apply(local.Center());
    const float width = std::abs(toCanvas.XAxis.X) * local.Width + std::abs(toCanvas.YAxis.X) * local.Height;
    const float height = std::abs(toCanvas.XAxis.Y) * local.Width + std::abs(toCanvas.YAxis.Y) * local.Height;
    return {middle.X - width / 2, middle.Y - height / 2, width, height};
}

int SortingOrder(const SceneObject& root) {
    const auto* canvas = root.Find<Canvas>();
    return canvas ? canvas->SortingOrder() : 0;
}

}  // namespace

Display& Display::Instance() { return Singletons::Get<Display>(); }

Graphic* Display::Touched(Vector2 point) {
    CollectItems();
    UpdateBranches();
    for (auto item = _items.rbegin(); item != _items.rend(); ++item) {
        const Branch& branch = _branches[item->Branch];
        if (!item->What->TakesTouches() || !branch.TakesTouches || !branch.Clip.Contains(point)) continue;
        const UIRect& rect = item->What->Rect();
        const Affine& toCanvas = rect.ToCanvas();
        const bool isFlat = toCanvas.XAxis.X * toCanvas.YAxis.Y == toCanvas.XAxis.Y * toCanvas.YAxis.X;
        if (!isFlat && rect.LocalRect().Contains(toCanvas.Inverse().Apply(point))) return item->What;
    }
    return nullptr;
}

void Display::CollectItems() {
    if (!std::exchange(SceneChanges::Instance().HasNewTree, false)) return;
    SceneChanges::Instance().HasNewLook = true;
    _branches.clear();
    _items.clear();
    auto roots = Scenes::Instance().Roots();
    std::stable_sort(roots.begin(), roots.end(),
                     [](const SceneObject* a, const SceneObject* b) { return SortingOrder(*a) < SortingOrder(*b); });
    for (const SceneObject* root : roots) {
        const auto first = ptrdiff_t(_items.size());
        Collect(*root, -1, 0);
        std::stable_sort(_items.begin() + first, _items.end(),
                         [](const Item& a, const Item& b) { return a.Order < b.Order; });
    }
}

void Display::Collect(const SceneObject& object, int branch, int order) {
    if (!object.IsActiveInHierarchy()) return;
    Branch own{branch, &object, nullptr, nullptr, false, 1, true, WholeCanvas};
    std::vector<Graphic*> graphics;
    for (const auto& component : object.Components()) {
        if (const auto* canvas = dynamic_cast<const Canvas*>(component.get())) {
            if (!canvas->IsOn()) return;
            if (branch >= 0 && canvas->HasOwnOrder()) order = canvas->SortingOrder();
        } else if (!component->IsOn()) {
            continue;
        } else if (auto* graphic = dynamic_cast<Graphic*>(component.get())) {
            graphics.push_back(graphic);
        } else if (const auto* group = dynamic_cast<const CanvasGroup*>(component.get())) {
            own.Group = group;
        } else if (const auto* mask = dynamic_cast<const Mask*>(component.get())) {
            own.Cut = mask;
        }
    }
    if (branch < 0 || own.Group || own.Cut) {
        branch = int(_branches.size());
        _branches.push_back(own);
    }
    for (Graphic* graphic : graphics) _items.push_back({graphic, branch, order});
    for (const auto& child : object.Children()) Collect(*child, branch, order);
}

void Display::UpdateBranches() {
    for (Branch& branch : _branches) {
        if (branch.Parent < 0) {
            branch.Opacity = 1;
            branch.TakesTouches = !Scenes::Instance().IsLeaving(branch.Object->Scene());
            branch.Clip = WholeCanvas;
        } else {
            const Branch& parent = _branches[branch.Parent];
            branch.Opacity = parent.Opacity;
            branch.TakesTouches = parent.TakesTouches;
            branch.Clip = parent.Clip;
        }
        if (branch.Group) {
            branch.Opacity *= branch.Group->Opacity();
            branch.TakesTouches &= branch.Group->TakesTouches();
        }
        if (branch.Cut) branch.Clip = Common(branch.Clip, Bounds(branch.Object->Rect()));
    }
}

}  // namespace Engine
