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

std::vector<PixelRect> Without(const PixelRect& taken, const std::vector<PixelRect>& pieces) {
    std::vector<PixelRect> left;
    for (const auto& piece : pieces) std::ranges::copy(Difference(piece, taken), std::back_inserter(left));
    return left;
}

int SortingOrder(const SceneObject& root) {
    const auto* canvas = root.Find<Canvas>();
    return canvas ? canvas->SortingOrder() : 0;
}

// Areas that nearly touch become one: drawing a little more costs less than drawing the same graphics twice.
void Merge(std::vector<PixelRect>& areas, PixelRect area) {
    if (area.IsEmpty()) return;
    constexpr int Allowance = 4000;
    constexpr size_t MostAreas = 40;
    while (true) {
        const auto wasteWith = [&](const PixelRect& other) {
            return Union(area, other).Area() - area.Area() - other.Area();
        };
        const auto nearest = std::ranges::min_element(areas, {}, wasteWith);
        const bool isAlone = nearest == areas.end() || (wasteWith(*nearest) > Allowance && areas.size() < MostAreas);
        if (isAlone) break;
        area = Union(area, *nearest);
        areas.erase(nearest);
    }
    areas.push_back(area);
}

// The upright rectangle around a graphic that may be turned.
PixelRect PixelBounds(const UIRect& rect, const Affine& toScreen) {
    const Rect local = rect.LocalRect();
    const Vector2 middle = toScreen.Apply(local.Center());
    const float width = std::abs(toScreen.XAxis.X) * local.Width + std::abs(toScreen.YAxis.X) * local.Height;
    const float height = std::abs(toScreen.XAxis.Y) * local.Width + std::abs(toScreen.YAxis.Y) * local.Height;
    const auto pixel = [](float exact) { return int(std::lround(std::clamp(exact, -1e6f, 1e6f))); };
    return {pixel(middle.X - width / 2), pixel(middle.Y - height / 2), pixel(middle.X + width / 2),
            pixel(middle.Y + height / 2)};
}

constexpr PixelRect Everywhere{-1'000'000, -1'000'000, 1'000'000, 1'000'000};

// From the coordinates of a scrolled part, or of the screen, to those of another one around it.
PixelWay Way(const ScrolledPart* part, const ScrolledPart* ground) {
    return (part ? part->ToScreen : PixelWay()) - (ground ? ground->ToScreen : PixelWay());
}

// Where an area of the ground lies on a part of it, as far as the part is seen there.
PixelRect AreaOn(const ScrolledPart* part, const PixelRect& area, const ScrolledPart* ground) {
    const PixelRect onPart = Moved(area, Way(ground, part));
    return part == ground ? area : Intersection(onPart, part ? part->Window : Everywhere);
}

// The outermost part on the ground that is shown by a sheet and holds this one, or null.
const ScrolledPart* Kept(const ScrolledPart* part, const ScrolledPart* ground) {
    const ScrolledPart* kept = nullptr;
    for (; part && part != ground; part = part->Around.get())
        if (part->Sheet) kept = part;
    return kept;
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
    const PixelRect canvas{int(std::lround(_toScreen.Apply({WholeCanvas.X, 0}).X)),
                           int(std::lround(_toScreen.Apply({0, WholeCanvas.Top()}).Y)),
                           int(std::lround(_toScreen.Apply({WholeCanvas.Right(), 0}).X)),
                           int(std::lround(_toScreen.Apply({0, WholeCanvas.Y}).Y))};
    _screen = Intersection(canvas, {0, 0, _painter->Width(), _painter->Height()});
    Refresh();
}

void Display::Refresh() {
    SceneChanges::Instance().HasNewTree = true;
    for (Item& item : _items) item.Drawn = {};
    for (const auto& part : _parts) part->Sheet = nullptr;
    _spareSheet = nullptr;
    if (_painter) _damage = {{0, 0, _painter->Width(), _painter->Height()}};
}

std::vector<PixelRect> Display::Draw() {
    auto& changes = SceneChanges::Instance();
    const bool isSame = !changes.HasNewTree && !changes.HasNewLook && !_hasMoving && _damage.empty();
    if (!_painter || isSame) return {};
    CollectItems();
    UpdateBranches();
    changes.HasNewLook = false;
    UpdateParts();
    UpdateItems();
    UpdateSheets();
    Draw(*_painter, _damage, nullptr);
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
    std::erase_if(_parts, [&](const auto& part) { return !std::ranges::count(_branches, part, &Branch::Part); });
    CountItemsOfParts();
    TakeOver(std::move(old), oldBranches);
    TakeOverSheets(std::move(oldBranches));
}

