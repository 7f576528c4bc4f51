// The base of everything that is drawn: pictures, shapes, texts, particles. It has a colour, and a gradient on top of
// it, and may be touched.
#pragma once

#include "platform/canvas/Gradient.h"
#include "platform/scene/Component.h"

namespace Engine {

class Mesh;

class Graphic : public Component {
public:
    Color GetColor() const { return _color; }
    void SetColor(Color color) { Change(_color, color, &Graphic::MarkRecolored); }

    // The gradient is multiplied with the colour. It runs from top to bottom, or turned counterclockwise by so many
    // degrees: 90 is from left to right. The intensity acts as the opacity of the whole graphic.
    const Gradient& GetGradient() const { return _gradient; }
    void SetGradient(Gradient gradient) { Change(_gradient, std::move(gradient), &Graphic::MarkRecolored); }
    float GradientAngle() const { return _gradientAngle; }
    float GradientIntensity() const { return _gradientIntensity; }
    void SetGradientIntensity(float share) { Change(_gradientIntensity, share, &Graphic::MarkRecolored); }

    // Whether it stops a finger. What it doesn't want for itself goes to its parents, never to what lies below it.
    bool TakesTouches() const { return _takesTouches; }
    void SetTakesTouches(bool takesTouches) { _takesTouches = takesTouches; }

    // It is drawn anew. The setters see to that; who changes a field by its name has to.
    virtual void MarkChanged();

protected:
    // Fills the mesh with what is to be seen, in the coordinates of the own rectangle. Called when something has
    // changed that it may depend on: size, turn and scale included, but not the colour.
    virtual void Draw(Mesh& mesh) const = 0;

    void MarkRecolored();  // only the colours are others

    // Gives a field its value, and marks the graphic if that is a new one.
    template <class T>
    void Change(T& field, std::type_identity_t<T> value, void (Graphic::*mark)() = &Graphic::MarkChanged) {
        if (field == value) return;
        field = std::move(value);
        (this->*mark)();
    }

private:
    friend class DrawnGraphic;

    Color _color;
    Gradient _gradient;
    float _gradientAngle = 0;
    float _gradientIntensity = 1;
    bool _takesTouches = true;
    bool _hasNewMesh = true;
    bool _hasNewColors = true;

    BOOST_DESCRIBE_CLASS(Graphic, (Component), (), (),
                         (_color, _gradient, _gradientAngle, _gradientIntensity, _takesTouches))
};

}  // namespace Engine
