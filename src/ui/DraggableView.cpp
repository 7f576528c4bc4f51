/*
 * Turns pointer events into touches, clicks and a drag of the content. A drag runs from
 * OnDragBegin through OnDrag to EndDrag, where a normal end and a broken-off drag meet;
 * `_isDragging` ties these steps together. At each of them the virtual OnContent… method moves the
 * content first, then the listener hears of it. Position, scale and rotation each keep their own
 * routine handle, so a new motion replaces only one of its kind. Restriction areas enter a shared
 * list while they are on, and a drag picks its lower limit from it once, when it begins.
 */
#include "ui/DraggableView.h"

#include "app/scenes/SceneManager.h"
#include "base/Singletons.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(ContentHolderView)
ENGINE_COMPONENT(DraggableView)
ENGINE_COMPONENT(DragRestrictionArea)
ENGINE_COMPONENT(TouchView)

namespace {

constexpr float TurnSeconds = 0.25f;
constexpr float GrowSeconds = 0.2f;
constexpr float ReturnSeconds = 0.45f;

struct DragRestrictionAreas {
    std::vector<DragRestrictionArea*> Bottom;  // those that are on
};

}  // namespace

// With several areas on, the one that was enabled first counts, wherever it lies. An empty list
// gives a null handle, which OnContentDrag takes as no limit.
Handle<DragRestrictionArea> DragRestrictionArea::FindBottom() {
    const auto& areas = Singletons::Get<DragRestrictionAreas>().Bottom;
    return areas.empty() ? nullptr : areas.front();
}

void DragRestrictionArea::OnEnable() {
    if (_restrictionMode == DragRestrictionMode::Bottom) Singletons::Get<DragRestrictionAreas>().Bottom.push_back(this);
}

// Needs no check of the mode: an area that was never added is simply not found.
void DragRestrictionArea::OnDisable() { std::erase(Singletons::Get<DragRestrictionAreas>().Bottom, this); }

void TouchView::OnPointerDown(const Touch&) {
    if (!SceneManager::Instance().IsComingDialog(Object().Scene())) OnTouch.Accept();
}

void DraggableView::ResetListeners() {
    OnDragListener = nullptr;
    OnTouchListener = nullptr;
    OnClickListener = nullptr;
    OnDragEndListener = nullptr;
    OnDragBeginListener = nullptr;
}

void DraggableView::SetInteractable(bool interactable) {
    SetDraggable(interactable);
    SetClickable(interactable);
    OnSetInteractable(interactable);
}

void DraggableView::SetDraggable(bool draggable) {
    _draggable = draggable;
    OnSetDraggable(draggable);
}

void DraggableView::SetClickable(bool clickable) {
    _clickable = clickable;
    OnSetClickable(clickable);
}

// What the finger does

void DraggableView::OnPointerDown(const Touch&) {
    if (!_clickable || _isDragging) return;
    OnTouch();
    OnTouchListener(*this);
}

void DraggableView::OnPointerUp(const Touch&) {
    // While a drag is on, the end of the touch isn't told, so whoever reacted to OnTouchListener
    // may hear only of the end of the drag.
    if (!_clickable || _isDragging) return;
    OnTouchEnd();
    OnTouchEndListener(*this);
}

void DraggableView::OnPointerClick(const Touch& touch) {
    // A view that isn't free swallows the click altogether; OnRefusedClick is for one that is free
    // but not clickable.
    if (_isDragging || touch.IsDragging || !IsFree()) return;
    _clickable ? Click() : OnRefusedClick();
}

void DraggableView::Click() {
    OnClick();
    OnClickListener(*this);
}

void DraggableView::OnDragBegin(Touch& touch) {
    if (!_draggable || !IsFree()) {
        // `_isDragging` stays false, so OnDrag and OnDragEnd return at once should they still come
        // for this touch.
        touch.IsDragWanted = false;
        return;
    }
    _isDragging = true;
    _bottomDragRestrictionArea = DragRestrictionArea::FindBottom();
    _startDragPosition = touch.PressPosition / UIRect::PixelsPerUnit;  // a quick finger is far away by now
    // Set already here, so that a drag broken off before the first OnDrag has a position to
    // report.
    _lastDragPosition = touch.WorldPosition();
    OnContentDragBegin(_startDragPosition);
    OnDragBeginListener(*this, _startDragPosition);
    // Compares the start with itself: 0 isn't above the default threshold of 7, so a drag begins
    // as not passed unless an override of IsFarEnough decides otherwise. This also overwrites what
    // the former drag left in `_dragThresholdPassed`.
    SetThresholdPassed(IsFarEnough(_startDragPosition, _startDragPosition));
}

void DraggableView::OnDrag(const Touch& touch) {
    if (!_isDragging) return;
    _lastDragPosition = touch.WorldPosition();
    const bool passed = IsFarEnough(_startDragPosition, _lastDragPosition);
    OnContentDrag(_startDragPosition, _lastDragPosition, passed);
    OnDragListener(*this, _startDragPosition, _lastDragPosition, passed);
    // Only a change is passed on, because SetThresholdPassed starts the scale motion anew, which
    // would otherwise begin again with every move.
    if (passed != _dragThresholdPassed) SetThresholdPassed(passed);
}

void DraggableView::OnDragEnd(const Touch& touch) {
    if (!_isDragging) return;
    const Vector3 end = touch.WorldPosition();
    const bool success = IsFarEnough(_startDragPosition, end);
    EndDrag(end, success);
    // Worked out after EndDrag, so a listener that makes the view unclickable there also prevents
    // the click. With the option on and the default thresholds, a drag ending 0.5 units from its
    // start is a click; one of 3 units is neither click nor drop.
    const bool wasMeantAsClick = _performClickOnDragThresholdFailure && _clickable && !success &&
                                 (end - _startDragPosition).Length() < _dragToClickThreshold;
    if (wasMeantAsClick) Click();
}

