// What plays on the screen when somebody asks for it: a component that a scene file sets up and the code starts, stops
// and waits for.
//
//     _enterAnimation->Play([this] { ShowNumbers(); });
//     co_await _exitAnimation->Begin();
#pragma once

#include <functional>

#include "platform/scene/Fields.h"

namespace Tavrinomek::Core {

class AbstractAnimation : public Component {
public:
    using Callback = std::function<void()>;

    virtual bool IsPlaying() const = 0;
    virtual void Play() = 0;                                     // from the beginning
    virtual void Stop() = 0;                                     // tells that it has ended, if it was playing
    virtual RoutineHandle Begin() = 0;                           // plays, and gives what a routine can wait for
    virtual void WithOnCompleteCallback(Callback callback) = 0;  // called once, at the next end
    virtual void Play(Callback callback);

    void Restart();
    void PlayIfNotStarted();
    void PlayIfNotStarted(Callback callback);
    void StopIfPlaying();
    void SetPlaying(bool isPlaying);

protected:
    void OnDestroy() override { StopIfPlaying(); }

private:
    BOOST_DESCRIBE_CLASS(AbstractAnimation, (Component),
                         ((void())Play, Stop, Restart, (void())PlayIfNotStarted, StopIfPlaying), (), ())
};

}  // namespace Tavrinomek::Core
