// Components that change how everything below their object is drawn and touched: its place among the other canvases,
// its opacity, the area it is cut to.
#pragma once

#include "platform/canvas/Corners.h"
#include "platform/scene/Component.h"

namespace Engine {

// Sits on the top object of a scene, which is drawn in front of those with a lower order. Switched off, nothing below
// it is drawn or touched, while its objects go on living. A scene without one has the order 0.
//
// A canvas further down may have an order of its own within its scene, or within the mask or the list that it lies in:
// below 0 it is drawn behind everything that has none, above 0 in front of it. What is dragged out of a list has one
// that masks don't cut.
class Canvas : public Component {
public:
    int SortingOrder() const { return _sortingOrder; }
    void SetSortingOrder(int order);

    bool HasOwnOrder() const { return _hasOwnOrder; }
    void SetHasOwnOrder(bool hasOwnOrder);

    bool IgnoresMasks() const { return _ignoresMasks; }  // those further up
    void SetIgnoresMasks(bool ignoresMasks);

private:
    int _sortingOrder = 0;
    bool _hasOwnOrder = false;
    bool _ignoresMasks = false;

    BOOST_DESCRIBE_CLASS(Canvas, (Component), (), (), (_sortingOrder, _hasOwnOrder, _ignoresMasks))
};

// Makes a whole tree of graphics fade as if it were one picture, or closes it to touches.
class CanvasGroup : public Component {
public:
    float Opacity() const { return _opacity; }
    void SetOpacity(float opacity);

    bool TakesTouches() const { return _takesTouches; }
    void SetTakesTouches(bool takesTouches) { _takesTouches = takesTouches; }

private:
    float _opacity = 1;
    bool _takesTouches = true;

    BOOST_DESCRIBE_CLASS(CanvasGroup, (Component), (), (), (_opacity, _takesTouches))
};

// Cuts everything below its object off at the edges of the object's rectangle, for eyes and fingers.
class Mask : public Component {
public:
    const Corners& GetCorners() const { return _corners; }
    void SetCorners(Corners corners);

    // Towards its ends what is below fades out, over so many canvas pixels. A scroll area shows by this that there is
    // more: an end that its content has reached doesn't fade.
    void SetFade(Margins fade);
    void SetHidden(Margins hidden);  // how much content lies beyond each end
    Margins FadedEnds() const;

private:
    Corners _corners;
    Margins _fade;
    Margins _hidden{INFINITY};

    BOOST_DESCRIBE_CLASS(Mask, (Component), (), (), (_corners, _fade))
};

// What a scroll area moves. It is drawn as one piece, which goes by whole pixels.
class ScrolledContent : public Component {
    BOOST_DESCRIBE_CLASS(ScrolledContent, (Component), (), (), ())
};

}  // namespace Engine
