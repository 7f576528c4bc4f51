// What surrounds a long operation: a handle to cancel it, a time limit, and a wait that ends with its token.
#pragma once

#include <optional>

#include "base/DateTime.h"
#include "base/Task.h"
#include "base/flow/Disposable.h"

namespace Tavrinomek::Core {

// Cancels one operation. Whoever runs it keeps the handle, gives the token to the work, and releases the handle when
// the operation is replaced or no longer wanted; releasing twice does no harm.
class DisposableCancellationTokenSource final : public IDisposable {
public:
    DisposableCancellationTokenSource() : DisposableCancellationTokenSource(CancellationSource()) {}
    explicit DisposableCancellationTokenSource(CancellationSource original) : _original(std::move(original)) {}

    CancellationToken Token() const;  // throws once disposed

    // A new handle that this one cancels too.
    DisposableCancellationTokenSource CreateLinkedTokenSource() const;

    void Cancel();
    void Dispose() override { _original.reset(); }
    void Release();
    bool IsDisposed() const { return !_original; }

private:
    std::optional<CancellationSource> _original;
};

// Ends with the task, however that ends, or after so much time. The task itself goes on.
Task<> Timeout(Task<> task, TimeSpan limit);

template <class T>
Task<> Timeout(Task<T> task, TimeSpan limit) {
    return Timeout(WithoutResult(std::move(task)), limit);
}

// Waits for the task and fails with OperationCancelled as soon as the token is cancelled; the task itself goes on. Its
// own failure is passed on only by the form with a result.
Task<> RunWithToken(Task<> task, CancellationToken token);

template <class T>
Task<T> RunWithToken(Task<T> task, CancellationToken token) {
    co_await RunWithToken(WithoutResult(task), token);
    token.ThrowIfCancelled();
    co_return co_await std::move(task);
}

// The result of a task that has succeeded, the default for any other. Never waits, never throws.
template <class T>
T GetResult(const Task<T>& task, T defaultValue) {
    return task.IsCompletedSuccessfully() ? task.Result() : defaultValue;
}

}  // namespace Tavrinomek::Core
