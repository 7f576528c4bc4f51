#include "app/animation/MoveAnimations.h"

#include "platform/scene/Scenes.h"

namespace Tavrinomek::Core {

ENGINE_COMPONENT(ScaleAnimation)
ENGINE_COMPONENT(RotationAnimation)
ENGINE_COMPONENT(TweenAnimation)
ENGINE_COMPONENT(UITweenAnimation)
ENGINE_COMPONENT(UISizeAnimation)
ENGINE_COMPONENT(UIScreenAnimation)

void ScaleAnimation::OnAnimationInit() { _startScale = OverrideStartScale ? StartScale : _target->Rect().LocalScale(); }

void ScaleAnimation::OnAnimationUpdate(float progress) {
    _target->Rect().SetLocalScale(Lerp(_startScale, EndScale, progress));
}

void RotationAnimation::OnAnimationInit() { _startRotation = _target->Rect().LocalRotation(); }

void RotationAnimation::OnAnimationUpdate(float progress) {
    const auto rotationOf = [](const auto& transform, Vector3 rotation) {
        return transform ? transform->Rect().WorldRotation() : rotation;
    };
    const Vector3 start = OverrideStartRotation ? rotationOf(StartRotationTransform, StartRotation) : _startRotation;
    const Vector3 rotation = Lerp(start, rotationOf(EndRotationTransform, EndRotation), progress);
    const bool isGlobal = (OverrideStartRotation && StartRotationTransform) || EndRotationTransform;
    if (isGlobal)
        _target->Rect().SetWorldRotation(rotation);
    else
        _target->Rect().SetLocalRotation(rotation);
}

bool TweenAnimation::IsGlobal() const {
    return Constraints.IgnoreLocalSpace || (OverrideStartPosition && StartPositionTransform) || EndPositionTransform;
}

Vector3 TweenAnimation::CurrentPosition() const {
    const UIRect& rect = _target->Rect();
    return IsGlobal() ? rect.WorldPosition() : rect.LocalPosition();
}

void TweenAnimation::OnAnimationInit() { _startPosition = CurrentPosition(); }

void TweenAnimation::OnAnimationUpdate(float progress) {
    const auto positionOf = [](const auto& transform, Vector3 position) {
        return transform ? transform->Rect().WorldPosition() + position : position;
    };
    Vector3 start = OverrideStartPosition ? positionOf(StartPositionTransform, StartPosition) : _startPosition;
    Vector3 end = positionOf(EndPositionTransform, EndPosition);
    const Vector3 current = CurrentPosition();
    if (Constraints.IgnoreX) start.X = end.X = current.X;
    if (Constraints.IgnoreY) start.Y = end.Y = current.Y;
    if (Constraints.IgnoreZ) start.Z = end.Z = current.Z;
    const Vector3 position = Lerp(start, end, progress);
    if (IsGlobal())
        _target->Rect().SetWorldPosition(position);
    else
        _target->Rect().SetLocalPosition(position);
}

void UITweenAnimation::OnAnimationInit() {
    UIRect& rect = _target->Rect();
    const Vector3 before = rect.WorldPosition();
    if (OverrideStartPosition && StartPositionTransform)
        rect.SetWorldPosition(StartPositionTransform->Rect().WorldPosition() + StartPosition);
    else if (OverrideStartPosition)
        rect.SetAnchoredPosition(StartPosition);

    const bool keepsAnAxis = OverrideStartPosition && (Constraints.IgnoreX || Constraints.IgnoreY);
    if (keepsAnAxis) {
        const Vector3 start = rect.WorldPosition();
        rect.SetWorldPosition(
            {Constraints.IgnoreX ? before.X : start.X, Constraints.IgnoreY ? before.Y : start.Y, start.Z});
    }
    _startPosition = rect.AnchoredPosition();
}

void UITweenAnimation::OnAnimationUpdate(float progress) {
    const Vector2 end{Constraints.IgnoreX ? _startPosition.X : EndPosition.X,
                      Constraints.IgnoreY ? _startPosition.Y : EndPosition.Y};
    _target->Rect().SetAnchoredPosition(Lerp(_startPosition, end, progress));
}

void UISizeAnimation::OnAnimationInit() { _startSize = OverrideStartSize ? StartSize : _target->Rect().SizeDelta(); }

void UISizeAnimation::OnAnimationUpdate(float progress) {
    _target->Rect().SetSizeDelta(Lerp(_startSize, EndSize, progress));
}

void UIScreenAnimation::OnAnimationInit() {
    if (_lastStartPosition != _startPosition) _worldStartPosition = WorldPositionOf(_startPosition);
    _lastStartPosition = _startPosition;
    _worldEndPosition = WorldPositionOf(_endPosition);
}

void UIScreenAnimation::OnAnimationUpdate(float progress) {
    _target->Rect().SetWorldPosition(Lerp(_worldStartPosition, _worldEndPosition, progress));
}

Vector3 UIScreenAnimation::WorldPositionOf(UIPosition position) const {
    const Vector3 current = _target->Rect().WorldPosition();
    const Vector2 screen = Scenes::Instance().SceneSize() / UIRect::PixelsPerUnit;
    Vector3 place = current;
    switch (position) {
        case UIPosition::None: break;
        case UIPosition::Top: place = {0, screen.Y}; break;
        case UIPosition::Right: place = {screen.X, 0}; break;
        case UIPosition::Left: place = {-screen.X, 0}; break;
        case UIPosition::Bottom: place = {0, -screen.Y}; break;
        case UIPosition::Center: place = {0, 0}; break;
        default: throw std::invalid_argument("unknown position");
    }
    if (_lockPosition == UILockPosition::PosX) place.X = current.X;
    if (_lockPosition == UILockPosition::PosY) place.Y = current.Y;
    place.Z = current.Z;
    return place;
}

}  // namespace Tavrinomek::Core
