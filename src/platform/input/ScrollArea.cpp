#include "platform/input/ScrollArea.h"

#include "base/Clock.h"
#include "base/FrameLoop.h"
#include "base/Singletons.h"
#include "platform/canvas/Canvas.h"
#include "platform/canvas/Layout.h"
#include "platform/canvas/Shape.h"
#include "platform/scene/Fields.h"

namespace Engine {

ENGINE_COMPONENT(ScrollArea)

namespace {

constexpr float WheelStep = 120;    // canvas pixels a notch
constexpr float Friction = 2;       // a gliding content loses so much of its speed a second, as long as it has it
constexpr float Spring = 14;        // how hard an overstretched content is pulled back
constexpr float LeastSpeed = 15;    // canvas pixels a second; slower is standing still
constexpr float CaughtSpeed = 200;  // a finger on a content that glides faster stops it, and means nothing else
constexpr double FlickTime = 0.1;   // the last part of a drag, which decides how fast the content goes on

// The further it is pulled beyond an end, the less the content follows.
float Resisted(float pull, float viewSize) {
    const float eased = std::abs(pull) * 0.55f;
    return eased > 0 ? std::copysign(eased * viewSize / (eased + viewSize), pull) : 0;
}

// How far it must have been pulled to be overstretched so far.
float PullBehind(float overstretch, float viewSize) {
    const float followed = std::min(std::abs(overstretch), viewSize * 0.9f);
    return followed > 0 ? std::copysign(followed * viewSize / (viewSize - followed) / 0.55f, overstretch) : 0;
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

void ScrollArea::OnEnable() {
    Singletons::Get<ScrollAreas>().Add(*this);
    SetContent(Content());
    // Fingers also take hold of it between its rows.
    if (!Viewport()->Find<Graphic>())
        Viewport()->AddComponent<Shape>([](Shape& surface) { surface.SetColor(Color::Clear()); });
}

void ScrollArea::OnDisable() {
    Singletons::Get<ScrollAreas>().Remove(*this);
    _isDragging = false;
    StopMovement();
}

void ScrollArea::SetContent(SceneObject* content) {
    _content = content;
    if (content && !content->Find<ScrolledContent>()) content->AddComponent<ScrolledContent>();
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
    if (_isDragging) HoldAt(_finger);
}

void ScrollArea::SetHorizontalNormalizedPosition(float position) { SetNormalizedPosition({position, NAN}); }
void ScrollArea::SetVerticalNormalizedPosition(float position) { SetNormalizedPosition({NAN, position}); }

bool ScrollArea::CatchesFinger(const Touch&) {
    const bool isMoving = _velocity.Length() > CaughtSpeed;
    StopMovement();
    return isMoving;
}

DragFit ScrollArea::FitOf(const Touch& touch) const {
    const Vector2 way = touch.Position - touch.PressPosition;
    const bool isSideways = std::abs(way.X) > std::abs(way.Y);
    if (!Content() || !(isSideways ? _horizontal : _vertical)) return DragFit::WrongWay;
    const Vector2 step = isSideways ? Vector2{std::copysign(1.0f, way.X), 0} : Vector2{0, std::copysign(1.0f, way.Y)};
    const bool canMove = _ends == ScrollEnds::Unrestricted || (Overstretch(step) * step).Length() < 0.5f;
    return canMove ? DragFit::Good : DragFit::AtItsEnd;
}

void ScrollArea::OnDragBegin(Touch& touch) {
    if (!Content()) return;
    _isDragging = true;
    StopMovement();
    HoldAt(touch.Position);  // not where the finger went down, so that nothing jumps
}

// From now on the content follows the finger from where both are.
void ScrollArea::HoldAt(Vector2 finger) {
    _heldFinger = _finger = finger;
    _heldContent = Content()->Rect().AnchoredPosition();
    _lastMoments = {{Clock::Instance().RealSinceStart() - Clock::Instance().RealDeltaTime(), _heldContent}};
    if (_ends != ScrollEnds::Elastic) return;
    const Vector2 overstretch = Overstretch({});
    const Vector2 size = Viewport()->Rect().Size();
    _heldContent += Vector2{PullBehind(overstretch.X, size.X), PullBehind(overstretch.Y, size.Y)} - overstretch;
}

void ScrollArea::OnDrag(const Touch& touch) {
    if (!_isDragging || !Content()) return;
    _finger = touch.Position;
    const UIRect& viewport = Viewport()->Rect();
    const Affine toView = viewport.ToCanvas().Inverse();
    const Vector2 moved = toView.Apply(_finger) - toView.Apply(_heldFinger);
    Vector2 distance = _heldContent + moved - Content()->Rect().AnchoredPosition();
    const Vector2 pull = Overstretch(distance);
    if (_ends != ScrollEnds::Unrestricted) distance -= pull;
    if (_ends == ScrollEnds::Elastic)
        distance += {Resisted(pull.X, viewport.Size().X), Resisted(pull.Y, viewport.Size().Y)};
    MoveContent(distance);
}

void ScrollArea::OnDragEnd(const Touch&) {
    if (!std::exchange(_isDragging, false) || !_inertia || !Content()) return;
    if (_lastMoments.size() == 1) NoteMoment();
    const Moment& first = _lastMoments.front();
    const Moment& last = _lastMoments.back();
    if (last.Time <= first.Time) return;
    _velocity = (last.Content - first.Content) / float(last.Time - first.Time);
    // The finger was there for a part of this frame only. The content goes on from where it was last seen, so that all
    // its steps are even.
    MoveContent(last.Content - Content()->Rect().AnchoredPosition());
}

void ScrollArea::NoteMoment() {
    const double now = Clock::Instance().RealSinceStart();
    _lastMoments.push_back({now, Content()->Rect().AnchoredPosition()});
    while (_lastMoments.front().Time < now - FlickTime) _lastMoments.pop_front();
}

bool ScrollArea::OnWheel(Vector2 notches) {
    if (!Content()) return false;
    const Vector2 wanted = Vector2{_horizontal ? -notches.X : 0, _vertical ? -notches.Y : 0} * WheelStep;
    const Vector2 distance = wanted - Overstretch(wanted);
    if (distance.Length() < 0.5f) return false;
    StopMovement();
    MoveContent(distance);
    return true;
}

void ScrollArea::OnAfterUpdate() {
    if (!Content()) return;
    if (_isDragging) return NoteMoment();
    const float seconds = Clock::Instance().RealDeltaTime();
    const Vector2 overstretch = Overstretch({});
    Vector2 distance{WayAlone(overstretch.X, _velocity.X, seconds), WayAlone(overstretch.Y, _velocity.Y, seconds)};
    if (_ends == ScrollEnds::Clamped) {
        const Vector2 beyond = Overstretch(distance);
        distance -= beyond;
        if (beyond.X != 0) _velocity.X = 0;
        if (beyond.Y != 0) _velocity.Y = 0;
    }
    MoveContent(distance);
}

// How far the content goes in one direction by itself, worked out so that it is the same at every frame rate: beyond an
// end it is pulled back without swinging to and fro, elsewhere it glides on and slows down evenly.
float ScrollArea::WayAlone(float overstretch, float& speed, float seconds) const {
    if (_ends == ScrollEnds::Elastic && std::abs(overstretch) > 0.01f) {
        const float push = speed + Spring * overstretch;
        const float left = std::exp(-Spring * seconds);
        const float rest = (overstretch + push * seconds) * left;
        speed = (speed - Spring * push * seconds) * left;
        const bool isBack = std::abs(rest) < 0.5f && std::abs(speed) < LeastSpeed;
        return (isBack ? 0 : rest) - overstretch;
    }
    if (std::abs(speed) < LeastSpeed) speed = 0;
    const float before = std::exchange(speed, speed * std::exp(-Friction * seconds));
    return (before - speed) / Friction;
}

void ScrollArea::TellChange() {
    if (!IsOn() || !Content()) return;
    const Vector2 position = NormalizedPosition();
    const Engine::Rect bounds = ContentBounds();
    if (auto* mask = Viewport()->Find<Mask>()) {
        const Engine::Rect view = Viewport()->Rect().LocalRect();
        const auto hidden = [](float length) { return std::max(0.0f, length); };
        mask->SetHidden({hidden(view.X - bounds.X), hidden(bounds.Top() - view.Top()),
                         hidden(bounds.Right() - view.Right()), hidden(view.Y - bounds.Y)});
    }
    if (position == _toldPosition && bounds == _toldBounds) return;
    _toldPosition = position;
    _toldBounds = bounds;
    OnValueChanged.Accept(position);
}

}  // namespace Engine
