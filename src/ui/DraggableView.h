// A place whose content follows the finger and glides back when it is let go. Whoever listens hears whether it was
// moved far enough, and in the wanted direction, to count as a drop.
#pragma once

#include "platform/canvas/Canvas.h"
#include "platform/input/Pointer.h"
#include "ui/ContentHolderView.h"

namespace Tavrinomek::Common {

enum class AllowedDropDirection { Any = 0, Down = 1, Up = 2 };
BOOST_DESCRIBE_ENUM(AllowedDropDirection, Any, Down, Up)

// A line that nothing can be dragged below while it is there. Only such at the bottom have an effect.
enum class DragRestrictionMode { Top = 0, Bottom = 1, Left = 2, Right = 3 };
BOOST_DESCRIBE_ENUM(DragRestrictionMode, Top, Bottom, Left, Right)

class DragRestrictionArea : public Component {
public:
    static Handle<DragRestrictionArea> FindBottom();

private:
    void OnEnable() override;
    void OnDisable() override;

    DragRestrictionMode _restrictionMode = DragRestrictionMode::Bottom;

    BOOST_DESCRIBE_CLASS(DragRestrictionArea, (Component), (), (), (_restrictionMode))
};

// Tells when a finger goes down on it. The ground of a dialog says nothing before the dialog is there.
class TouchView : public Component, public PressHandler {
public:
    EventsSource<> OnTouch;

private:
    void OnPointerDown(const Touch&) override;

    BOOST_DESCRIBE_CLASS(TouchView, (Component), (), (), ())
};

// All positions are those of the world.
class DraggableView : public ContentHolderView, public PressHandler, public ClickHandler, public DragHandler {
public:
    Listener<DraggableView&> OnTouchListener;
    Listener<DraggableView&> OnTouchEndListener;
    Listener<DraggableView&> OnClickListener;
    Listener<DraggableView&, Vector3 /*start*/> OnDragBeginListener;
    Listener<DraggableView&, Vector3 /*start*/, Vector3 /*now*/, bool /*dragThresholdPassed*/> OnDragListener;
    Listener<DraggableView&, Vector3 /*start*/, Vector3 /*end*/, bool /*success*/> OnDragEndListener;
    Listener<DraggableView&, bool /*passed*/> OnDragThresholdChangedListener;
    void ResetListeners();  // all but those for the end of a touch and for the threshold

    bool IsDragging() const { return _isDragging; }
    bool IsDraggable() const { return _draggable; }
    bool IsClickable() const { return _clickable; }
    void SetInteractable(bool interactable);
    void SetDraggable(bool draggable);
    void SetClickable(bool clickable);

    void AnimateContentPosition(float duration, Vector3 endPosition);  // within what the content lies in
    void StopContentPositionMotion() { _contentPositionMotion.Stop(); }
    void StopContentScaleMotion() { _contentScaleMotion.Stop(); }

protected:
    virtual bool IsFree() const { return true; }                      // otherwise new touches don't count
    virtual bool IsFarEnough(Vector3 start, Vector3 position) const;  // to count as a drop

    virtual void OnSetInteractable(bool /*interactable*/) {}
    virtual void OnSetDraggable(bool /*draggable*/) {}
    virtual void OnSetClickable(bool /*clickable*/) {}
    virtual void OnTouch() {}
    virtual void OnTouchEnd() {}
    virtual void OnClick() {}
    virtual void OnRefusedClick() {}  // while it isn't clickable
    virtual void OnContentDragBegin(Vector3 position);
    virtual void OnContentDrag(Vector3 startDragPosition, Vector3 position, bool dragThresholdPassed);
    virtual void OnContentDragEnd(Vector3 startDragPosition, Vector3 endPosition, bool success);
    virtual void OnDragThresholdPassed(bool passed);

    void OnDisableView() override { BreakOffDrag(); }
    Vector3 GetDragTransformScale() const;

private:
    void OnPointerDown(const Touch& touch) final;
    void OnPointerUp(const Touch& touch) final;
    void OnPointerClick(const Touch& touch) final;
    bool CatchesFinger(const Touch&) final { return !IsFree(); }
    void OnDragBegin(Touch& touch) final;
    void OnDrag(const Touch& touch) final;
    void OnDragEnd(const Touch& touch) final;
    void OnDragCancel(const Touch&) final { BreakOffDrag(); }

    void Click();
    void EndDrag(Vector3 position, bool success);
    void BreakOffDrag();
    void SetThresholdPassed(bool passed);

    void AnimateScale(float duration, Vector3 end);
    void AnimateRotation(float duration);  // upright
    template <class Show>
    RoutineHandle Animate(const RoutineHandle& former, float duration, Show show);

    OptionalHandle<SceneObject> _draggableContent;
    Vector3 _onDragTransformScale{1, 1, 1};
    Curve _motionCurve;
    OptionalHandle<Canvas> _draggableContentCanvas;  // lifts the content above its neighbours
    float _dragThreshold = 7;
    float _dragToClickThreshold = 1;
    bool _performClickOnDragThresholdFailure = false;
    AllowedDropDirection _dropDirection = AllowedDropDirection::Any;
    bool _draggable = false;
    bool _clickable = false;

    bool _isDragging = false;
    bool _dragThresholdPassed = false;
    Vector3 _defaultDragOffset;  // from the finger to the content
    Vector3 _startDragPosition;
    Vector3 _lastDragPosition;
    Handle<DragRestrictionArea> _bottomDragRestrictionArea;
    RoutineHandle _contentScaleMotion;
    RoutineHandle _contentPositionMotion;
    RoutineHandle _contentRotationMotion;

    BOOST_DESCRIBE_CLASS(DraggableView, (ContentHolderView), (), (),
                         (_draggableContent, _onDragTransformScale, _motionCurve, _draggableContentCanvas,
                          _dragThreshold, _dragToClickThreshold, _performClickOnDragThresholdFailure, _dropDirection,
                          _draggable, _clickable))
};

}  // namespace Tavrinomek::Common
