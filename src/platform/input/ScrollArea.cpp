#include "platform/input/ScrollArea.h"

#include "platform/base/Clock.h"
#include "platform/base/FrameLoop.h"
#include "platform/base/Singletons.h"
#include "platform/canvas/Layout.h"
#include "platform/scene/Fields.h"

namespace Engine {

ENGINE_COMPONENT(ScrollArea)

namespace {

constexpr float WheelStep = 120;          // canvas pixels a notch
constexpr float RemainingSpeed = 0.135f;  // of a gliding content, after one second
constexpr float SpringTime = 0.1f;        // in which an overstretched content comes most of the way back
constexpr float LeastSpeed = 2;

// The further it is pulled beyond an end, the less the content follows.
float Resisting(float overstretch, float viewSize) {
    if (viewSize <= 0) return 0;
    const float followed = (1 - 1 / (std::abs(overstretch) * 0.55f / viewSize + 1)) * viewSize;
    return std::copysign(followed, overstretch);
}

}  // namespace

// Tells the listeners of all scroll areas after layout, when the content has the size that will be seen.
class ScrollAreas {
public:
    ScrollAreas() {
        Layout::Instance();  // whose step comes first
        FrameLoop::Instance().AddStep(FramePhase::Layout, [this] {
            for (const auto& area : std::vector(_areas))
                if (area) area->TellChange();
            Layout::Instance().Finish();
        });
    }

