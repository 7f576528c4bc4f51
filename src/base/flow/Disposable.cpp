#include "base/flow/Disposable.h"

#include "base/Guard.h"
#include "base/flow/Receiver.h"

namespace Engine {

CompositeDisposable::CompositeDisposable(std::vector<Subscription> disposables) {
    for (auto& disposable : disposables) AddOne(std::move(disposable));
}

CompositeDisposable::~CompositeDisposable() { Dispose(); }

void CompositeDisposable::AddOne(Subscription disposable) {
    if (disposable && !_isDisposed) _disposables.push_back(std::move(disposable));
}

void CompositeDisposable::Clear() {
    Detail::ReceiverCall::KeepOwner();
    // A member may add to the bag while it is disposed, so the bag is empty before the first one goes.
    const auto disposables = std::exchange(_disposables, {});
    for (const auto& disposable : disposables) Guarded("end of a subscription", [&] { disposable->Dispose(); });
}

void CompositeDisposable::Dispose() {
    _isDisposed = true;
    Clear();
}

}  // namespace Engine
