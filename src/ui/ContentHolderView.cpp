#include "ui/ContentHolderView.h"

namespace Tavrinomek::Common {
namespace {

constexpr float ShortestReset = 0.05f;  // in seconds

// How somebody sees an object, whatever it lies in.
struct TransformSnapshot {
    Vector3 WoldPosition;
    Vector3 WolrdRotation;
    Vector3 LocalScale;
    Vector3 LossyScale;
};

TransformSnapshot TakeTransfromSnapshot(const SceneObject& object) {
    const auto& rect = object.Rect();
    return {rect.WorldPosition(), rect.WorldRotation(), rect.LocalScale(), rect.WorldScale()};
}

// Of the scale it takes the width over. Where one of the two is flat in the world, the own scale has to do.
void ApplyTransform(SceneObject& object, const TransformSnapshot& snapshot) {
    auto& rect = object.Rect();
    rect.SetWorldPosition(snapshot.WoldPosition);
    rect.SetWorldRotation(snapshot.WolrdRotation);
    const bool isFlat = snapshot.LossyScale.X == 0 || rect.WorldScale().X == 0;
    rect.SetLocalScale(isFlat ? snapshot.LocalScale
                              : rect.LocalScale() * (snapshot.LossyScale.X / rect.WorldScale().X));
}

}  // namespace

float Ease(const Curve& curve, float progress) {
    const float length = curve.LastTime();
    return length > 0 ? curve.Evaluate(Clamp01(progress) * length) : progress;
}

Vector3 LerpAngles(Vector3 from, Vector3 to, float progress) {
    const auto lerp = [&](float a, float b) { return a + std::remainder(b - a, 360.0f) * progress; };
    return {lerp(from.X, to.X), lerp(from.Y, to.Y), lerp(from.Z, to.Z)};
}

void ContentHolderView::Hold(Component& target, bool worldPositionStays) {
    _holdedObject = target;
    auto& object = target.Object();
    const auto before = TakeTransfromSnapshot(object);
    object.SetParent(*_contentHolder, false);
    object.Rect().SetLocalScale({1, 1, 1});
    object.Rect().SetLocalPosition({});
    object.Rect().SetWorldRotation({});
    object.SetAsFirstSibling();
    if (worldPositionStays) ApplyTransform(*_contentHolder, before);
}

void ContentHolderView::Release(SceneObject& parent) {
    if (_holdedObject) _holdedObject->Object().SetParent(parent);
    Forget();
}

void ContentHolderView::PassContent(ContentHolderView& targetHolder, bool worldPositionStays) {
    if (!_holdedObject || &targetHolder == this) return;
    StopResetting();
    const auto content = std::exchange(_holdedObject, nullptr);
    targetHolder.StopResetting();
    if (targetHolder._holdedObject) targetHolder._holdedObject->Object().Destroy();
    targetHolder.Hold(*content, worldPositionStays);
}

template <class Change>
void ContentHolderView::MoveView(bool worldPositionStays, Change change) {
    const bool wasResetting = IsResetting();
    StopResetting();
    const bool contentStays = worldPositionStays && _holdedObject;
    const auto before = contentStays ? TakeTransfromSnapshot(_holdedObject->Object()) : TransformSnapshot();
    change();
    if (contentStays) ApplyTransform(*_contentHolder, before);
    if (wasResetting) ResetContent();
}

void ContentHolderView::SetPosition(Vector3 position, bool worldPositionStays) {
    MoveView(worldPositionStays, [&] { Rect().SetWorldPosition(position); });
}

void ContentHolderView::SetAnchoredPosition(Vector2 position, bool worldPositionStays) {
    MoveView(worldPositionStays, [&] { Rect().SetAnchoredPosition(position); });
}

void ContentHolderView::SetSiblingIndex(int index, bool worldPositionStays) {
    MoveView(worldPositionStays, [&] { Object().SetSiblingIndex(index); });
}

void ContentHolderView::ResetContent(float delay) {
    ResetContent(_defaultResettingMode, _defaultResettingValue, delay);
}

void ContentHolderView::ResetContent(ResettingMode mode, float resettingValue, float delay) {
    StopResetting();
    const auto& rect = _contentHolder->Rect();
    const Vector3 scale = rect.LocalScale(), position = rect.LocalPosition(), rotation = rect.LocalRotation();
    const float duration =
        mode == ResettingMode::ByTime ? resettingValue : position.Flat().Length() / std::max(resettingValue, 1.0f);
    _resettingAction = StartContinuesAction(std::max(duration, ShortestReset), delay, [=, this](float progress) {
        const float eased = Clamp01(Ease(_resettingCurve, progress));
        auto& moved = _contentHolder->Rect();
        moved.SetLocalScale(Lerp(scale, {1, 1, 1}, eased));
        moved.SetLocalPosition(Lerp(position, {}, eased));
        moved.SetLocalRotation(LerpAngles(rotation, {}, eased));
    });
}

}  // namespace Tavrinomek::Common
