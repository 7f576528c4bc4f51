/*
 * Keeps a stack of items, finds out which pixels of it have changed, and draws those anew. Items
 * gathered by Add become the stack in Complete, which notes where something went or changed
 * places. Update then passes the view down to the items and collects the changed areas, along with
 * the bounds and the layer for fading or cutting. Paint, Draw and Covers rely on those bounds and
 * that layer, so Update has to come before them.
 */
#include "platform/canvas/Surface.h"

#include "base/Guard.h"
#include "platform/canvas/Canvas.h"

namespace Engine {

namespace {

PixelRect PixelBounds(const UIRect& rect, const Affine& toPixels) {
    const Rect bounds = BoundsOf(rect, toPixels);
    // Clamped first, since a float beyond the range of int has no defined result; 10.4 becomes 10
    // and 10.6 becomes 11.
    const auto pixel = [](float exact) { return int(std::lround(std::clamp(exact, -1e6f, 1e6f))); };
    return {pixel(bounds.X), pixel(bounds.Y), pixel(bounds.Right()), pixel(bounds.Top())};
}

}  // namespace

void Surface::Complete() {
    // Stable, so equal orders keep the sequence in which they were added: orders 0, 1, 0 give
    // first, third, second.
    std::ranges::stable_sort(_added, {}, &Added::Order);
    const auto before = std::exchange(_items, {});
    for (auto& added : std::exchange(_added, {})) _items.push_back(std::move(added.Item));
    if (_items == before) return;

    // The plain pointers stay valid as keys because before still holds the items.
    std::unordered_map<const SurfaceItem*, int> places;
    for (int i = 0; i < int(before.size()); ++i) places[before[i].get()] = i;
    int highest = -1;
    for (const auto& item : _items) {
        const auto found = places.find(item.get());
        const int place = found == places.end() ? -1 : found->second;
        // Only what now lies under something it used to cover, or is new, counts: if A B C becomes
        // C A B, C sets highest to 2, and A (0) and B (1) are marked.
        if (place < highest || place < 0) Merge(_left, item->Bounds());
        highest = std::max(highest, place);
        places.erase(item.get());
    }
    for (const auto& [gone, place] : places) Merge(_left, gone->Bounds());
}

void Surface::Update(const View& view, Changes& changes) {
    float opacity = 1;
    for (const auto* group : _role.Groups) opacity *= Clamp01(group->Opacity());
    // A single graphic fades by itself; several that lie upon each other would shine through.
    const bool fadesByItself = opacity <= 0 || IsSingle();
    View inside = view;
    // The item takes the whole fading and 1 remains here, so that it isn't faded a second time by
    // the layer.
    if (fadesByItself) inside.Opacity *= std::exchange(opacity, 1);
    if (_role.Cut) {
        const UIRect& rect = _role.Cut->Rect();
        const Affine toPixels = view.PlaceOf(rect);
        // The former place is kept while only rounding differs, so the edge of the cut doesn't
        // flicker between pixels.
        if (!IsNear(toPixels, _cutToPixels)) _cutToPixels = toPixels;
        const PixelRect place = PixelBounds(rect, _cutToPixels);
        inside.Clip = Intersection(view.Clip, place);
        inside.Sight = Intersection(view.Sight, place);
    }
    _bounds = {};
    for (const auto& item : _items) {
        Guarded("drawing", [&] { item->Update(inside, changes); });
        _bounds = Union(_bounds, item->Bounds());
    }
    std::ranges::copy(std::exchange(_left, {}), std::back_inserter(changes.Areas));
    UpdateLayer(opacity, view, _role.Cut ? inside.Clip : _bounds, changes);
}

void Surface::UpdateLayer(float opacity, const View& view, const PixelRect& clip, Changes& changes) {
    Layer layer;
    if (opacity < 1 || _role.Cut) layer = Layer(opacity, _role.Cut, _cutToPixels, view.CanvasScale(), clip);
    if (layer == _layer) return;
    // Both the former places and the new ones, as a layer that has moved or gone leaves its traces
    // behind.
    std::ranges::copy(_layer.Places(), std::back_inserter(changes.Areas));
    std::ranges::copy(layer.Places(), std::back_inserter(changes.Areas));
    _layer = std::move(layer);
}

void Surface::Forget() {
    for (const auto& item : _items) item->Forget();
}

bool Surface::IsSingle() const { return _items.empty() || (_items.size() == 1 && _items[0]->IsSingle()); }

bool Surface::Covers(const PixelRect& area) const {
    // One item alone must cover the area; two that cover half of it each don't count.
    return _bounds.Contains(area) && !_layer.IsNeeded(area) &&
           std::ranges::any_of(_items, [&](const auto& item) { return item->Covers(area); });
}

void Surface::Paint(Painter& painter, const std::vector<PixelRect>& areas) const {
    // Parts may be drawn at the same time, so no pixel may belong to two.
    painter.DrawParts(WithoutOverlaps(areas), [this](Painter& painter, const PixelRect& part) {
        if (!Covers(part)) painter.Clear(part);
        Draw(painter, part);
    });
}

void Surface::Draw(Painter& painter, const PixelRect& area) const {
    const PixelRect seen = Intersection(area, _bounds);
    if (seen.IsEmpty()) return;
    _layer.Draw(painter, seen, [this](Painter& painter, const PixelRect& part) { DrawItems(painter, part); });
}

void Surface::DrawItems(Painter& painter, const PixelRect& area) const {
    // Goes down from the top to the first item that hides everything below it, and draws upwards
    // from there; if none does, it starts at the bottom.
    auto item = _items.end();
    while (item != _items.begin() && !(*--item)->Covers(area)) {
    }
    for (; item != _items.end(); ++item) (*item)->Draw(painter, area);
}

Graphic* Surface::Touched(Vector2 point) {
    const bool isClosed = std::ranges::any_of(_role.Groups, [](const auto* group) { return !group->TakesTouches(); });
    const bool isCutOff = _role.Cut && !BoundsOf(_role.Cut->Rect(), _role.Cut->Rect().ToCanvas()).Contains(point);
    if (isClosed || isCutOff) return nullptr;
    for (auto item = _items.rbegin(); item != _items.rend(); ++item)
        if (Graphic* touched = (*item)->Touched(point)) return touched;
    return nullptr;
}

}  // namespace Engine
