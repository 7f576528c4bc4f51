// How far the game has come with loading, and that something is on its way.
#pragma once

#include "app/animation/AbstractAnimation.h"
#include "ui/View.h"

namespace Tavrinomek::Common {

// The bar of the start-up screen. It glides to each new value.
class LauncherProgressBarView : public View {
public:
    float Progress() const { return _progress; }
    void SetProgress(float progress, bool animate = true);  // from 0 to 1

private:
    void ShowProgress(float progress);

    Handle<SceneObject> _indicator;             // its filled part
    Handle<AbstractAnimation> _decorAnimation;  // plays until everything is loaded
    float _progressChangeDuration = 0;          // in seconds

    float _progress = 0;
    float _shownProgress = 0;
    RoutineHandle _glide;

    BOOST_DESCRIBE_CLASS(LauncherProgressBarView, (View), (), (),
                         (_indicator, _decorAnimation, _progressChangeDuration))
};

// Moves for as long as something takes.
class IndeterminateProgressBar : public View {
public:
    void SetVisible(bool isVisible);

private:
    Handle<AbstractAnimation> _loadingAnimation;

    BOOST_DESCRIBE_CLASS(IndeterminateProgressBar, (View), (), (), (_loadingAnimation))
};

}  // namespace Tavrinomek::Common
