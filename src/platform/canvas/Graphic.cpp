#include "platform/canvas/Graphic.h"

#include "platform/scene/SceneChanges.h"

namespace Engine {

void Graphic::SetColor(Color color) {
    if (color == _color) return;
    _color = color;
    MarkRecolored();
}

void Graphic::SetGradient(Gradient gradient) {
    if (gradient == _gradient) return;
    _gradient = std::move(gradient);
    MarkRecolored();
}

void Graphic::SetGradientAngle(float degrees) {
    _gradientAngle = degrees;
    MarkRecolored();
}

void Graphic::SetGradientIntensity(float intensity) {
    if (intensity == _gradientIntensity) return;
    _gradientIntensity = intensity;
    MarkRecolored();
}

void Graphic::MarkChanged() {
    _hasNewMesh = true;
    SceneChanges::Instance().HasNewLook = true;
}

void Graphic::MarkRecolored() {
    _hasNewColors = true;
    SceneChanges::Instance().HasNewLook = true;
}

}  // namespace Engine
