// What surrounds a long operation: a handle to cancel it, a time limit, and a wait that ends with its token.
#pragma once

#include <optional>

#include "core/flow/Disposable.h"
#include "platform/base/DateTime.h"
#include "platform/base/Task.h"

namespace Tavrinomek::Core {

// Cancels one operation. Whoever runs it keeps the handle, gives the token to the work, and releases the handle when
// the operation is replaced or no longer wanted; releasing twice does no harm.
class DisposableCancellationTokenSource final : public IDisposable {
public:
    DisposableCancellationTokenSource() : DisposableCancellationTokenSource(Engine::CancellationSource()) {}
    explicit DisposableCancellationTokenSource(Engine::CancellationSource original) : _original(std::move(original)) {}

    Engine::CancellationToken Token() const;  // throws once disposed

    // A new handle that this one cancels too.
    DisposableCancellationTokenSource CreateLinkedTokenSource() const;

    void Cancel();
    void Dispose() override { _original.reset(); }
    void Release();
    bool IsDisposed() const { return !_original; }

private:
    std::optional<Engine::CancellationSource> _original;
};

// Ends with the task, however that ends, or after so much time. The task itself goes on.
Engine::Task<> Timeout(Engine::Task<> task, Engine::TimeSpan limit);

template <class T>
Engine::Task<> Timeout(Engine::Task<T> task, Engine::TimeSpan limit) {
    return Timeout(Engine::WithoutResult(std::move(task)), limit);
}

// Waits for the task and fails with OperationCancelled as soon as the token is cancelled; the task itself goes on. Its
// own failure is passed on only by the form with a result.
Engine::Task<> RunWithToken(Engine::Task<> task, Engine::CancellationToken token);

template <class T>
Engine::Task<T> RunWithToken(Engine::Task<T> task, Engine::CancellationToken token) {
    co_await RunWithToken(Engine::WithoutResult(task), token);
    token.ThrowIfCancelled();
    co_return co_await std::move(task);
}

// The result of a task that has succeeded, the default for any other. Never waits, never throws.
template <class T>
T GetResult(const Engine::Task<T>& task, T defaultValue) {
    return task.IsCompletedSuccessfully() ? task.Result() : defaultValue;
}

}  // namespace Tavrinomek::Core
