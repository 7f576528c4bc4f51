// The place of a scene object: a rectangle laid out relative to its parent's, and turned or scaled about its pivot.
//
// Anchors are two points of the parent's rectangle, from (0, 0) lower left to (1, 1) upper right. The rectangle spans
// the distance between them plus SizeDelta; AnchoredPosition moves its pivot away from the matching point between the
// anchors. Lengths are canvas pixels, y grows upwards; positions in the world count 20 canvas pixels as one unit from
// the middle of the canvas.
#pragma once

#include "base/Math.h"

namespace Engine {

class SceneObject;

// A flat mapping from one coordinate system to another.
struct Affine {
    Vector2 XAxis{1, 0};
    Vector2 YAxis{0, 1};
    Vector2 Origin;

    constexpr Vector2 Apply(Vector2 point) const { return XAxis * point.X + YAxis * point.Y + Origin; }
    constexpr Affine After(const Affine& inner) const {
        return {XAxis * inner.XAxis.X + YAxis * inner.XAxis.Y, XAxis * inner.YAxis.X + YAxis * inner.YAxis.Y,
                Apply(inner.Origin)};
    }
    Affine Inverse() const;  // of a mapping that flattens everything: all points go to the origin
    constexpr bool operator==(const Affine&) const = default;
};

class UIRect {
public:
    static constexpr Vector2 CanvasSize{1080, 1920};
    static constexpr float PixelsPerUnit = 20;  // of the world

    explicit UIRect(SceneObject& object) : _object(object) {}
    UIRect(const UIRect&) = delete;
    UIRect& operator=(const UIRect&) = delete;

    SceneObject& Object() const { return _object; }

    Vector2 AnchorMin() const { return _anchorMin; }
    Vector2 AnchorMax() const { return _anchorMax; }
    Vector2 Pivot() const { return _pivot; }
    Vector2 SizeDelta() const { return _sizeDelta; }
    Vector2 AnchoredPosition() const { return _anchoredPosition; }
    void SetAnchors(Vector2 min, Vector2 max);
    void SetPivot(Vector2 pivot);
    void SetSizeDelta(Vector2 size);
    void SetAnchoredPosition(Vector2 position);

    Vector2 Size() const { return _size; }
    void SetSize(Vector2 size);  // whatever the anchors add

    // The rectangle in its own coordinates, whose origin is the pivot.
    Rect LocalRect() const { return {-_pivot.X * _size.X, -_pivot.Y * _size.Y, _size.X, _size.Y}; }

    // The pivot, seen from the parent's pivot. The z of positions is kept and has no effect.
    Vector3 LocalPosition() const;
    void SetLocalPosition(Vector3 position);
    Vector3 WorldPosition() const;
    void SetWorldPosition(Vector3 position);

    // Angles in degrees: z turns the picture, y narrows it as a card that is turned over.
    Vector3 LocalRotation() const { return _rotation; }
    void SetLocalRotation(Vector3 degrees);
    Vector3 WorldRotation() const;
    void SetWorldRotation(Vector3 degrees);

    Vector3 LocalScale() const { return _scale; }
    void SetLocalScale(Vector3 scale);
    Vector3 WorldScale() const;
    void SetWorldScale(Vector3 scale);  // as far as the parent isn't flat

    // From own coordinates to the parent's, and to those of the canvas, whose origin is its middle.
    Affine ToParent() const;
    const Affine& ToCanvas() const;

    // Takes over place, size, turn and scale, not the children.
    void CopyFrom(const UIRect& other);

private:
    friend class SceneObject;
    friend class Scenes;

    void Update();     // after any change of its own or of the parent's size: size, hooks, children
    void MarkMoved();  // the mapping to the canvas has to be computed anew, here and below
    Vector2 ParentSize() const;
    Vector2 AnchorPoint() const;  // where the pivot would be with an anchored position of zero

    SceneObject& _object;
    Vector2 _anchorMin{0.5f, 0.5f};
    Vector2 _anchorMax{0.5f, 0.5f};
    Vector2 _pivot{0.5f, 0.5f};
    Vector2 _sizeDelta{100, 100};
    Vector2 _anchoredPosition;
    Vector2 _size{100, 100};
    float _z = 0;
    Vector3 _rotation;
    Vector3 _scale{1, 1, 1};
    mutable Affine _toCanvas;
    mutable bool _isMoved = true;
};

}  // namespace Engine
