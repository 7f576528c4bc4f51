#include "app/animation/ActionThread.h"

#include "base/Guard.h"

namespace Tavrinomek::Core {

void ActionThread::Post(std::shared_ptr<IAction> action) {
    _waiting.push_back(std::move(action));
    RunIfIdle();
}

void ActionThread::PostImmediate(std::shared_ptr<IAction> action) {
    _waiting.push_front(std::move(action));
    RunIfIdle();
}

void ActionThread::RunIfIdle() {
    auto* owner = GetHandler();
    if (!owner) return Clear();
    if (!_active) owner->StartRoutine(RunActions());
}

Routine ActionThread::RunActions() {
    _routine = RoutineHandle::Current();
    while (!_waiting.empty()) {
        _active = std::move(_waiting.front());
        _waiting.pop_front();
        Routine job;
        Guarded("action", [&] { job = _active->Execute(); });
        co_await std::move(job);
        _active = nullptr;
    }
}

void ActionThread::Clear() {
    _waiting.clear();
    if (!GetHandler() || !_active) return;
    _routine.Stop();
    const auto abandoned = std::exchange(_active, nullptr);
    Guarded("clear an action", [&] { abandoned->Clear(); });
}

namespace {

Routine CallAfter(float seconds, IEnumeratorAction::Owner owner, IEnumeratorAction::Callback callback) {
    co_await Wait::Seconds(seconds);
    const auto held = owner.lock();
    if (held && callback) callback();
}

Routine WaitOnce(Wait condition) { co_await condition; }

}  // namespace

IEnumeratorAction::IEnumeratorAction(Owner owner, Routine job, Callback onClear)
    : _owner(std::move(owner)), _job(std::move(job)), _onClear(std::move(onClear)) {}

std::shared_ptr<IAction> IEnumeratorAction::Just(Owner owner, Routine job, Callback onClear) {
    return std::make_shared<IEnumeratorAction>(std::move(owner), std::move(job), std::move(onClear));
}

std::shared_ptr<IAction> IEnumeratorAction::Callable(Owner owner, Callback callback) {
    return DelayAction(std::move(owner), 0, std::move(callback));
}

std::shared_ptr<IAction> IEnumeratorAction::Delay(Owner owner, float seconds) {
    return DelayAction(std::move(owner), seconds, {});
}

std::shared_ptr<IAction> IEnumeratorAction::DelayAction(Owner owner, float seconds, Callback callback) {
    return Just(owner, CallAfter(seconds, owner, std::move(callback)));
}

std::shared_ptr<IAction> IEnumeratorAction::WaitFor(Owner owner, Wait condition) {
    return Just(std::move(owner), WaitOnce(std::move(condition)));
}

Routine IEnumeratorAction::Execute() {
    if (_owner.expired()) return {};
    return std::move(_job);
}

void IEnumeratorAction::Clear() {
    if (!_owner.expired() && _onClear) _onClear();
}

}  // namespace Tavrinomek::Core
