// Animations of how things look: opacity, colour, the filled part of a gauge. Each changes a list of targets together.
#pragma once

#include "app/animation/BaseAnimation.h"
#include "platform/canvas/Canvas.h"
#include "platform/canvas/Image.h"

namespace Tavrinomek::Core {

// Takes every target from the value it had at the start to a common end.
template <class Target, class Value>
class ListAnimation : public TargetAnimation<std::vector<Engine::Handle<Target>>> {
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

    BOOST_DESCRIBE_CLASS(ListAnimation, (TargetAnimation<std::vector<Engine::Handle<Target>>>), (), (), ())
};

class CanvasAlphaAnimation : public ListAnimation<Engine::CanvasGroup, float> {
public:
    float EndAlpha = 0;
    bool OverrideStartColorAlpha = false;
    float StartAlpha = 0;

private:
    float StartOf(Engine::CanvasGroup& group) override;
    void Show(Engine::CanvasGroup& group, const float& start, float progress) override;

    BOOST_DESCRIBE_CLASS(CanvasAlphaAnimation, (ListAnimation), (EndAlpha, OverrideStartColorAlpha, StartAlpha), (), ())
};

// Changes only the opacity of the colours.
class UIAlphaAnimator : public ListAnimation<Engine::Graphic, float> {
public:
    Engine::Color EndColorAlpha = Engine::Color::Clear();
    bool OverrideStartColorAlpha = false;
    Engine::Color StartColorAlpha = Engine::Color::Clear();

private:
    float StartOf(Engine::Graphic& graphic) override;
    void Show(Engine::Graphic& graphic, const float& start, float progress) override;

    BOOST_DESCRIBE_CLASS(UIAlphaAnimator, (ListAnimation), (EndColorAlpha, OverrideStartColorAlpha, StartColorAlpha),
                         (), ())
};

class UIColorAnimation : public ListAnimation<Engine::Graphic, Engine::Color> {
public:
    Engine::Color EndColor = Engine::Color::Clear();
    bool OverrideStartColor = false;
    Engine::Color StartColor = Engine::Color::Clear();

private:
    Engine::Color StartOf(Engine::Graphic& graphic) override;
    void Show(Engine::Graphic& graphic, const Engine::Color& start, float progress) override;

    BOOST_DESCRIBE_CLASS(UIColorAnimation, (ListAnimation), (EndColor, OverrideStartColor, StartColor), (), ())
};

class UIImageFillAnimation : public ListAnimation<Engine::Image, float> {
public:
    float StartFill = 0;  // whatever the image shows at the start
    float EndFill = 1;
    bool OverrideFillDirection = false;
    bool FillClockwise = false;

private:
    float StartOf(Engine::Image& image) override;
    void Show(Engine::Image& image, const float& start, float progress) override;

    BOOST_DESCRIBE_CLASS(UIImageFillAnimation, (ListAnimation),
                         (StartFill, EndFill, OverrideFillDirection, FillClockwise), (), ())
};

}  // namespace Tavrinomek::Core
