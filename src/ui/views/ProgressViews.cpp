#include "ui/views/ProgressViews.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(LauncherProgressBarView)
ENGINE_COMPONENT(IndeterminateProgressBar)

namespace {

constexpr float LeastWidth = 125;  // in canvas pixels: less than its round ends take doesn't look like a bar

}  // namespace

void LauncherProgressBarView::SetProgress(float progress, bool animate) {
    _progress = Clamp01(progress);
    _glide.Stop();
    if (!animate || _progressChangeDuration <= 0) return ShowProgress(_progress);
    const float start = _shownProgress;
    _glide = StartContinuesAction(_progressChangeDuration, 0,
                                  [=, this](float share) { ShowProgress(Lerp(start, _progress, share)); });
}

void LauncherProgressBarView::ShowProgress(float progress) {
    _shownProgress = progress;
    auto& filled = _indicator->Rect();
    filled.SetSize({std::max(Rect().Size().X * progress, LeastWidth), filled.Size().Y});
    _decorAnimation->SetPlaying(_progress < 1);
}

void IndeterminateProgressBar::SetVisible(bool isVisible) {
    _loadingAnimation->SetPlaying(isVisible);
    Object().SetActive(isVisible);
}

}  // namespace Tavrinomek::Common
