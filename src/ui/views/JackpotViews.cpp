#include "ui/views/JackpotViews.h"

#include "base/Random.h"
#include "core/text/Localization.h"
#include "core/text/StringIds.h"
#include "platform/scene/Fields.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(JackpotTokenView)
ENGINE_COMPONENT(JackpotPinView)
ENGINE_COMPONENT(JackpotPrizeView)
ENGINE_COMPONENT(JackpotBoardView)
ENGINE_COMPONENT(DecorLightingBehaviour)

void JackpotTokenView::Freeze(Vector3 position) {
    _target->SetAngularVelocity(0);
    _target->SetVelocity({});
    _target->SetFixed(true);
    Rect().SetLocalPosition(position);
    Rect().SetLocalRotation({});
}

void JackpotTokenView::OnCollision(Collider&, float speed) {
    constexpr float softestHit = 0.5f;  // below, it only rolls or leans against something
    if (speed < softestHit) return;
    _light->Play();
    PlayAudio(AudioId::JackpotSfx);
}

void JackpotPrizeView::SetSelected(bool selected) {
    if (std::exchange(_selected, selected) == selected) return;
    StopContinuesAction(_selectionCoroutine);
    const Vector3 start = _light->Rect().LocalScale();
    const Vector3 end = selected ? _startScale : Vector3();
    _selectionCoroutine = StartContinuesAction(
        0.15f, 0, [=, this](float progress) { _light->Rect().SetLocalScale(Lerp(start, end, progress)); });
}

void JackpotPrizeView::OnTriggerEnter(Collider& visitor) {
    if (visitor.Object().Find<JackpotTokenView>()) OnChipEnterAction();
}

void JackpotBoardView::OnStartView() {
    for (size_t i = 0; i < _prizes.size(); ++i) _prizes[i]->OnChipEnterAction = [this, i] { Report(int(i)); };
}

void JackpotBoardView::SetPrizes(const std::vector<JackpotPrizeViewModel>& prizes) {
    for (size_t i = 0; i < _prizes.size() && i < prizes.size(); ++i)
        _prizes[i]->SetPrizeValue(prizes[i].IsJackpot ? ToText(StringId::App_Jackpot_Title)
                                                      : ToReadableNumber(prizes[i].Amount));
}

void JackpotBoardView::SetPrizesSelected(bool selected) {
    for (const auto& prize : _prizes) prize->SetSelected(selected);
}

void JackpotBoardView::Freeze() {
    _fall.Stop();
    _token->Freeze(_tokenDropPosition);
    _tokenEnterAnimation->Play();
}

void JackpotBoardView::Drop() {
    _fall.Stop();
    _fall = StartRoutine(Fall());
}

// The token is tossed up and a little aside, then falls. One that has come to rest on a pin is dropped again.
Routine JackpotBoardView::Fall() {
    constexpr float tossTime = 0.25f;
    constexpr float longestFall = 10;
    while (true) {
        const Vector3 toss(Random::Instance().Range(-_tokenDropSpread, _tokenDropSpread), _tokenTossHeight);
        co_await StartContinuesAction(tossTime, 0, [=, this](float progress) {
            _token->Freeze(_tokenDropPosition + toss * (progress * (2 - progress)));
        });
        _token->Drop();
        co_await Wait::Seconds(longestFall);
    }
}

void JackpotBoardView::Report(int slot) {
    if (!_fall.IsRunning()) return;
    _fall.Stop();
    OnTokenDrop(slot);
}

Routine DecorLightingBehaviour::Blink() {
    if (_fadeOffset > 0) co_await Wait::Seconds(_fadeOffset);
    while (IsOn()) {
        for (const Color color : {_activeColor, _idleColor}) {
            _spriteRenderer->SetColor(color);
            co_await Wait::Seconds(_fadeDuration);
        }
    }
}

}  // namespace Tavrinomek::Common
