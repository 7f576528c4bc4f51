#include "ui/views/JackpotViews.h"

#include "base/Clock.h"
#include "core/text/Localization.h"
#include "platform/scene/Fields.h"
#include "platform/scene/SceneFile.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(JackpotPrizeView)
ENGINE_COMPONENT(JackpotBoardView)

namespace {

constexpr float SlotWidth = 134;  // in canvas pixels

}  // namespace

void JackpotPrizeView::SetPrize(const JackpotPrizeViewModel& prize) {
    if (_valueText) _valueText->SetText(ToReadableNumber(prize.Amount));
}

void JackpotPrizeView::SetSelected(bool isSelected) {
    if (std::exchange(_selected, isSelected) == isSelected) return;
    StopContinuesAction(_selectionCoroutine);
    const Vector3 start = _light->Rect().LocalScale();
    const Vector3 end = isSelected ? Vector3(1, 1, 1) : Vector3(0, 0, 1);
    _selectionCoroutine = StartContinuesAction(
        0.15f, 0, [=, this](float progress) { _light->Rect().SetLocalScale(Lerp(start, end, progress)); });
}

void JackpotBoardView::OnCreateView() {
    for (const Vector2 pin : JackpotBoard::Pins())
        SceneFile::CreateWidget("JackpotPin", *_pins).Rect().SetAnchoredPosition(pin * SlotWidth);
    _board.OnTokenDrop = [this](int slot) { OnTokenDrop(slot); };
    _board.OnHit = [this] { OnHit(); };
}

void JackpotBoardView::SetPrizes(const std::vector<JackpotPrizeViewModel>& prizes) {
    for (size_t i = 0; i < _prizes.size() && i < prizes.size(); ++i) _prizes[i]->SetPrize(prizes[i]);
}

void JackpotBoardView::SetPrizeSelected(int slot) {
    for (size_t i = 0; i < _prizes.size(); ++i) _prizes[i]->SetSelected(int(i) == slot);
}

void JackpotBoardView::Drop() { _board.Drop(); }

void JackpotBoardView::OnHit() {
    _sparks->Play();
    PlayAudio(AudioId::JackpotSfx);
}

void JackpotBoardView::OnUpdate() {
    _board.Advance(Clock::Instance().DeltaTime());
    _token->Rect().SetAnchoredPosition(_board.TokenPosition() * SlotWidth);
    _token->Rect().SetLocalRotation({0, 0, _board.TokenAngle()});
}

}  // namespace Tavrinomek::Common
