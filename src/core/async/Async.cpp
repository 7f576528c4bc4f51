#include "core/async/Async.h"

namespace Tavrinomek::Core {

CancellationToken DisposableCancellationTokenSource::Token() const {
    if (!_original) throw std::logic_error("the cancellation source is disposed: original");
    return _original->Token();
}

DisposableCancellationTokenSource DisposableCancellationTokenSource::CreateLinkedTokenSource() const {
    return DisposableCancellationTokenSource(CancellationSource::LinkedTo({Token()}));
}

void DisposableCancellationTokenSource::Cancel() {
    if (_original) _original->Cancel();
}

void DisposableCancellationTokenSource::Release() {
    Cancel();
    Dispose();
}

Task<> Timeout(Task<> task, TimeSpan limit) {
    CancellationSource delay;
    co_await WhenAny({std::move(task), Delay(limit.TotalSeconds(), delay.Token())});
    delay.Cancel();
}

Task<> RunWithToken(Task<> task, CancellationToken token) {
    token.ThrowIfCancelled();
    while (!task.IsCompleted()) {
        token.ThrowIfCancelled();
        co_await NextFrame();
    }
}

}  // namespace Tavrinomek::Core
