#include "ui/table/GameTurnTimerView.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(GameTurnTimerView)

namespace {

constexpr float Half = 0.5f;
constexpr float NearlyOver = 0.15f;
constexpr float Steps = 800;  // finer ones would only be drawn, not seen

// Flashes from the full time to its end, if they went on at the present pace.
int FlashesAt(float progress) {
    if (progress > Half) return 20;
    return progress > NearlyOver ? 40 : 60;
}

}  // namespace

void GameTurnTimerView::SetProgress(float progress) {
    _indicator->SetFillAmount(std::ceil(progress * Steps) / Steps);
    _indicator->SetColor(GetColor(progress));

    const int flash = int(float(FlashesAt(progress)) * progress);
    const int last = std::exchange(_lastNotify, flash);
    if (flash != last && last != 0) Notify();
}

Color GameTurnTimerView::GetColor(float progress) const {
    if (progress > Half) return _maxColor;
    return progress > NearlyOver ? _midColor : _minColor;
}

void GameTurnTimerView::Notify() {
    if (_notifyCoroutine.IsRunning()) return;
    const Color color = _indicator->GetColor();
    _notifyCoroutine = StartContinuesAction(0.33f, 0, [this, color](float progress) {
        const float opacity = 2 * progress * (1 - progress);  // up to a half and back
        _notifyer->SetColor(color.WithAlpha(color.A * opacity));
    });
}

}  // namespace Tavrinomek::Common
