// A window onto content that is larger than itself. Fingers drag the content; let go in motion, it glides on. Areas may
// lie in each other: a swipe moves the one that runs in its direction and hasn't reached its end.
#pragma once

#include <deque>

#include "base/flow/DataSource.h"
#include "platform/input/Pointer.h"
#include "platform/scene/Fields.h"

namespace Engine {

// What happens at the ends of the content: it resists and swings back, it stops, or it goes on and stays there.
enum class ScrollEnds { Elastic, Clamped, Unrestricted };
BOOST_DESCRIBE_ENUM(ScrollEnds, Elastic, Clamped, Unrestricted)

class ScrollArea : public Component,
                   public AfterUpdateHandler,
                   public PressHandler,
                   public DragHandler,
                   public WheelHandler {
public:
    // The position of the content, at most once a frame, after layout; also when the content has become smaller.
    EventsSource<Vector2> OnValueChanged;

    SceneObject* Viewport() const;  // the own object unless another one is set
    SceneObject* Content() const { return _content.Get(); }
    void SetContent(SceneObject* content);

    bool IsHorizontal() const { return _horizontal; }
    bool IsVertical() const { return _vertical; }
    void SetDirections(bool horizontal, bool vertical);

    ScrollEnds Ends() const { return _ends; }
    void SetInertia(bool hasInertia) { _inertia = hasInertia; }  // whether it glides on when it is let go

    // From 0 (left, bottom) to 1 (right, top). What fits into the area counts as being at the left and at the top.
    // Setting moves the content at once and ends its gliding; what is not a number is ignored.
    Vector2 NormalizedPosition() const;
    void SetNormalizedPosition(Vector2 position);
    float HorizontalNormalizedPosition() const { return NormalizedPosition().X; }
    float VerticalNormalizedPosition() const { return NormalizedPosition().Y; }
    void SetHorizontalNormalizedPosition(float position);
    void SetVerticalNormalizedPosition(float position);

    bool IsDragging() const { return _isDragging; }
    void StopMovement() { _velocity = {}; }

    bool CatchesFinger(const Touch& touch) override;
    DragFit FitOf(const Touch& touch) const override;
    void OnDragBegin(Touch& touch) override;
    void OnDrag(const Touch& touch) override;
    void OnDragEnd(const Touch& touch) override;
    bool OnWheel(Vector2 notches) override;

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnAfterUpdate() override;

private:
    friend class ScrollAreas;

    Engine::Rect ContentBounds() const;           // in the viewport's coordinates; at least as large as the viewport
    Vector2 Overstretch(Vector2 movement) const;  // how far the content would stand off from its ends
    void MoveContent(Vector2 distance);
    void HoldAt(Vector2 finger);
    void NoteMoment();
    float WayAlone(float overstretch, float& speed, float seconds) const;
    void TellChange();

    OptionalHandle<SceneObject> _viewport;  // the own object
    OptionalHandle<SceneObject> _content;
    bool _horizontal = false;
    bool _vertical = true;
    ScrollEnds _ends = ScrollEnds::Elastic;
    bool _inertia = true;

    struct Moment {
        double Time;
        Vector2 Content;
    };

    Vector2 _velocity;     // of the content while nobody holds it, in canvas pixels a second
    Vector2 _heldContent;  // where the content would be without resistance, and the finger, when it was taken hold of
    Vector2 _heldFinger;
    Vector2 _finger;
    std::deque<Moment> _lastMoments;  // of the drag
    Vector2 _toldPosition;
    Engine::Rect _toldBounds;
    bool _isDragging = false;

    BOOST_DESCRIBE_CLASS(ScrollArea, (Component), (), (),
                         (_viewport, _content, _horizontal, _vertical, _ends, _inertia))
};

}  // namespace Engine
