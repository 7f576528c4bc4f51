#include "core/flow/Disposable.h"

#include "core/flow/Receiver.h"
#include "platform/base/Guard.h"

namespace Tavrinomek::Core {

CompositeDisposable::CompositeDisposable(std::vector<Subscription> disposables) {
    for (auto& disposable : disposables) AddOne(std::move(disposable));
}

CompositeDisposable::~CompositeDisposable() {
    Engine::Guarded("CompositeDisposable", [this] { Dispose(); });
}

void CompositeDisposable::AddOne(Subscription disposable) {
    if (disposable && !_isDisposed) _disposables.push_back(std::move(disposable));
}

void CompositeDisposable::Clear() {
    Detail::ReceiverCall::KeepOwner();
    // A member may add to the bag while it is disposed, so the bag is empty before the first one goes.
    const auto disposables = std::exchange(_disposables, {});
    FirstFailure failures;
    for (const auto& disposable : disposables) failures.Guard([&] { disposable->Dispose(); });
    failures.Rethrow();
}

void CompositeDisposable::Dispose() {
    _isDisposed = true;
    Clear();
}

void FirstFailure::Keep(std::exception_ptr failure) {
    if (_failure)
        Engine::WriteLog(Engine::LogLevel::Error, Engine::Describe(failure));
    else
        _failure = std::move(failure);
}

}  // namespace Tavrinomek::Core
