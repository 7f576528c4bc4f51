#include "platform/canvas/Image.h"

#include "platform/canvas/Mesh.h"

namespace Engine {

ENGINE_COMPONENT(Image)

void Image::SetPicture(Picture picture) {
    if (picture == _picture) return;
    _picture = std::move(picture);
    MarkChanged();
}

void Image::SetFit(PictureFit fit) {
    _fit = fit;
    MarkChanged();
}

void Image::SetBorders(Margins borders) {
    _borders = borders;
    MarkChanged();
}

void Image::SetCornerRadius(float radius) {
    _cornerRadius = radius;
    MarkChanged();
}

void Image::SetFillMethod(FillMethod method) {
    _fillMethod = method;
    MarkChanged();
}

void Image::SetFillAmount(float amount) {
    if (amount == _fillAmount) return;
    _fillAmount = amount;
    MarkChanged();
}

void Image::SetFillClockwise(bool isClockwise) {
    _fillClockwise = isClockwise;
    MarkChanged();
}

void Image::SetFillStart(float degrees) {
    _fillStart = degrees;
    MarkChanged();
}

void Image::Draw(Mesh& mesh) const { mesh.AddRect(Rect().LocalRect(), {}, _picture); }

}  // namespace Engine
