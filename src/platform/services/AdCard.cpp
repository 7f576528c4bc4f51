#include "platform/services/AdCard.h"

#include "base/Clock.h"
#include "base/Random.h"
#include "platform/input/Keyboard.h"
#include "platform/scene/Scenes.h"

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
    _newestSceneBelow = NewestScene();
    Subscriptions().Add(_btnSkip->OnClick.Subscribe(Bind(this, [this] { Close(false); })));
    for (const auto& button : _btnsContinue) Subscriptions().Add(button->OnClick.Subscribe(Bind(this, &AdCard::GoOn)));
    Keyboard::Instance().KeepFromOthers(*this, [this](Key key) {
        if (key == Key::Escape) GoOn();
    });
}

void AdCard::OnUpdate() {
    const float elapsed = Clock::Instance().RealDeltaTime();
    _opacity += _isClosed ? -elapsed / SecondsToLeave : elapsed / SecondsToEnter;
    _group->SetOpacity(std::clamp(_opacity, 0.0f, 1.0f));
    if (_isClosed) {
        if (_opacity <= 0) Object().Parent()->Destroy();
        return;
    }
    if (NewestScene() > _newestSceneBelow) return Close(IsFinished());
    _age += elapsed;
    const float left = std::max(0.0f, _duration - _age);
    _ring->SetFillAmount(left / _duration);
    _secondsLeft->SetText(std::to_string(int(std::ceil(left))));
    for (const auto& part : _whileItRuns) part->SetActive(!IsFinished());
    for (const auto& part : _onceFinished) part->SetActive(IsFinished());
    if (_closesWhenFinished) GoOn();
}

int AdCard::NewestScene() {
    const auto& scenes = Scenes::Instance();
    return scenes.Count() > 0 ? scenes.At(scenes.Count() - 1).Number() : 0;
}

void AdCard::GoOn() {
    if (IsFinished()) Close(true);
}

void AdCard::Close(bool isFinished) {
    if (std::exchange(_isClosed, true)) return;
    _opacity = std::min(_opacity, 1.0f);
    if (OnClosed) std::exchange(OnClosed, nullptr)(isFinished);
}

}  // namespace Engine
