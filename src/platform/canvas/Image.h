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
    void SetPicture(Picture picture) { Change(_picture, std::move(picture)); }
    void SetFlat(bool isFlat) { Change(_flat, isFlat); }  // of the picture only its shape is seen, in the own colour

    // How much of it is seen, from 0 to 1. A horizontal gauge grows from the left, a vertical one from the bottom, a
    // radial one clockwise from the top; not clockwise, each runs the other way.
    void SetFillMethod(FillMethod method) { Change(_fillMethod, method); }
    float FillAmount() const { return _fillAmount; }
    void SetFillAmount(float amount) { Change(_fillAmount, amount); }
    void SetFillClockwise(bool isClockwise) { Change(_fillClockwise, isClockwise); }

protected:
    void Draw(Mesh& mesh) const override;

private:
    void FitPicture(Engine::Rect& place, Engine::Rect& part) const;
    void DrawWithBorders(Mesh& mesh, Engine::Rect place, const Picture& picture) const;
    void DrawPie(Mesh& mesh, Engine::Rect place, Engine::Rect part, const Picture& picture, float amount) const;

    Picture _picture;
    PictureFit _fit = PictureFit::Stretch;
    Margins _borders;         // so much of the picture, in its own pixels, isn't stretched along with the middle
    float _cornerRadius = 0;  // half the side or more: a circle
    bool _flat = false;
    FillMethod _fillMethod = FillMethod::None;
    float _fillAmount = 1;
    bool _fillClockwise = true;
    float _fillStart = 0;  // turns the start of a radial gauge by so many degrees counterclockwise

    BOOST_DESCRIBE_CLASS(Image, (Graphic), (), (),
                         (_picture, _fit, _borders, _cornerRadius, _flat, _fillMethod, _fillAmount, _fillClockwise,
                          _fillStart))
};

}  // namespace Engine
