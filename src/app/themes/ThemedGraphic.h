// Gives a graphic a colour, a gradient or a picture of the theme, and another one when the player changes the theme.
// Scene files write it as an attribute of any graphic:
//
//     theme="HeaderViewTextColor"                     its colour, gradient or picture, whichever the property is
//     theme="ForegroundContentViewContentColor 78%"   the same, less opaque
//     theme.shadowColor="ShadowViewShadowColor 35%"   another field of the graphic
//     artwork="ShopBag"                               a drawing of assets/themes/Artwork, in the theme's colours
//
// Only the colours of positive and negative buttons stay as they are, until the screen is opened again.
#pragma once

#include "app/themes/EnvironmentPropertyId.h"
#include "platform/canvas/Image.h"

namespace Tavrinomek::Core {

class ThemedGraphic : public Component {
public:
    // Whoever asks for the same field again gives it another property. Throws FieldError when the field can't hold what
    // the property is.
    static void Paint(Graphic& graphic, std::string_view field, EnvironmentPropertyId property, float opacity = 1);

protected:
    void OnCreate() override;

private:
    void Repaint();

    Handle<Graphic> _paintedGraphic;
    std::string _paintedField;  // by its name in scene files
    EnvironmentPropertyId _property{};
    float _opacity = 1;

    BOOST_DESCRIBE_CLASS(ThemedGraphic, (Component), (), (), (_paintedGraphic, _paintedField, _property, _opacity))
};

class ThemedArtwork : public Component {
public:
    static void Show(Image& image, const std::string& artwork);

protected:
    void OnCreate() override;

private:
    Handle<Image> _paintedImage;
    std::string _artwork;

    BOOST_DESCRIBE_CLASS(ThemedArtwork, (Component), (), (), (_paintedImage, _artwork))
};

}  // namespace Tavrinomek::Core
