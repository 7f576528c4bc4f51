#include "platform/canvas/Graphic.h"

#include "platform/scene/SceneChanges.h"

namespace Engine {

void Graphic::SetColor(Color color) {
    if (color == _color) return;
    _color = color;
    MarkChanged();
}

void Graphic::SetGradient(Gradient gradient) {
    if (gradient == _gradient) return;
    _gradient = std::move(gradient);
    MarkChanged();
}

void Graphic::SetGradientAngle(float degrees) {
    _gradientAngle = degrees;
    MarkChanged();
}

void Graphic::SetGradientIntensity(float intensity) {
    if (intensity == _gradientIntensity) return;
    _gradientIntensity = intensity;
    MarkChanged();
}

void Graphic::MarkChanged() {
    _isChanged = true;
    SceneChanges::Instance().HasNewLook = true;
}

}  // namespace Engine
