// A view that comes and goes with a pair of animations. They switch its content on and off themselves.
#pragma once

#include "app/animation/AbstractAnimation.h"
#include "app/scenes/SceneTransition.h"
#include "ui/View.h"

namespace Tavrinomek::Common {

class HideableView : public View {
public:
    bool IsVisible() const { return _visible; }  // as it was last asked for
    void SetVisible(bool visible);

    // What a routine waits for that shows the view for a while.
    RoutineHandle Enter() { return _enterAnimation->Begin(); }
    RoutineHandle Exit() { return _exitAnimation->Begin(); }

private:
    Handle<AbstractAnimation> _enterAnimation;
    Handle<AbstractAnimation> _exitAnimation;
    bool _visible = false;

    BOOST_DESCRIBE_CLASS(HideableView, (View), (), (), (_enterAnimation, _exitAnimation, _visible))
};

}  // namespace Tavrinomek::Common