// The content comes home.
void DraggableView::BreakOffDrag() {
    // Counts as a failure however far the finger went. Afterwards a late OnDragEnd finds
    // `_isDragging` false and reports nothing twice.
    if (_isDragging) EndDrag(_lastDragPosition, false);
}

void DraggableView::EndDrag(Vector3 position, bool success) {
    // Cleared before the calls below: if one of them disables the view, BreakOffDrag then has
    // nothing left to end.
    _isDragging = false;
    OnContentDragEnd(_startDragPosition, position, success);
    OnDragEndListener(*this, _startDragPosition, position, success);
}

void DraggableView::SetThresholdPassed(bool passed) {
    _dragThresholdPassed = passed;
    OnDragThresholdPassed(passed);
    OnDragThresholdChangedListener(*this, passed);
}

bool DraggableView::IsFarEnough(Vector3 start, Vector3 position) const {
    // The direction looks only at Y, the distance at the whole way. With Down, a threshold of 7
    // and a start at (0, 10), the point (8, 10) counts, as it isn't higher and 8 > 7; (0, 3) is
    // exactly 7 away and doesn't.
    const bool isAllowed =
        _dropDirection == AllowedDropDirection::Any ||
        (_dropDirection == AllowedDropDirection::Down ? position.Y <= start.Y : position.Y >= start.Y);
    return isAllowed && (position - start).Length() > _dragThreshold;
}

// What the content does

void DraggableView::OnContentDragBegin(Vector3 position) {
    if (!_draggableContent) return;
    // Keeps the content from jumping under the finger: with the finger at X 10 and the content at
    // 13 the offset is 3, so a finger at 20 puts the content at 23.
    _defaultDragOffset = _draggableContent->Rect().WorldPosition() - position;
    // A glide home from the former drag may still be running and would pull against the finger.
    StopContentPositionMotion();
    AnimateRotation(TurnSeconds);
}

void DraggableView::OnContentDrag(Vector3, Vector3 position, bool) {
    if (!_draggableContent) return;
    Vector3 target = position + _defaultDragOffset;
    // Holds the position of the content, not its lower edge: with the area at 2, a target of -1
    // becomes 2. Listeners still get the finger's own position.
    if (_bottomDragRestrictionArea) target.Y = std::max(target.Y, _bottomDragRestrictionArea->Rect().WorldPosition().Y);
    target.Z = _draggableContent->Rect().WorldPosition().Z;
    _draggableContent->Rect().SetWorldPosition(target);
}

void DraggableView::OnDragThresholdPassed(bool passed) {
    if (_draggableContentCanvas) _draggableContentCanvas->SetHasOwnOrder(passed);
    AnimateScale(GrowSeconds, passed ? GetDragTransformScale() : Vector3{1, 1, 1});
}

void DraggableView::OnContentDragEnd(Vector3, Vector3, bool) {
    if (_draggableContentCanvas) _draggableContentCanvas->SetHasOwnOrder(false);
    AnimateScale(GrowSeconds, {1, 1, 1});
    // Goes to the zero point of the content's parent, after a successful drop too.
    // OnDragEndListener is called later, so it can still stop this glide or replace it with
    // AnimateContentPosition.
    AnimateContentPosition(ReturnSeconds, {});
    AnimateRotation(TurnSeconds);
}

Vector3 DraggableView::GetDragTransformScale() const {
    const auto* parent = Object().Parent();
    const float parentScale = parent ? parent->Rect().LocalScale().X : 1;
    // Makes up for the parent's scale: under a parent at 0.5, a wanted 1.2 becomes 2.4. Only X of
    // the parent is read, so it is taken to be scaled evenly.
    return _onDragTransformScale * ShareOf(1, parentScale);
}

// A new motion takes the place of the former one of its kind.
template <class Show>
RoutineHandle DraggableView::Animate(const RoutineHandle& former, float duration, Show show) {
    // The callers have read the present value as their start, so the new motion goes on from where
    // this one stops.
    former.Stop();
    if (!_draggableContent) return {};
    return StartContinuesAction(duration, 0, [=, this](float progress) {
        // Asked again in each frame, since the content may go while the motion runs.
        if (_draggableContent) show(_draggableContent->Rect(), Ease(_motionCurve, progress));
    });
}

void DraggableView::AnimateContentPosition(float duration, Vector3 endPosition) {
    const Vector3 start = _draggableContent ? _draggableContent->Rect().LocalPosition() : Vector3();
    _contentPositionMotion = Animate(_contentPositionMotion, duration, [=](UIRect& content, float progress) {
        // The clamp cuts off a curve that swings beyond 0 to 1, so the content doesn't shoot past
        // its end.
        content.SetLocalPosition(Lerp(start, endPosition, Clamp01(progress)));
    });
}

void DraggableView::AnimateScale(float duration, Vector3 end) {
    const Vector3 start = _draggableContent ? _draggableContent->Rect().LocalScale() : Vector3();
    _contentScaleMotion = Animate(_contentScaleMotion, duration, [=](UIRect& content, float progress) {
        content.SetLocalScale(Lerp(start, end, Clamp01(progress)));
    });
}

void DraggableView::AnimateRotation(float duration) {
    const Vector3 start = _draggableContent ? _draggableContent->Rect().WorldRotation() : Vector3();
    _contentRotationMotion = Animate(_contentRotationMotion, duration, [=](UIRect& content, float progress) {
        // The goal is zero in the world, not in the parent, so the content gets upright even where
        // its holder is turned.
        content.SetWorldRotation(LerpAngles(start, {}, progress));
    });
}

}  // namespace Tavrinomek::Common