    void Add(ScrollArea& area) { _areas.push_back(area); }
    void Remove(const ScrollArea& area) {
        std::erase_if(_areas, [&](const auto& other) { return !other || other == &area; });
    }

private:
    std::vector<Handle<ScrollArea>> _areas;
};

void ScrollArea::OnEnable() { Singletons::Get<ScrollAreas>().Add(*this); }

void ScrollArea::OnDisable() {
    Singletons::Get<ScrollAreas>().Remove(*this);
    _isDragging = false;
    StopMovement();
}

SceneObject* ScrollArea::Viewport() const { return _viewport ? _viewport.Get() : &Object(); }

void ScrollArea::SetDirections(bool horizontal, bool vertical) {
    _horizontal = horizontal;
    _vertical = vertical;
}

Engine::Rect ScrollArea::ContentBounds() const {
    const UIRect& view = Viewport()->Rect();
    const UIRect& content = Content()->Rect();
    const Affine mapping = view.ToCanvas().Inverse().After(content.ToCanvas());
    const Engine::Rect inside = content.LocalRect();
    const Vector2 a = mapping.Apply({inside.X, inside.Y});
    const Vector2 b = mapping.Apply({inside.Right(), inside.Top()});
    Engine::Rect bounds{std::min(a.X, b.X), std::min(a.Y, b.Y), std::abs(b.X - a.X), std::abs(b.Y - a.Y)};

    // What is smaller than the view stays where its pivot holds it.
    const Vector2 missing{std::max(0.0f, view.Size().X - bounds.Width), std::max(0.0f, view.Size().Y - bounds.Height)};
    bounds.X -= missing.X * content.Pivot().X;
    bounds.Y -= missing.Y * content.Pivot().Y;
    bounds.Width += missing.X;
    bounds.Height += missing.Y;
    return bounds;
}

Vector2 ScrollArea::Overstretch(Vector2 movement) const {
    const Engine::Rect view = Viewport()->Rect().LocalRect();
    Engine::Rect bounds = ContentBounds();
    bounds.X += movement.X;
    bounds.Y += movement.Y;
    Vector2 overstretch;
    if (_horizontal) overstretch.X = std::max(0.0f, bounds.X - view.X) + std::min(0.0f, bounds.Right() - view.Right());
    if (_vertical) overstretch.Y = std::max(0.0f, bounds.Y - view.Y) + std::min(0.0f, bounds.Top() - view.Top());
    return overstretch;
}

void ScrollArea::MoveContent(Vector2 distance) {
    if (!_horizontal) distance.X = 0;
    if (!_vertical) distance.Y = 0;
    if (distance == Vector2()) return;
    UIRect& rect = Content()->Rect();
    rect.SetAnchoredPosition(rect.AnchoredPosition() + distance);
}

Vector2 ScrollArea::NormalizedPosition() const {
    if (!Content()) return {0, 1};
    const Engine::Rect view = Viewport()->Rect().LocalRect();
    const Engine::Rect bounds = ContentBounds();
    const Vector2 hidden = bounds.Size() - view.Size();
    return {hidden.X > 0.01f ? (view.X - bounds.X) / hidden.X : 0,
            hidden.Y > 0.01f ? (view.Y - bounds.Y) / hidden.Y : 1};
}

void ScrollArea::SetNormalizedPosition(Vector2 position) {
    if (!Content()) return;
    Layout::Instance().Finish();
    StopMovement();
    const Engine::Rect view = Viewport()->Rect().LocalRect();
    const Engine::Rect bounds = ContentBounds();
    const Vector2 hidden = bounds.Size() - view.Size();
    const auto distance = [](float target, float hiddenSize, float viewStart, float start) {
        return std::isfinite(target) ? viewStart - target * hiddenSize - start : 0;
    };
    MoveContent({distance(position.X, hidden.X, view.X, bounds.X), distance(position.Y, hidden.Y, view.Y, bounds.Y)});
    if (_isDragging) {
        // The finger goes on from here.
        _contentAtDragBegin = Content()->Rect().AnchoredPosition();
        _fingerAtDragBegin = _fingerNow;
    }
}

void ScrollArea::SetHorizontalNormalizedPosition(float position) { SetNormalizedPosition({position, NAN}); }
void ScrollArea::SetVerticalNormalizedPosition(float position) { SetNormalizedPosition({NAN, position}); }

void ScrollArea::OnDragBegin(Touch& touch) {
    if (!Content()) return;
    _isDragging = true;
    _fingerAtDragBegin = _fingerNow = touch.Position;  // not where it went down, so that nothing jumps
    _contentAtDragBegin = _contentBefore = Content()->Rect().AnchoredPosition();
    StopMovement();
}

void ScrollArea::OnDrag(const Touch& touch) {
    if (!_isDragging || !Content()) return;
    _fingerNow = touch.Position;
    const UIRect& viewport = Viewport()->Rect();
    const Affine toView = viewport.ToCanvas().Inverse();
    const Vector2 moved = toView.Apply(touch.Position) - toView.Apply(_fingerAtDragBegin);
    Vector2 distance = _contentAtDragBegin + moved - Content()->Rect().AnchoredPosition();
    const Vector2 overstretch = Overstretch(distance);
    distance -= overstretch;
    if (_ends == ScrollEnds::Elastic)
        distance += {Resisting(overstretch.X, viewport.Size().X), Resisting(overstretch.Y, viewport.Size().Y)};
    MoveContent(distance);
}

void ScrollArea::OnDragEnd(const Touch&) { _isDragging = false; }

void ScrollArea::OnWheel(Vector2 notches) {
    if (!Content()) return;
    StopMovement();
    const bool isSideways = _horizontal && !_vertical;
    const Vector2 distance =
        (isSideways ? Vector2{notches.X + notches.Y, 0} : Vector2{notches.X, -notches.Y}) * WheelStep;
    MoveContent(distance - Overstretch(distance));
}

void ScrollArea::OnAfterUpdate() {
    const float seconds = Clock::Instance().RealDeltaTime();
    if (!Content() || seconds <= 0) return;
    const Vector2 position = Content()->Rect().AnchoredPosition();
    if (_isDragging && _inertia) {
        const Vector2 speed = (position - _contentBefore) / seconds;
        _velocity = Lerp(_velocity, speed, std::min(1.0f, seconds * 10));
    } else if (!_isDragging) {
        Glide(seconds);
    }
    _contentBefore = Content()->Rect().AnchoredPosition();
}

void ScrollArea::Glide(float seconds) {
    const Vector2 overstretch = Overstretch({});
    if (overstretch != Vector2()) {
        const float way = _ends == ScrollEnds::Elastic ? 1 - std::exp(-seconds / SpringTime * 2) : 1;
        const bool isNearlyThere = overstretch.Length() < 0.5f;
        MoveContent(-overstretch * (isNearlyThere ? 1 : way));
        // It still swings out a little in the direction in which it came.
        _velocity = _velocity * std::exp(-seconds / SpringTime * 4);
    }
    if (!_inertia || _velocity.Length() < LeastSpeed) return StopMovement();
    _velocity = _velocity * std::pow(RemainingSpeed, seconds);
    Vector2 distance = _velocity * seconds;
    if (_ends == ScrollEnds::Clamped) distance -= Overstretch(distance);
    MoveContent(distance);
}

void ScrollArea::TellChange() {
    if (!IsOn() || !Content()) return;
    const Vector2 position = NormalizedPosition();
    const Engine::Rect bounds = ContentBounds();
    if (position == _toldPosition && bounds == _toldBounds) return;
    _toldPosition = position;
    _toldBounds = bounds;
    OnValueChanged(position);
}

}  // namespace Engine
