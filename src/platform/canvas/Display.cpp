#include "platform/canvas/Display.h"

#include "base/Singletons.h"
#include "platform/canvas/Canvas.h"
#include "platform/canvas/DrawnGraphic.h"
#include "platform/canvas/Graphic.h"
#include "platform/canvas/ScrolledSurface.h"
#include "platform/device/Device.h"
#include "platform/scene/SceneChanges.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Scenes.h"

namespace Engine {

namespace {

// What an object's components say about how it is drawn.
struct Looks {
    explicit Looks(const SceneObject& object) {
        for (const auto& component : object.Components()) {
            Component* any = component.get();
            if (const auto* canvas = dynamic_cast<const Engine::Canvas*>(any))
                Canvas = canvas;
            else if (!any->IsOn())
                continue;
            else if (auto* graphic = dynamic_cast<Graphic*>(any))
                Graphics.push_back(graphic);
            else if (const auto* group = dynamic_cast<const CanvasGroup*>(any))
                Group = group;
            else if (const auto* mask = dynamic_cast<const Mask*>(any))
                Cut = mask;
            else if (const auto* scrolled = dynamic_cast<const ScrolledContent*>(any))
                Scrolled = scrolled;
        }
    }

    const Engine::Canvas* Canvas = nullptr;
    const CanvasGroup* Group = nullptr;
    const Mask* Cut = nullptr;
    const ScrolledContent* Scrolled = nullptr;
    std::vector<Graphic*> Graphics;
};

// Lays the scenes on the screen. What was there before keeps what was drawn of it.
class Collector {
public:
    using Items = std::unordered_map<const void*, std::shared_ptr<SurfaceItem>>;

    Collector(Surface& screen, Items& items) : _screen(screen), _before(std::exchange(items, {})), _items(items) {
        for (const SceneObject* root : Scenes::Instance().Roots()) Add(*root, screen);
        screen.Complete();
        for (Surface* surface : _surfaces) surface->Complete();
    }

private:
    void Add(const SceneObject& object, Surface& around) {
        if (!object.IsActiveInHierarchy()) return;
        const Looks looks(object);
        if (looks.Canvas && !looks.Canvas->IsOn()) return;
        Surface& surface = SurfaceFor(object, looks, around);
        for (Graphic* graphic : looks.Graphics) surface.Add(ItemOf<DrawnGraphic>(graphic, *graphic));
        for (const auto& child : object.Children()) Add(*child, surface);
    }

    // One of its own where the object isn't drawn like what lies around it.
    Surface& SurfaceFor(const SceneObject& object, const Looks& looks, Surface& around) {
        const bool isScene = &around == &_screen;
        const bool hasOrder = looks.Canvas && (isScene || looks.Canvas->HasOwnOrder());
        const bool ignoresMasks = looks.Canvas && !isScene && looks.Canvas->IgnoresMasks();
        const bool isAlike = !isScene && !hasOrder && !ignoresMasks && !looks.Group && !looks.Cut && !looks.Scrolled;
        if (isAlike) return around;

        Surface::Role role{&around, {}, looks.Cut, isScene || looks.Cut || looks.Scrolled};
        if (looks.Group) role.Groups.push_back(looks.Group);
        const auto leaves = [&](const Surface::Role& ground) {
            return ignoresMasks ? ground.Ground != &_screen : hasOrder && !ground.HoldsCanvases;
        };
        while (!isScene && leaves(role.Ground->GetRole())) {
            const auto& left = role.Ground->GetRole();
            role.Groups.insert(role.Groups.end(), left.Groups.begin(), left.Groups.end());
            role.Ground = left.Ground;
        }
        Surface& surface = LayOn(*role.Ground, hasOrder ? looks.Canvas->SortingOrder() : 0, object, looks.Scrolled);
        surface.SetRole(std::move(role));
        _surfaces.push_back(&surface);
        return surface;
    }

