// What animations with a length of their own have in common: they run in passes, each between two delays, and go on
// while their object is hidden.
#pragma once

#include "app/animation/AbstractAnimation.h"

namespace Tavrinomek::Core {

class TimedAnimation : public AbstractAnimation {
public:
    bool IsPlaying() const override { return _isPlaying && _animationJob.IsRunning(); }
    bool IsLoopAnimation() const { return _loop; }

    void Play() override;
    void Stop() override;
    RoutineHandle Begin() override;
    void WithOnCompleteCallback(Callback callback) override { _instigatorCallback = std::move(callback); }
    using AbstractAnimation::Play;

protected:
    virtual bool IsAnimationSettingsValid() const { return true; }  // else it doesn't play at all
    virtual void OnAnimationInit() {}
    virtual void OnPassStart() {}  // before the delay
    virtual Routine PlayPass() = 0;
    virtual void StopPass() {}
    virtual void OnAnimationEnd() {}

    void OnEnable() override;

private:
    Routine Run();
    void StopSilently();
    void NotifyEnd();

    bool _playOnAwake = false;
    bool _loop = false;
    float _startDelay = 0;
    float _endDelay = 0;
    SceneEvent _onAnimationStart;
    SceneEvent _onAnimationEnd;

    bool _isPlaying = false;
    RoutineHandle _animationJob;
    Callback _instigatorCallback;

    BOOST_DESCRIBE_CLASS(TimedAnimation, (AbstractAnimation), (), (),
                         (_playOnAwake, _loop, _startDelay, _endDelay, _onAnimationStart, _onAnimationEnd))
};

}  // namespace Tavrinomek::Core
