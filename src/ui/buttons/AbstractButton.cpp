#include "ui/buttons/AbstractButton.h"

#include "base/Clock.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(AbstractButton)

namespace {

constexpr float PressDepth = 8;
constexpr float SecondsDown = 0.06f;
constexpr float SecondsUp = 0.12f;

}  // namespace

void AbstractButton::OnCreateView() {
    HideableView::OnCreateView();
    if (!_selfButton) _selfButton = Object().Find<Button>();
    if (!_interactable) SetInteractable(false);
}

void AbstractButton::OnStartView() {
    if (!_selfButton) return;
    Subscriptions().Add(_selfButton->OnClick.Subscribe(Bind(this, &AbstractButton::Click)),
                        _selfButton->OnPress.Subscribe(Bind(this, &AbstractButton::Press)));
}

void AbstractButton::OnDisableView() {
    _faceMotion.Stop();
    SetSunk(0);
    if (_pressedLight) _pressedLight->SetActive(false);
}

void AbstractButton::Click() {
    if (!HearsClicks()) return;
    PlayOnClickSfx();
    OnClickListener(*this);
}

void AbstractButton::Press(bool isPressed) {
    if (_pressedLight) _pressedLight->SetActive(isPressed);
    _faceMotion.Stop();
    _faceMotion = StartRoutine(MoveFace(isPressed));
}

// The first step belongs to the frame in which the finger came or went.
Routine AbstractButton::MoveFace(bool isPressed) {
    const float speed = isPressed ? PressDepth / SecondsDown : -PressDepth / SecondsUp;
    const float end = isPressed ? PressDepth : 0;
    while (_sunk != end) {
        SetSunk(std::clamp(_sunk + speed * Clock::Instance().RealDeltaTime(), 0.0f, PressDepth));
        co_await Wait::Frame();
    }
}

void AbstractButton::SetSunk(float sunk) {
    for (const auto& slab : _slab) slab->SetSunk(sunk);
    for (const auto& face : _face)
        face->Rect().SetAnchoredPosition(face->Rect().AnchoredPosition() - Vector2{0, sunk - _sunk});
    _sunk = sunk;
}

void AbstractButton::SetInteractable(bool isInteractable) {
    if (_selfButton) _selfButton->SetInteractable(isInteractable);
    if (_usableContent) _usableContent->SetActive(isInteractable);
    if (_unusableContent) _unusableContent->SetActive(!isInteractable);
}

}  // namespace Tavrinomek::Common
