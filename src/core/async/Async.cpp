#include "core/async/Async.h"

namespace Tavrinomek::Core {

Engine::CancellationToken DisposableCancellationTokenSource::Token() const {
    if (!_original) throw std::logic_error("the cancellation source is disposed: original");
    return _original->Token();
}

DisposableCancellationTokenSource DisposableCancellationTokenSource::CreateLinkedTokenSource() const {
    return DisposableCancellationTokenSource(Engine::CancellationSource::LinkedTo({Token()}));
}

void DisposableCancellationTokenSource::Cancel() {
    if (_original) _original->Cancel();
}

void DisposableCancellationTokenSource::Release() {
    Cancel();
    Dispose();
}

Engine::Task<> Timeout(Engine::Task<> task, Engine::TimeSpan limit) {
    Engine::CancellationSource delay;
    co_await Engine::WhenAny({std::move(task), Engine::Delay(limit.TotalSeconds(), delay.Token())});
    delay.Cancel();
}

Engine::Task<> RunWithToken(Engine::Task<> task, Engine::CancellationToken token) {
    token.ThrowIfCancelled();
    while (!task.IsCompleted()) {
        token.ThrowIfCancelled();
        co_await Engine::NextFrame();
    }
}

}  // namespace Tavrinomek::Core