std::shared_ptr<ScrolledPart> Display::PartOf(const SceneObject& content, std::shared_ptr<ScrolledPart> around) {
    const auto known = std::ranges::find_if(
        _parts, [&](const auto& part) { return part->Content == &content && part->Around == around; });
    if (known != _parts.end()) return *known;
    return _parts.emplace_back(std::make_shared<ScrolledPart>(content, std::move(around)));
}

void Display::CountItemsOfParts() {
    for (const auto& part : _parts) part->ItemCount = 0;
    for (int i = 0; i < int(_items.size()); ++i) {
        for (auto* part = _branches[_items[i].Branch].Part.get(); part; part = part->Around.get()) {
            if (part->ItemCount++ == 0) part->FirstItem = i;
            part->EndItem = i + 1;
        }
    }
}

// Sheets that are gone leave damage behind.
void Display::TakeOverSheets(std::vector<Branch> old) {
    for (Branch& branch : old) {
        if (branch.Sheet.Places().empty()) continue;
        const auto same = std::ranges::find_if(
            _branches, [&](const Branch& other) { return other.Object == branch.Object && other.Part == branch.Part; });
        if (same != _branches.end())
            std::tie(same->Sheet, same->ToScreen) = std::tie(branch.Sheet, branch.ToScreen);
        else
            AddDamage(branch);
    }
}

// Graphics that were there before keep what was drawn of them. What is gone or has changed places leaves damage behind.
void Display::TakeOver(std::vector<Item> old, const std::vector<Branch>& oldBranches) {
    const auto leaveDamage = [&](const Item& item, const DrawnGraphic& drawn) {
        AddDamage(oldBranches[item.Branch].Part.get(), drawn.Bounds());
    };
    std::unordered_map<const Graphic*, int> places;
    for (int i = 0; i < int(old.size()); ++i) places[old[i].What] = i;
    int highest = -1;
    for (Item& item : _items) {
        const auto found = places.find(item.What);
        if (found == places.end()) continue;
        const int place = found->second;
        if (oldBranches[old[place].Branch].Part != _branches[item.Branch].Part) continue;
        item.Drawn = std::move(old[place].Drawn);
        old[place].What = nullptr;
        if (place < highest) leaveDamage(old[place], item.Drawn);
        highest = std::max(highest, place);
    }
    for (const Item& item : old)
        if (item.What) leaveDamage(item, item.Drawn);
}

