#include "platform/canvas/Display.h"

#include "base/Guard.h"
#include "base/Singletons.h"
#include "platform/canvas/Canvas.h"
#include "platform/canvas/Graphic.h"
#include "platform/scene/SceneChanges.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Scenes.h"

namespace Engine {

namespace {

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

// Cuts the common part out of a piece.
std::vector<PixelRect> RestAround(const PixelRect& common, const PixelRect& piece) {
    std::vector<PixelRect> rest{{piece.Left, piece.Top, piece.Right, common.Top},
                                {piece.Left, common.Top, common.Left, common.Bottom},
                                {common.Right, common.Top, piece.Right, common.Bottom},
                                {piece.Left, common.Bottom, piece.Right, piece.Bottom}};
    std::erase_if(rest, [](const PixelRect& part) { return part.IsEmpty(); });
    return rest;
}

std::vector<PixelRect> Without(const PixelRect& taken, const std::vector<PixelRect>& pieces) {
    std::vector<PixelRect> left;
    for (const auto& piece : pieces) {
        const PixelRect common = Intersection(piece, taken);
        if (common.IsEmpty())
            left.push_back(piece);
        else
            std::ranges::copy(RestAround(common, piece), std::back_inserter(left));
    }
    return left;
}

int SortingOrder(const SceneObject& root) {
    const auto* canvas = root.Find<Canvas>();
    return canvas ? canvas->SortingOrder() : 0;
}

}  // namespace

Display& Display::Instance() { return Singletons::Get<Display>(); }

void Display::SetPainter(std::shared_ptr<Painter> painter, Rect part) {
    _painter = std::move(painter);
    if (!_painter) return;
    const auto width = float(_painter->Width());
    const auto height = float(_painter->Height());
    const float scale = std::min(width / part.Width, height / part.Height);
    const float left = std::round((width - part.Width * scale) / 2);
    const float top = std::round((height - part.Height * scale) / 2);
    _toScreen = {{scale, 0}, {0, -scale}, {left - part.X * scale, top + part.Top() * scale}};
    Refresh();
}

void Display::Refresh() {
    SceneChanges::Instance().HasNewTree = true;
    for (Item& item : _items) item.Drawn = {};
    if (_painter) _damage = {{0, 0, _painter->Width(), _painter->Height()}};
}

std::vector<PixelRect> Display::Draw() {
    auto& changes = SceneChanges::Instance();
    const bool isSame = !changes.HasNewTree && !changes.HasNewLook && !_hasMoving && _damage.empty();
    if (!_painter || isSame) return {};
    CollectItems();
    UpdateBranches();
    changes.HasNewLook = false;
    UpdateItems();
    UpdateSheets();
    std::vector<PixelRect> pieces;
    for (auto area = _damage.begin(); area != _damage.end(); ++area) {
        // They are drawn at the same time, so no pixel may belong to two.
        std::vector<PixelRect> own{*area};
        for (auto earlier = _damage.begin(); earlier != area; ++earlier) own = Without(*earlier, own);
        for (const auto& part : own) std::ranges::copy(PiecesOf(part), std::back_inserter(pieces));
    }
    _painter->DrawParts(pieces, [this](Painter& painter, const PixelRect& part) { DrawPiece(painter, part); });
    return std::exchange(_damage, {});
}

Graphic* Display::Touched(Vector2 point) {
    CollectItems();
    UpdateBranches();
    for (auto item = _items.rbegin(); item != _items.rend(); ++item) {
        const Branch& branch = _branches[item->Branch];
        if (!item->What->TakesTouches() || !branch.TakesTouches || !branch.Clip.Contains(point)) continue;
        const UIRect& rect = item->What->Rect();
        const Affine& toCanvas = rect.ToCanvas();
        const bool isFlat = toCanvas.XAxis.X * toCanvas.YAxis.Y == toCanvas.XAxis.Y * toCanvas.YAxis.X;
        const bool isHit = !isFlat && rect.LocalRect().Contains(toCanvas.Inverse().Apply(point));
        // What lies below a leaving scene isn't touched either: players mean what they see.
        if (isHit) return branch.IsLeaving ? nullptr : item->What;
    }
    return nullptr;
}

void Display::CollectItems() {
    if (!std::exchange(SceneChanges::Instance().HasNewTree, false)) return;
    SceneChanges::Instance().HasNewLook = true;
    auto oldBranches = std::exchange(_branches, {});
    auto old = std::exchange(_items, {});
    auto roots = Scenes::Instance().Roots();
    std::stable_sort(roots.begin(), roots.end(),
                     [](const SceneObject* a, const SceneObject* b) { return SortingOrder(*a) < SortingOrder(*b); });
    for (const SceneObject* root : roots) {
        const auto first = ptrdiff_t(_items.size());
        Collect(*root, -1, 0);
        std::stable_sort(_items.begin() + first, _items.end(),
                         [](const Item& a, const Item& b) { return a.Order < b.Order; });
    }
    for (auto branch = _branches.rbegin(); branch != _branches.rend(); ++branch)
        if (branch->Parent >= 0) _branches[branch->Parent].GraphicCount += branch->GraphicCount;
    TakeOverSheets(std::move(oldBranches));
    TakeOver(std::move(old));
}

// Sheets that are gone leave damage behind.
void Display::TakeOverSheets(std::vector<Branch> old) {
    for (Branch& branch : old) {
        if (branch.Sheet.Places().empty()) continue;
        const auto same = std::ranges::find(_branches, branch.Object, &Branch::Object);
        if (same != _branches.end())
            same->Sheet = std::move(branch.Sheet);
        else
            AddDamage(branch.Sheet);
    }
}

// Graphics that were there before keep what was drawn of them. What is gone or has changed places leaves damage behind.
void Display::TakeOver(std::vector<Item> old) {
    std::unordered_map<const Graphic*, int> places;
    for (int i = 0; i < int(old.size()); ++i) places[old[i].What] = i;
    int highest = -1;
    for (Item& item : _items) {
        const auto found = places.find(item.What);
        if (found == places.end()) continue;
        const int place = found->second;
        item.Drawn = std::move(old[place].Drawn);
        old[place].What = nullptr;
        if (place < highest) AddDamage(item.Drawn.Bounds());
        highest = std::max(highest, place);
    }
    for (const Item& item : old)
        if (item.What) AddDamage(item.Drawn.Bounds());
}

void Display::Collect(const SceneObject& object, int branch, int order) {
    if (!object.IsActiveInHierarchy()) return;
    Branch own{branch, &object};
    std::vector<Graphic*> graphics;
    for (const auto& component : object.Components()) {
        if (const auto* canvas = dynamic_cast<const Canvas*>(component.get())) {
            if (!canvas->IsOn()) return;
            if (branch >= 0 && canvas->HasOwnOrder()) order = canvas->SortingOrder();
            own.IgnoresMasks = canvas->IgnoresMasks();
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
    if (branch < 0 || own.Group || own.Cut || own.IgnoresMasks) {
        branch = int(_branches.size());
        _branches.push_back(own);
    }
    for (Graphic* graphic : graphics) _items.push_back({graphic, branch, order, {}});
    _branches[branch].GraphicCount += int(graphics.size());
    for (const auto& child : object.Children()) Collect(*child, branch, order);
}

void Display::UpdateBranches() {
    Branch screen{-1, nullptr};
    screen.Clip = WholeCanvas;
    for (Branch& branch : _branches) {
        const Branch& parent = branch.Parent < 0 ? screen : _branches[branch.Parent];
        branch.IsLeaving = branch.Parent < 0 ? Scenes::Instance().IsLeaving(branch.Object->Scene()) : parent.IsLeaving;
        branch.TakesTouches = parent.TakesTouches && (!branch.Group || branch.Group->TakesTouches());
        branch.Clip = branch.IgnoresMasks ? WholeCanvas : parent.Clip;
        if (branch.Cut) branch.Clip = Common(branch.Clip, Bounds(branch.Object->Rect()));

        // A single graphic fades by itself; several that lie upon each other would shine through.
        const float opacity = branch.Group ? Clamp01(branch.Group->Opacity()) : 1;
        const bool fadesAsOne = branch.GraphicCount > 1 && opacity > 0;
        branch.SheetOpacity = fadesAsOne ? opacity : 1;
        branch.Opacity = (branch.IgnoresMasks ? parent.WholeOpacity : parent.Opacity) * (fadesAsOne ? 1 : opacity);
        branch.WholeOpacity = parent.WholeOpacity * opacity;
    }
}

void Display::UpdateItems() {
    _hasMoving = false;
    std::vector<PixelRect> clips;
    for (const Branch& branch : _branches) clips.push_back(ToPixels(branch.Clip));
    std::vector<PixelRect> damage;
    for (Item& item : _items) {
        const UIRect& rect = item.What->Rect();
        const DrawnGraphic::View view{_toScreen.After(rect.ToCanvas()), rect.Size(), _branches[item.Branch].Opacity,
                                      clips[item.Branch]};
        Guarded("drawing", [&] { item.Drawn.Update(*item.What, view, _toScreen.XAxis.X, damage); });
        for (const auto& area : std::exchange(damage, {})) AddDamage(area);
        _hasMoving |= item.Drawn.IsUnderWay();
    }
}

void Display::UpdateSheets() {
    std::vector<PixelRect> bounds(_branches.size());
    for (const Item& item : _items) bounds[item.Branch] = Union(bounds[item.Branch], item.Drawn.Bounds());
    for (int i = int(_branches.size()) - 1; i >= 0; --i) {
        Branch& branch = _branches[i];
        if (branch.Parent >= 0 && !branch.IgnoresMasks) bounds[branch.Parent] = Union(bounds[branch.Parent], bounds[i]);
        if (!branch.Cut && branch.SheetOpacity >= 1 && branch.Sheet.Places().empty()) continue;
        const PixelRect place = branch.Cut ? ToPixels(branch.Clip) : bounds[i];
        Layer sheet(branch.SheetOpacity, branch.Cut, branch.Object->Rect(), _toScreen, place);
        if (sheet == branch.Sheet) continue;
        AddDamage(branch.Sheet);
        AddDamage(sheet);
        branch.Sheet = std::move(sheet);
    }
}

void Display::AddDamage(const Layer& sheet) {
    for (const auto& place : sheet.Places()) AddDamage(place);
}

// Areas that nearly touch become one: drawing a little more costs less than drawing the same graphics twice.
void Display::AddDamage(PixelRect area) {
    if (area.IsEmpty()) return;
    constexpr int Allowance = 4000;
    constexpr size_t MostAreas = 40;
    while (true) {
        const auto wasteWith = [&](const PixelRect& other) {
            return Union(area, other).Area() - area.Area() - other.Area();
        };
        const auto nearest = std::ranges::min_element(_damage, {}, wasteWith);
        const bool isAlone =
            nearest == _damage.end() || (wasteWith(*nearest) > Allowance && _damage.size() < MostAreas);
        if (isAlone) break;
        area = Union(area, *nearest);
        _damage.erase(nearest);
    }
    _damage.push_back(area);
}

// Parts of an area that lie wholly on a sheet or beside it, so that as little as possible takes the way over sheets.
std::vector<PixelRect> Display::PiecesOf(const PixelRect& area) const {
    std::vector<PixelRect> pieces{area};
    for (const Branch& branch : _branches) {
        for (const auto& place : branch.Sheet.Places()) {
            for (size_t i = 0, count = pieces.size(); i < count; ++i) {
                const PixelRect piece = pieces[i];
                const PixelRect common = Intersection(piece, place);
                if (common.IsEmpty() || common == piece) continue;
                pieces[i] = common;
                std::ranges::copy(RestAround(common, piece), std::back_inserter(pieces));
            }
        }
    }
    return pieces;
}

void Display::DrawPiece(Painter& painter, const PixelRect& area) const {
    const Sheets sheets = SheetsAt(area);
    const auto isCover = [&](const Item& item) {
        return sheets.Of[item.Branch] < 0 && item.Drawn.Solid().Contains(area);
    };
    const auto cover = std::find_if(_items.rbegin(), _items.rend(), isCover);
    if (cover == _items.rend()) painter.Clear(area);
    int sheet = -1;
    for (auto item = cover == _items.rend() ? _items.begin() : cover.base() - 1; item != _items.end(); ++item) {
        if (Intersection(item->Drawn.Bounds(), area).IsEmpty()) continue;
        GoToSheet(sheet, sheets.Of[item->Branch], sheets, painter, area);
        item->Drawn.Draw(painter, area);
    }
    GoToSheet(sheet, -1, sheets, painter, area);
}

Display::Sheets Display::SheetsAt(const PixelRect& area) const {
    Sheets sheets;
    for (int i = 0; i < int(_branches.size()); ++i) {
        const Branch& branch = _branches[i];
        sheets.Around.push_back(branch.Parent < 0 || branch.IgnoresMasks ? -1 : sheets.Of[branch.Parent]);
        sheets.Of.push_back(branch.Sheet.IsNeeded(area) ? i : sheets.Around[i]);
    }
    return sheets;
}

// Brings sheets to the screen that are finished, and begins those up to the next one.
void Display::GoToSheet(int& current, int next, const Sheets& sheets, Painter& painter, const PixelRect& area) const {
    std::vector<int> way;
    const auto isOnWay = [&](int sheet) { return sheet < 0 || std::ranges::count(way, sheet) > 0; };
    for (int sheet = next; sheet >= 0; sheet = sheets.Around[sheet]) way.push_back(sheet);
    for (; !isOnWay(current); current = sheets.Around[current]) _branches[current].Sheet.End(painter, area);
    while (current != next) {
        const auto inside = std::ranges::find(way, current);  // the way leads outwards
        current = *(inside - 1);
        _branches[current].Sheet.Begin(painter, area);
    }
}

PixelRect Display::ToPixels(const Rect& area) const {
    const Vector2 upperLeft = _toScreen.Apply({area.X, area.Top()});
    const Vector2 lowerRight = _toScreen.Apply({area.Right(), area.Y});
    const auto pixel = [](float exact) { return int(std::lround(exact)); };
    return Intersection({pixel(upperLeft.X), pixel(upperLeft.Y), pixel(lowerRight.X), pixel(lowerRight.Y)},
                        {0, 0, _painter->Width(), _painter->Height()});
}

}  // namespace Engine
