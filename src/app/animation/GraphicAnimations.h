// Animations of how things look: opacity, colour, the filled part of a gauge. Each changes a list of targets together.
#pragma once

#include "app/animation/BaseAnimation.h"
#include "platform/canvas/Canvas.h"
#include "platform/canvas/Image.h"

namespace Tavrinomek::Core {

// Takes every target from the value it had at the start to a common end.
template <class Target, class Value>
class ListAnimation : public TargetAnimation<std::vector<Handle<Target>>> {
protected:
    virtual Value StartOf(Target& target) = 0;
    virtual void Show(Target& target, const Value& start, float progress) = 0;

private:
    void OnAnimationInit() final {
        _start.clear();
        for (const auto& target : this->_target) _start.push_back(StartOf(*target));
    }
    void OnAnimationUpdate(float progress) final {
        for (size_t i = 0; i < _start.size(); ++i) Show(*this->_target[i], _start[i], progress);
    }

    std::vector<Value> _start;

    BOOST_DESCRIBE_CLASS(ListAnimation, (TargetAnimation<std::vector<Handle<Target>>>), (), (), ())
};

class CanvasAlphaAnimation : public ListAnimation<CanvasGroup, float> {
public:
    float EndAlpha = 0;
    bool OverrideStartColorAlpha = false;
    float StartAlpha = 0;

private:
    float StartOf(CanvasGroup& group) override;
    void Show(CanvasGroup& group, const float& start, float progress) override;

    BOOST_DESCRIBE_CLASS(CanvasAlphaAnimation, (ListAnimation), (EndAlpha, OverrideStartColorAlpha, StartAlpha), (), ())
};

// Changes only the opacity of the colours.
class UIAlphaAnimator : public ListAnimation<Graphic, float> {
public:
    Color EndColorAlpha = Color::Clear();
    bool OverrideStartColorAlpha = false;
    Color StartColorAlpha = Color::Clear();

private:
    float StartOf(Graphic& graphic) override;
    void Show(Graphic& graphic, const float& start, float progress) override;

    BOOST_DESCRIBE_CLASS(UIAlphaAnimator, (ListAnimation), (EndColorAlpha, OverrideStartColorAlpha, StartColorAlpha),
                         (), ())
};

class UIColorAnimation : public ListAnimation<Graphic, Color> {
public:
    Color EndColor = Color::Clear();
    bool OverrideStartColor = false;
    Color StartColor = Color::Clear();

private:
    Color StartOf(Graphic& graphic) override;
    void Show(Graphic& graphic, const Color& start, float progress) override;

    BOOST_DESCRIBE_CLASS(UIColorAnimation, (ListAnimation), (EndColor, OverrideStartColor, StartColor), (), ())
};

class UIImageFillAnimation : public ListAnimation<Image, float> {
public:
    float StartFill = 0;  // whatever the image shows at the start
    float EndFill = 1;
    bool OverrideFillDirection = false;
    bool FillClockwise = false;

private:
    float StartOf(Image& image) override;
    void Show(Image& image, const float& start, float progress) override;

    BOOST_DESCRIBE_CLASS(UIImageFillAnimation, (ListAnimation),
                         (StartFill, EndFill, OverrideFillDirection, FillClockwise), (), ())
};

}  // namespace Tavrinomek::Core