void Display::Collect(const SceneObject& object, int branch, int order) {
    if (!object.IsActiveInHierarchy()) return;
    Branch own{branch, &object};
    bool isScrolled = false;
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
        } else if (dynamic_cast<const ScrolledContent*>(component.get())) {
            isScrolled = true;
        }
    }
    if (branch < 0 || own.Group || own.Cut || own.IgnoresMasks || isScrolled) {
        if (branch >= 0 && !own.IgnoresMasks) own.Part = _branches[branch].Part;
        branch = int(_branches.size());
        if (isScrolled) {
            own.Part = PartOf(object, own.Part);
            own.Part->Branch = branch;
        }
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

Affine Display::ToScreen(const UIRect& rect, const ScrolledPart* part) const {
    Affine toScreen = _toScreen.After(rect.ToCanvas());
    if (part) toScreen.Origin -= part->ExactWay;
    return toScreen;
}

// How far scrolled parts have moved, and what can be seen of them.
void Display::UpdateParts() {
    for (const auto& part : _parts) part->Follow(_toScreen);
    for (int i = 0; i < int(_branches.size()); ++i) {
        Branch& branch = _branches[i];
        ScrolledPart* part = branch.Part.get();
        const bool isOnScreen = branch.Parent < 0 || branch.IgnoresMasks;
        branch.PixelClip = isOnScreen ? _screen : _branches[branch.Parent].PixelClip;
        if (part && part->Branch == i) {
            const PixelRect around = Intersection(branch.PixelClip, part->Around ? part->Around->Window : _screen);
            const PixelRect window = Moved(around, PixelWay() - part->Step);
            part->HasMoved |= std::exchange(part->Window, window) != window;
            branch.PixelClip = Everywhere;
        }
        const Affine toScreen = ToScreen(branch.Object->Rect(), part);
        if (!IsNear(toScreen, branch.ToScreen)) branch.ToScreen = toScreen;
        if (branch.Cut)
            branch.PixelClip = Intersection(branch.PixelClip, PixelBounds(branch.Object->Rect(), branch.ToScreen));
    }
}

void Display::UpdateItems() {
    _hasMoving = false;
    std::vector<PixelRect> damage;
    for (Item& item : _items) {
        const Branch& branch = _branches[item.Branch];
        const UIRect& rect = item.What->Rect();
        const DrawnGraphic::View view{ToScreen(rect, branch.Part.get()), rect.Size(), branch.Opacity, branch.PixelClip};
        const PixelRect sight = branch.Part ? Intersection(view.Clip, branch.Part->Window) : view.Clip;
        Guarded("drawing", [&] { item.Drawn.Update(*item.What, view, sight, _toScreen.XAxis.X, damage); });
        for (const auto& area : std::exchange(damage, {})) AddDamage(branch.Part.get(), area);
        _hasMoving |= item.Drawn.IsUnderWay();
    }
}

void Display::UpdateSheets() {
    std::vector<PixelRect> bounds(_branches.size());
    for (const Item& item : _items) bounds[item.Branch] = Union(bounds[item.Branch], item.Drawn.Bounds());
    for (int i = int(_branches.size()) - 1; i >= 0; --i) {
        Branch& branch = _branches[i];
        if (branch.Cut || branch.SheetOpacity < 1 || !branch.Sheet.Places().empty()) {
            const PixelRect place = branch.Cut ? branch.PixelClip : bounds[i];
            Layer sheet(branch.SheetOpacity, branch.Cut, branch.Object->Rect(), branch.ToScreen, _toScreen.XAxis.X,
                        place);
            if (sheet != branch.Sheet) {
                AddDamage(branch);
                branch.Sheet = std::move(sheet);
                AddDamage(branch);
            }
        }
        if (branch.Part && branch.Part->Branch == i) bounds[i] = UpdatePart(*branch.Part, bounds[i]);
        if (branch.Parent >= 0 && !branch.IgnoresMasks) bounds[branch.Parent] = Union(bounds[branch.Parent], bounds[i]);
    }
}

// Paints on its sheet what has come into sight or changed, and returns where it is seen in what lies around it.
PixelRect Display::UpdatePart(ScrolledPart& part, const PixelRect& bounds) {
    const PixelRect seen = Intersection(bounds, part.Window);
    const PixelRect shown = seen.IsEmpty() ? PixelRect() : Moved(seen, part.Step);
    if (part.HasMoved) {
        AddDamage(part.Around.get(), part.Shown);
        AddDamage(part.Around.get(), shown);
    }
    part.Shown = shown;

    auto damage = std::exchange(part.Damage, {});
    const bool changesAtRest = !part.IsScrolled && !damage.empty();
    if (changesAtRest || !part.IsOnePiece() || seen.IsEmpty()) {
        if (part.Sheet) _spareSheet = std::exchange(part.Sheet, nullptr);
    } else if (part.IsScrolled && !part.Sheet) {
        part.Sheet = _spareSheet ? std::exchange(_spareSheet, nullptr) : _painter->MakeKeptSheet();
        part.SheetPlace = {};
    }
    if (!part.Sheet) return shown;
    const bool isOutOfDate = std::exchange(part.SheetPlace, seen).IsEmpty();
    const PixelRect known = part.Sheet->LieOver(seen);
    for (auto& area : damage) area = Intersection(area, seen);
    std::erase_if(damage, [](const PixelRect& area) { return area.IsEmpty(); });
    for (const auto& area : Difference(seen, isOutOfDate ? PixelRect() : known)) Merge(damage, area);
    Draw(*part.Sheet, damage, &part);
    return shown;
}

void Display::AddDamage(const Branch& branch) {
    for (const auto& place : branch.Sheet.Places()) AddDamage(branch.Part.get(), place);
}

void Display::AddDamage(ScrolledPart* part, PixelRect area) {
    for (; part && !area.IsEmpty(); part = part->Around.get()) {
        area = Intersection(area, part->Window);
        if (part->Sheet) Merge(part->Damage, area);
        area = Moved(area, part->Step);
    }
    Merge(_damage, area);
}

void Display::Draw(Painter& painter, const std::vector<PixelRect>& areas, Ground ground) const {
    std::vector<PixelRect> pieces;
    for (auto area = areas.begin(); area != areas.end(); ++area) {
        // They are drawn at the same time, so no pixel may belong to two.
        std::vector<PixelRect> own{*area};
        for (auto earlier = areas.begin(); earlier != area; ++earlier) own = Without(*earlier, own);
        for (const auto& part : own) std::ranges::copy(PiecesOf(part, ground), std::back_inserter(pieces));
    }
    painter.DrawParts(pieces, [=, this](Painter& painter, const PixelRect& part) { DrawPiece(painter, part, ground); });
}

// Parts of an area that lie wholly on a sheet or beside it, so that as little as possible takes the way over sheets.
std::vector<PixelRect> Display::PiecesOf(const PixelRect& area, Ground ground) const {
    std::vector<PixelRect> pieces{area};
    for (int i = ground ? ground->Branch : 0; i < int(_branches.size()); ++i) {
        const Branch& branch = _branches[i];
        const ScrolledPart* part = branch.Part.get();
        if (branch.Sheet.Places().empty() || Kept(part, ground)) continue;
        for (const auto& place : branch.Sheet.Places()) {
            const PixelRect onGround = Moved(place, Way(part, ground));
            for (size_t k = 0, count = pieces.size(); k < count; ++k) {
                const PixelRect piece = pieces[k];
                const PixelRect common = Intersection(piece, onGround);
                if (common.IsEmpty() || common == piece) continue;
                pieces[k] = common;
                std::ranges::copy(Difference(piece, common), std::back_inserter(pieces));
            }
        }
    }
    return pieces;
}

void Display::DrawPiece(Painter& painter, const PixelRect& area, Ground ground) const {
    const Sheets sheets = SheetsAt(area, ground);
    const auto first = _items.begin() + (ground ? ground->FirstItem : 0);
    const auto end = ground ? _items.begin() + ground->EndItem : _items.end();
    const auto isCover = [&](const Item& item) {
        const ScrolledPart* part = _branches[item.Branch].Part.get();
        if (sheets.Of[item.Branch] >= 0 || item.Drawn.Solid().IsEmpty() || Kept(part, ground)) return false;
        const PixelRect onPart = AreaOn(part, area, ground);
        return item.Drawn.Solid().Contains(onPart) && onPart == Moved(area, Way(ground, part));
    };
    auto item = end;
    while (item != first && !isCover(*(item - 1))) --item;
    if (item == first)
        painter.Clear(area);
    else
        --item;

    int sheet = -1;
    while (item != end) {
        const ScrolledPart* part = _branches[item->Branch].Part.get();
        const ScrolledPart* kept = Kept(part, ground);
        const PixelRect seen = AreaOn(kept ? kept : part, area, ground);
        const PixelRect place = Intersection(kept ? kept->SheetPlace : item->Drawn.Bounds(), seen);
        if (!place.IsEmpty()) {
            const int next = kept ? sheets.Around[kept->Branch] : sheets.Of[item->Branch];
            GoToSheet(sheet, next, sheets, painter, area, ground);
            painter.SetOrigin(Way(kept ? kept : part, ground));
            kept ? painter.ShowSheet(*kept->Sheet, place) : item->Drawn.Draw(painter, seen);
        }
        item = kept ? _items.begin() + kept->EndItem : item + 1;
    }
    GoToSheet(sheet, -1, sheets, painter, area, ground);
    painter.SetOrigin({});
}

Display::Sheets Display::SheetsAt(const PixelRect& area, Ground ground) const {
    Sheets sheets;
    for (int i = 0; i < int(_branches.size()); ++i) {
        const Branch& branch = _branches[i];
        const bool isBelow = ground && i < ground->Branch;
        const bool isFirst = branch.Parent < 0 || branch.IgnoresMasks || isBelow || (ground && i == ground->Branch);
        const bool isNeeded = !isBelow && branch.Sheet.IsNeeded(Moved(area, Way(ground, branch.Part.get())));
        sheets.Around.push_back(isFirst ? -1 : sheets.Of[branch.Parent]);
        sheets.Of.push_back(isNeeded ? i : sheets.Around[i]);
    }
    return sheets;
}

// Brings sheets to the ground that are finished, and begins those up to the next one.
void Display::GoToSheet(int& current, int next, const Sheets& sheets, Painter& painter, const PixelRect& area,
                        Ground ground) const {
    if (current == next) return;
    std::vector<int> way;
    const auto isOnWay = [&](int sheet) { return sheet < 0 || std::ranges::count(way, sheet) > 0; };
    const auto goTo = [&](int sheet) {  // returns the area as it is counted there
        const PixelWay toPart = Way(ground, _branches[sheet].Part.get());
        painter.SetOrigin(PixelWay() - toPart);
        return Moved(area, toPart);
    };
    for (int sheet = next; sheet >= 0; sheet = sheets.Around[sheet]) way.push_back(sheet);
    for (; !isOnWay(current); current = sheets.Around[current]) _branches[current].Sheet.End(painter, goTo(current));
    while (current != next) {
        const auto inside = std::ranges::find(way, current);  // the way leads outwards
        current = *(inside - 1);
        _branches[current].Sheet.Begin(painter, goTo(current));
    }
}

}  // namespace Engine
