// A picture on the screen: whole, with borders that keep their width, cut to a circle, or shown only in part as a
// gauge. Without a picture it is a plain area in its colour.
#pragma once

#include "platform/canvas/Align.h"
#include "platform/canvas/Graphic.h"
#include "platform/canvas/Picture.h"

namespace Engine {

enum class PictureFit {
    Stretch,  // over the whole rectangle
    Inside,   // as large as fits in
    Cover     // as small as covers it; what sticks out is cut off
};
BOOST_DESCRIBE_ENUM(PictureFit, Stretch, Inside, Cover)

enum class FillMethod { None, Horizontal, Vertical, Radial };
BOOST_DESCRIBE_ENUM(FillMethod, None, Horizontal, Vertical, Radial)

class Image : public Graphic {
public:
    const Picture& GetPicture() const { return _picture; }
    void SetPicture(Picture picture);
    void SetFit(PictureFit fit);
    void SetBorders(Margins borders);    // of the picture, in its pixels: the corners aren't stretched
    void SetCornerRadius(float radius);  // half the side or more: a circle

    // How much of it is seen, from 0 to 1. A horizontal or vertical gauge grows from the left or the bottom, a radial
    // one from the top, clockwise or against it; FillStart turns its start by so many degrees counterclockwise.
    FillMethod GetFillMethod() const { return _fillMethod; }
    void SetFillMethod(FillMethod method);
    float FillAmount() const { return _fillAmount; }
    void SetFillAmount(float amount);
    bool IsFillClockwise() const { return _fillClockwise; }
    void SetFillClockwise(bool isClockwise);  // not clockwise: from the right or the top
    float FillStart() const { return _fillStart; }
    void SetFillStart(float degrees);

protected:
    void Draw(Mesh& mesh) const override;

private:
    void FitPicture(Engine::Rect& place, Engine::Rect& part) const;
    void DrawWithBorders(Mesh& mesh, Engine::Rect place) const;
    void DrawPie(Mesh& mesh, Engine::Rect place, Engine::Rect part, const Picture& picture, float amount) const;

    Picture _picture;
    PictureFit _fit = PictureFit::Stretch;
    Margins _borders;
    float _cornerRadius = 0;
    FillMethod _fillMethod = FillMethod::None;
    float _fillAmount = 1;
    bool _fillClockwise = true;
    float _fillStart = 0;

    BOOST_DESCRIBE_CLASS(Image, (Graphic), (), (),
                         (_picture, _fit, _borders, _cornerRadius, _fillMethod, _fillAmount, _fillClockwise,
                          _fillStart))
};

}  // namespace Engine