    Surface& LayOn(Surface& ground, int order, const SceneObject& object, const ScrolledContent* scrolled) {
        if (scrolled) {
            const auto moving = ItemOf<ScrolledSurface>(scrolled, *scrolled);
            ground.Add(moving, order);
            return moving->Still();
        }
        const auto surface = ItemOf<Surface>(&object);
        ground.Add(surface, order);
        return *surface;
    }

    template <class T, class... Arguments>
    std::shared_ptr<T> ItemOf(const void* shown, Arguments&... arguments) {
        auto item = std::dynamic_pointer_cast<T>(_before[shown]);
        if (!item) item = std::make_shared<T>(arguments...);
        _items[shown] = item;
        return item;
    }

    Surface& _screen;
    Items _before;
    Items& _items;
    std::vector<Surface*> _surfaces;
};

}  // namespace

Display& Display::Instance() { return Singletons::Get<Display>(); }

void Display::SetPainter(std::shared_ptr<Painter> painter) {
    if (!painter) return _painter.reset();
    constexpr Vector2 Canvas = UIRect::CanvasSize;
    const Margins covered = Device::Instance().CoveredEdges;
    const Vector2 size{float(painter->Width()), float(painter->Height())};
    const Vector2 room = size - covered.Size();
    const float scale = std::min(room.X / Canvas.X, room.Y / Canvas.Y);
    const Vector2 scene{Canvas.X, room.Y / scale};
    const float beside = (room.X / scale - scene.X) / 2;
    _aroundScenes = {beside + covered.Left / scale, covered.Top / scale, beside + covered.Right / scale,
                     covered.Bottom / scale};
    Scenes::Instance().SetSceneSize(scene);
    SetPainter(std::move(painter), {-scene.X / 2 - _aroundScenes.Left, -scene.Y / 2 - _aroundScenes.Bottom,
                                    size.X / scale, size.Y / scale});
}

void Display::SetPainter(std::shared_ptr<Painter> painter, Rect part) {
    _painter = std::move(painter);
    const auto width = float(_painter->Width());
    const auto height = float(_painter->Height());
    const float scale = std::min(width / part.Width, height / part.Height);
    const float left = std::round((width - part.Width * scale) / 2);
    const float top = std::round((height - part.Height * scale) / 2);
    _toScreen = {{scale, 0}, {0, -scale}, {left - part.X * scale, top + part.Top() * scale}};
    Refresh();
}

void Display::Refresh() {
    _screen.Forget();
    SceneChanges::Instance().HasNewTree = true;
    if (_painter) _damage = {{0, 0, _painter->Width(), _painter->Height()}};
}

std::vector<PixelRect> Display::Draw() {
    auto& changes = SceneChanges::Instance();
    const bool isSame = !changes.HasNewTree && !changes.HasNewLook && !_goesOn && _damage.empty();
    if (!_painter || isSame) return {};
    FollowTree();
    changes.HasNewLook = false;
    SurfaceItem::Changes found;
    const PixelRect window{0, 0, _painter->Width(), _painter->Height()};
    _screen.Update({_toScreen, {}, 1, window, window, _painter.get()}, found);
    _goesOn = found.GoOn;
    // What was drawn in a larger window has left damage beyond the edges of this one.
    for (const auto& area : found.Areas) Merge(_damage, Intersection(area, window));
    _screen.Paint(*_painter, _damage);
    return std::exchange(_damage, {});
}

Graphic* Display::Touched(Vector2 point) {
    FollowTree();
    Graphic* touched = _screen.Touched(point);
    // What lies below a leaving scene isn't touched either: players mean what they see.
    return touched && Scenes::Instance().IsLeaving(touched->Object().Scene()) ? nullptr : touched;
}

void Display::FollowTree() {
    if (!std::exchange(SceneChanges::Instance().HasNewTree, false)) return;
    SceneChanges::Instance().HasNewLook = true;
    Collector(_screen, _items);
}

}  // namespace Engine
