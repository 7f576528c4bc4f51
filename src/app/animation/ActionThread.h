// Lets a screen show one thing after another: actions that are posted here run strictly in turn, each as a routine on
// behalf of the owner. Make it with std::make_shared; what runs keeps it alive.
//
//     _steps->Post(IEnumeratorAction::Just(weak_from_this(), _view->ShowMove(move)));
//     _steps->Post(IEnumeratorAction::Callable(weak_from_this(), [this] { AskForNextMove(); }));
#pragma once

#include <deque>
#include <functional>
#include <memory>

#include "platform/scene/Component.h"

namespace Tavrinomek::Core {

// A unit of work that takes its time on the screen. It has ended when the routine of Execute has. That routine keeps it
// alive, so one of its steps may clear the queue.
class IAction : public std::enable_shared_from_this<IAction> {
public:
    virtual ~IAction() = default;
    virtual Routine Execute() = 0;
    virtual void Clear() = 0;  // abandoned while it runs: release or undo what it holds
};

class ActionThread : public std::enable_shared_from_this<ActionThread> {
public:
    explicit ActionThread(Handle<Component> owner) : _owner(std::move(owner)) {}

    // The first action of an idle queue begins inside the call.
    void Post(std::shared_ptr<IAction> action);
    void PostImmediate(std::shared_ptr<IAction> action);  // ahead of all that wait, behind the one that runs

    // Stops the running action and clears it. Those that wait are dropped without a word.
    void Clear();

    bool IsIdle() const { return !_active && _waiting.empty(); }
    Component* GetHandler() const { return _owner.Get(); }

private:
    void RunIfIdle();
    Routine RunActions();

    Handle<Component> _owner;
    std::deque<std::shared_ptr<IAction>> _waiting;
    std::shared_ptr<IAction> _active;
    RoutineHandle _routine;
};

// An action made of a routine or a callback. Neither is called once `owner`, as a rule the presenter that posts the
// action, is gone.
class IEnumeratorAction : public IAction {
public:
    using Owner = std::weak_ptr<const void>;
    using Callback = std::function<void()>;

    IEnumeratorAction(Owner owner, Routine job, Callback onClear);

    static std::shared_ptr<IAction> Just(Owner owner, Routine job, Callback onClear = {});
    static std::shared_ptr<IAction> Callable(Owner owner, Callback callback);  // in the frame after its turn has come
    static std::shared_ptr<IAction> Delay(Owner owner, float seconds);
    static std::shared_ptr<IAction> DelayAction(Owner owner, float seconds, Callback callback);
    static std::shared_ptr<IAction> WaitFor(Owner owner, Wait condition);

    Routine Execute() override;
    void Clear() override;

private:
    Owner _owner;
    Routine _job;
    Callback _onClear;
};

}  // namespace Tavrinomek::Core
