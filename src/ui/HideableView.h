// A view that comes and goes: with a pair of animations, which switch its content on and off themselves, or at once.
#pragma once

#include "app/animation/AbstractAnimation.h"
#include "ui/View.h"

namespace Tavrinomek::Common {

class HideableView : public View {
public:
    explicit HideableView(bool isVisible = false) : _visible(isVisible) {}

    bool IsVisible() const { return _visible; }  // as it was last asked for
    bool IsMoving() const;                       // it is just coming or going
    void SetVisible(bool visible);
    void Show() { SetVisible(true); }
    void Hide() { SetVisible(false); }

    // What a routine waits for that shows the view for a while.
    RoutineHandle Enter() { return _enterAnimation->Begin(); }
    RoutineHandle Exit() { return _exitAnimation->Begin(); }

    void CheckFields() const override;

protected:
    void OnCreateView() override;

private:
    OptionalHandle<SceneObject> _content;
    OptionalHandle<AbstractAnimation> _enterAnimation;
    OptionalHandle<AbstractAnimation> _exitAnimation;
    bool _visible;

    BOOST_DESCRIBE_CLASS(HideableView, (View), (Show, Hide), (), (_content, _enterAnimation, _exitAnimation, _visible))
};

}  // namespace Tavrinomek::Common
