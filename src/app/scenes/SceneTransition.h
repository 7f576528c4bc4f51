// How a scene comes and goes with an animation.
#pragma once

#include <memory>
#include <string>

#include "base/Routine.h"
#include "base/Task.h"
#include "base/flow/DataSource.h"

namespace Tavrinomek::Core {

// The end of an animation that others wait for: with co_await, in tasks and in routines alike. Copies mean the same
// animation. Once nobody is left who could complete it, it counts as completed, so that no scene waits for ever.
class TransitionOperation {
public:
    static TransitionOperation Completed();

    bool IsCompleted() const { return _ended.IsCompleted(); }
    void Complete() const { _completion->Complete(); }

    // Tells whoever subscribes, at once when the operation is completed already.
    const ISource<>& OnCompleted() const { return _completion->Listeners; }

    // Who only waits lets go of the means to complete it.
    auto operator co_await() && {
        _completion.reset();
        return std::move(_ended).operator co_await();
    }
    operator Wait() &&;

private:
    struct Completion {
        TaskCompletionSource<> Ended;
        DataSource<> Listeners;

        void Complete();
        ~Completion() { Complete(); }
    };
    std::shared_ptr<Completion> _completion = std::make_shared<Completion>();
    Task<> _ended = _completion->Ended.GetTask();
};

// Implemented by scene classes that animate their entry and their exit. The arguments name the scene on the other side,
// if there is one. Who makes room for another scene is seen until that is there, and may fade away while it comes in.
class ISceneTransition {
public:
    virtual ~ISceneTransition() = default;
    virtual TransitionOperation SceneIn(const std::string& fromScene) = 0;
    virtual TransitionOperation SceneOut(const std::string& toScene) = 0;
    virtual TransitionOperation SceneCovered(const std::string& /*byScene*/) {
        return TransitionOperation::Completed();
    }
};

}  // namespace Tavrinomek::Core
