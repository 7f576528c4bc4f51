#include "app/animation/GraphicAnimations.h"

namespace Tavrinomek::Core {

ENGINE_COMPONENT(CanvasAlphaAnimation)
ENGINE_COMPONENT(UIAlphaAnimator)
ENGINE_COMPONENT(UIColorAnimation)
ENGINE_COMPONENT(UIImageFillAnimation)

float CanvasAlphaAnimation::StartOf(CanvasGroup& group) {
    return OverrideStartColorAlpha ? StartAlpha : group.Opacity();
}

void CanvasAlphaAnimation::Show(CanvasGroup& group, const float& start, float progress) {
    group.SetOpacity(Lerp(start, EndAlpha, Clamp01(progress)));
}

float UIAlphaAnimator::StartOf(Graphic& graphic) {
    return OverrideStartColorAlpha ? StartColorAlpha.A : graphic.GetColor().A;
}

void UIAlphaAnimator::Show(Graphic& graphic, const float& start, float progress) {
    graphic.SetColor(graphic.GetColor().WithAlpha(Lerp(start, EndColorAlpha.A, Clamp01(progress))));
}

Color UIColorAnimation::StartOf(Graphic& graphic) { return OverrideStartColor ? StartColor : graphic.GetColor(); }

void UIColorAnimation::Show(Graphic& graphic, const Color& start, float progress) {
    graphic.SetColor(Lerp(start, EndColor, Clamp01(progress)));
}

float UIImageFillAnimation::StartOf(Image& image) {
    if (OverrideFillDirection) image.SetFillClockwise(FillClockwise);
    return StartFill;
}

void UIImageFillAnimation::Show(Image& image, const float& start, float progress) {
    image.SetFillAmount(Lerp(start, EndFill, progress));
}

}  // namespace Tavrinomek::Core
