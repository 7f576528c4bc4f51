#include "platform/services/AdCard.h"

#include "base/Clock.h"
#include "base/Random.h"
#include "platform/input/Keyboard.h"

namespace Engine {

ENGINE_COMPONENT(AdCard)

namespace {

constexpr float SecondsToEnter = 0.22f;
constexpr float SecondsToLeave = 0.14f;

}  // namespace

void AdCard::OnCreate() {
    const int chosen = Random::Instance().Range(0, int(_pages.size()));
    for (int i = 0; i < int(_pages.size()); ++i) _pages[i]->SetActive(i == chosen);
    _group->SetOpacity(0);
    Subscriptions().Add(_btnSkip->OnClick.Subscribe(Bind(this, [this] { Close(false); })));
    Keyboard::Instance().KeepFromOthers(*this);
}

void AdCard::OnUpdate() {
    const float elapsed = Clock::Instance().RealDeltaTime();
    _opacity += _isClosed ? -elapsed / SecondsToLeave : elapsed / SecondsToEnter;
    _group->SetOpacity(std::clamp(_opacity, 0.0f, 1.0f));
    if (_isClosed) {
        if (_opacity <= 0) Object().Parent()->Destroy();
        return;
    }
    _age += elapsed;
    const float left = std::max(0.0f, _duration - _age);
    _ring->SetFillAmount(left / _duration);
    _secondsLeft->SetText(std::to_string(int(std::ceil(left))));
    if (left == 0) Close(true);
}

void AdCard::Close(bool isFinished) {
    if (std::exchange(_isClosed, true)) return;
    _opacity = std::min(_opacity, 1.0f);
    if (OnClosed) std::exchange(OnClosed, nullptr)(isFinished);
}

}  // namespace Engine
