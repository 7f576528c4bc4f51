#include "platform/scene/UIRect.h"

#include "platform/scene/SceneChanges.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Scenes.h"

namespace Engine {

namespace {

float Cosine(float degrees) { return std::cos(ToRadians(degrees)); }
float Sine(float degrees) { return std::sin(ToRadians(degrees)); }

}  // namespace

Affine Affine::Inverse() const {
    const float determinant = XAxis.X * YAxis.Y - XAxis.Y * YAxis.X;
    if (std::abs(determinant) < 1e-12f) return {{0, 0}, {0, 0}, {0, 0}};
    const Vector2 x = Vector2{YAxis.Y, -XAxis.Y} / determinant;
    const Vector2 y = Vector2{-YAxis.X, XAxis.X} / determinant;
    return {x, y, -(x * Origin.X + y * Origin.Y)};
}

void UIRect::SetAnchors(Vector2 min, Vector2 max) {
    _anchorMin = min;
    _anchorMax = max;
    Update();
}

void UIRect::SetPivot(Vector2 pivot) {
    _pivot = pivot;
    Update();
}

void UIRect::SetSizeDelta(Vector2 size) {
    _sizeDelta = size;
    Update();
}

void UIRect::SetAnchoredPosition(Vector2 position) {
    _anchoredPosition = position;
    MarkMoved();
}

void UIRect::SetSize(Vector2 size) { SetSizeDelta(size - (_anchorMax - _anchorMin) * ParentSize()); }

Vector2 UIRect::ParentSize() const {
    const SceneObject* parent = _object.Parent();
    return parent ? parent->Rect().Size() : Scenes::Instance().SceneSize();
}

Vector2 UIRect::AnchorPoint() const {
    const SceneObject* parent = _object.Parent();
    const Vector2 parentPivot = parent ? parent->Rect().Pivot() : Vector2{0.5f, 0.5f};
    return (_anchorMin + (_anchorMax - _anchorMin) * _pivot - parentPivot) * ParentSize();
}

Vector3 UIRect::LocalPosition() const {
    const Vector2 flat = AnchorPoint() + _anchoredPosition;
    return {flat.X, flat.Y, _z};
}

void UIRect::SetLocalPosition(Vector3 position) {
    _z = position.Z;
    SetAnchoredPosition(position.Flat() - AnchorPoint());
}

Vector3 UIRect::WorldPosition() const {
    const Vector2 flat = ToCanvas().Origin / PixelsPerUnit;
    return {flat.X, flat.Y, _z};
}

void UIRect::SetWorldPosition(Vector3 position) {
    const SceneObject* parent = _object.Parent();
    const Affine fromCanvas = parent ? parent->Rect().ToCanvas().Inverse() : Affine();
    const Vector2 flat = fromCanvas.Apply(position.Flat() * PixelsPerUnit);
    SetLocalPosition({flat.X, flat.Y, position.Z});
}

void UIRect::SetLocalRotation(Vector3 degrees) {
    _rotation = degrees;
    MarkMoved();
}

Vector3 UIRect::WorldRotation() const {
    const SceneObject* parent = _object.Parent();
    return parent ? parent->Rect().WorldRotation() + _rotation : _rotation;
}

void UIRect::SetWorldRotation(Vector3 degrees) {
    const SceneObject* parent = _object.Parent();
    SetLocalRotation(parent ? degrees - parent->Rect().WorldRotation() : degrees);
}

void UIRect::SetLocalScale(Vector3 scale) {
    _scale = scale;
    MarkMoved();
}

Vector3 UIRect::WorldScale() const {
    const SceneObject* parent = _object.Parent();
    const Vector3 outer = parent ? parent->Rect().WorldScale() : Vector3{1, 1, 1};
    return {outer.X * _scale.X, outer.Y * _scale.Y, outer.Z * _scale.Z};
}

void UIRect::SetWorldScale(Vector3 scale) {
    const SceneObject* parent = _object.Parent();
    const Vector3 outer = parent ? parent->Rect().WorldScale() : Vector3{1, 1, 1};
    const auto inner = [](float whole, float part, float now) { return part == 0 ? now : whole / part; };
    SetLocalScale(
        {inner(scale.X, outer.X, _scale.X), inner(scale.Y, outer.Y, _scale.Y), inner(scale.Z, outer.Z, _scale.Z)});
}

Affine UIRect::ToParent() const {
    const float cosine = Cosine(_rotation.Z);
    const float sine = Sine(_rotation.Z);
    const float width = _scale.X * Cosine(_rotation.Y);
    const float height = _scale.Y * Cosine(_rotation.X);
    return {{cosine * width, sine * width}, {-sine * height, cosine * height}, AnchorPoint() + _anchoredPosition};
}

const Affine& UIRect::ToCanvas() const {
    if (!_isMoved) return _toCanvas;
    const SceneObject* parent = _object.Parent();
    _toCanvas = parent ? parent->Rect().ToCanvas().After(ToParent()) : ToParent();
    _isMoved = false;
    return _toCanvas;
}

void UIRect::CopyFrom(const UIRect& other) {
    _anchorMin = other._anchorMin;
    _anchorMax = other._anchorMax;
    _pivot = other._pivot;
    _sizeDelta = other._sizeDelta;
    _anchoredPosition = other._anchoredPosition;
    _z = other._z;
    _rotation = other._rotation;
    _scale = other._scale;
    Update();
}

void UIRect::Update() {
    MarkMoved();
    const Vector2 size = (_anchorMax - _anchorMin) * ParentSize() + _sizeDelta;
    if (size == _size) return;
    _size = size;
    for (const auto& child : std::vector(_object.Children())) child->Rect().Update();
    _object.NotifySizeChanged();
}

void UIRect::MarkMoved() {
    SceneChanges::Instance().HasNewLook = true;
    // Whoever is known as moved has told its children already.
    if (_isMoved) return;
    _isMoved = true;
    for (const auto& child : _object.Children()) child->Rect().MarkMoved();
}

}  // namespace Engine
