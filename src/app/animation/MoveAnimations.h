// Animations of where things are: place, size, turn, scale. Where no start is given, they begin with what they find.
#pragma once

#include "app/animation/BaseAnimation.h"
#include "base/Math.h"
#include "platform/scene/SceneObject.h"

namespace Tavrinomek::Core {

using ObjectAnimation = TargetAnimation<Handle<SceneObject>>;

class ScaleAnimation : public ObjectAnimation {
public:
    Vector3 EndScale;
    bool OverrideStartScale = false;
    Vector3 StartScale;

private:
    void OnAnimationInit() override;
    void OnAnimationUpdate(float progress) override;

    Vector3 _startScale;

    BOOST_DESCRIBE_CLASS(ScaleAnimation, (ObjectAnimation), (EndScale, OverrideStartScale, StartScale), (), ())
};

// Turns to an angle in degrees, or to that of another object.
class RotationAnimation : public ObjectAnimation {
public:
    Vector3 EndRotation;
    OptionalHandle<SceneObject> EndRotationTransform;
    bool OverrideStartRotation = false;
    Vector3 StartRotation;
    OptionalHandle<SceneObject> StartRotationTransform;

private:
    void OnAnimationInit() override;
    void OnAnimationUpdate(float progress) override;

    Vector3 _startRotation;

    BOOST_DESCRIBE_CLASS(RotationAnimation, (ObjectAnimation),
                         (EndRotation, EndRotationTransform, OverrideStartRotation, StartRotation,
                          StartRotationTransform),
                         (), ())
};

// Moves to a place, or to another object, which may itself be on the move; the place is then an offset.
class TweenAnimation : public ObjectAnimation {
public:
    struct VectorConstraints {
        bool IgnoreLocalSpace = false;  // places are those of the world
        bool IgnoreX = false;
        bool IgnoreY = false;
        bool IgnoreZ = false;
        BOOST_DESCRIBE_CLASS(VectorConstraints, (), (IgnoreLocalSpace, IgnoreX, IgnoreY, IgnoreZ), (), ())
    };

    VectorConstraints Constraints;
    Vector3 EndPosition;
    OptionalHandle<SceneObject> EndPositionTransform;
    bool OverrideStartPosition = false;
    Vector3 StartPosition;
    OptionalHandle<SceneObject> StartPositionTransform;

private:
    bool IsGlobal() const;
    Vector3 CurrentPosition() const;
    void OnAnimationInit() override;
    void OnAnimationUpdate(float progress) override;

    Vector3 _startPosition;

    BOOST_DESCRIBE_CLASS(TweenAnimation, (ObjectAnimation),
                         (Constraints, EndPosition, EndPositionTransform, OverrideStartPosition, StartPosition,
                          StartPositionTransform),
                         (), ())
};

// Moves within the parent, by the anchored position.
class UITweenAnimation : public ObjectAnimation {
public:
    struct VectorConstraints {
        bool IgnoreX = false;
        bool IgnoreY = false;
        BOOST_DESCRIBE_CLASS(VectorConstraints, (), (IgnoreX, IgnoreY), (), ())
    };

    VectorConstraints Constraints;
    Vector2 EndPosition;
    bool OverrideStartPosition = false;
    Vector2 StartPosition;
    OptionalHandle<SceneObject> StartPositionTransform;

private:
    void OnAnimationInit() override;
    void OnAnimationUpdate(float progress) override;

    Vector2 _startPosition;

    BOOST_DESCRIBE_CLASS(UITweenAnimation, (ObjectAnimation),
                         (Constraints, EndPosition, OverrideStartPosition, StartPosition, StartPositionTransform), (),
                         ())
};

class UISizeAnimation : public ObjectAnimation {
public:
    Vector2 EndSize;
    bool OverrideStartSize = false;
    Vector2 StartSize;

private:
    void OnAnimationInit() override;
    void OnAnimationUpdate(float progress) override;

    Vector2 _startSize;

    BOOST_DESCRIBE_CLASS(UISizeAnimation, (ObjectAnimation), (EndSize, OverrideStartSize, StartSize), (), ())
};

// A place for a whole screen: in the middle, or just out of sight on one side. None is where it is.
enum class UIPosition { None, Top, Right, Left, Bottom, Center };
BOOST_DESCRIBE_ENUM(UIPosition, None, Top, Right, Left, Bottom, Center)

enum class UILockPosition { None, PosX, PosY };
BOOST_DESCRIBE_ENUM(UILockPosition, None, PosX, PosY)

class UIScreenAnimation : public ObjectAnimation {
    void OnAnimationInit() override;
    void OnAnimationUpdate(float progress) override;
    Vector3 WorldPositionOf(UIPosition position) const;

    UILockPosition _lockPosition = UILockPosition::None;
    UIPosition _startPosition = UIPosition::None;
    UIPosition _endPosition = UIPosition::None;

    std::optional<UIPosition> _lastStartPosition;  // its place is computed only once
    Vector3 _worldStartPosition;
    Vector3 _worldEndPosition;

    BOOST_DESCRIBE_CLASS(UIScreenAnimation, (ObjectAnimation), (), (), (_lockPosition, _startPosition, _endPosition))
};

}  // namespace Tavrinomek::Core
