// Asynchronous work on the main thread. A function that returns a Task runs at once up to its first real wait; the rest
// follows from the frame loop. A member function's task keeps its object alive until it ends. Write such functions as
// members or free functions, never as lambdas with captures, and start none from a constructor.
#pragma once

#include <coroutine>
#include <exception>
#include <optional>
#include <source_location>
#include <vector>

#include "base/Cancellation.h"
#include "base/Coroutine.h"

namespace Engine {

template <class T = void>
class Task;

namespace Detail {

// What a task and those who wait for it share.
class TaskStateBase {
public:
    enum class Status : uint8_t { Running, Succeeded, Failed };

    virtual ~TaskStateBase() = default;

    void Hold() { ++_references; }
    void Release() {
        if (--_references == 0) delete this;
    }

    Status GetStatus() const { return _status; }
    bool IsCompleted() const { return _status != Status::Running; }
    const std::exception_ptr& Failure() const { return _failure; }
    void RethrowFailure() const {
        if (_failure) std::rethrow_exception(_failure);
    }

    void AddWaiter(std::coroutine_handle<> waiter);
    void RemoveWaiter(std::coroutine_handle<> waiter);
    void Succeed() { Settle(Status::Succeeded); }
    void Fail(std::exception_ptr failure);
    void LogFailure(std::source_location forgotten);  // now or when it comes

    // Nobody can complete the task any more: those who wait for it are freed.
    void Abandon();

protected:
    bool IsOnlyReference() const { return _references == 1; }

private:
    void Settle(Status status);

    std::coroutine_handle<> _firstWaiter;
    std::vector<std::coroutine_handle<>> _moreWaiters;
    std::exception_ptr _failure;
    uint32_t _references = 0;
    Status _status = Status::Running;
    std::optional<std::source_location> _forgotten;  // where somebody let the task go by itself
};

struct Nothing {};

template <class T>
class TaskState final : public TaskStateBase {
public:
    using Value = std::conditional_t<std::is_void_v<T>, Nothing, T>;

    template <class... Args>
    void Succeed(Args&&... value) {
        _value.emplace(std::forward<Args>(value)...);
        TaskStateBase::Succeed();
    }

    const Value& Get() const {
        RethrowFailure();
        if (!_value) throw std::logic_error("the task has no result yet");
        return *_value;
    }

    // The result for one who waited: moved out where nobody else can ask for it.
    T Take() {
        RethrowFailure();
        if constexpr (!std::is_void_v<T>) {
            if constexpr (std::is_copy_constructible_v<T>)
                if (!IsOnlyReference()) return *_value;
            return std::move(*_value);
        }
    }

private:
    std::optional<Value> _value;
};

template <class State>
class StatePointer {
public:
    StatePointer() = default;
    explicit StatePointer(State* state) : _state(state) { _state->Hold(); }
    StatePointer(const StatePointer& other) : _state(other._state) {
        if (_state) _state->Hold();
    }
    StatePointer(StatePointer&& other) noexcept : _state(std::exchange(other._state, nullptr)) {}
    StatePointer& operator=(StatePointer other) noexcept {
        std::swap(_state, other._state);
        return *this;
    }
    ~StatePointer() {
        if (_state) _state->Release();
    }
    State* operator->() const { return _state; }
    explicit operator bool() const { return _state; }

private:
    State* _state = nullptr;
};

template <class T>
class TaskPromiseBase : public FreeCoroutine, public KeepsObject {
public:
    using KeepsObject::KeepsObject;
    TaskPromiseBase() = default;
    ~TaskPromiseBase() {
        if (!State->IsCompleted()) State->Abandon();
    }

    std::suspend_never initial_suspend() noexcept { return {}; }
    std::suspend_never final_suspend() noexcept { return {}; }
    void unhandled_exception() { State->Fail(std::current_exception()); }

protected:
    StatePointer<TaskState<T>> State{new TaskState<T>};
};

template <class T>
class TaskPromise : public TaskPromiseBase<T> {
public:
    using TaskPromiseBase<T>::TaskPromiseBase;
    TaskPromise() = default;

    Task<T> get_return_object();
    template <class Value>
    void return_value(Value&& value) {
        this->State->Succeed(std::forward<Value>(value));
    }
};

template <>
class TaskPromise<void> : public TaskPromiseBase<void> {
public:
    using TaskPromiseBase<void>::TaskPromiseBase;
    TaskPromise() = default;

    Task<void> get_return_object();
    void return_void() { State->Succeed(); }
};

}  // namespace Detail

// The handle of work under way, or of its result. Copies share the work; any number may await it, also after its end.
template <class T>
class [[nodiscard]] Task {
public:
    using promise_type = Detail::TaskPromise<T>;

    Task() = default;  // no task: none of the functions but IsValid may be called
    explicit Task(Detail::StatePointer<Detail::TaskState<T>> state) : _state(std::move(state)) {}

    bool IsValid() const { return bool(_state); }
    bool IsCompleted() const { return _state->IsCompleted(); }
    bool IsCompletedSuccessfully() const { return _state->GetStatus() == Detail::TaskStateBase::Status::Succeeded; }
    bool IsFaulted() const { return _state->GetStatus() == Detail::TaskStateBase::Status::Failed; }
    bool IsCancelled() const;  // failed with OperationCancelled
    std::exception_ptr Failure() const { return _state->Failure(); }

    // The result of a completed task; throws what the task has thrown.
    const typename Detail::TaskState<T>::Value& Result() const { return _state->Get(); }

    // Lets the work go on by itself; what it throws is logged, with the place where it was forgotten.
    void Forget(std::source_location where = std::source_location::current()) const { _state->LogFailure(where); }

    auto operator co_await() const& { return Awaiter{_state}; }
    auto operator co_await() && { return Awaiter{std::move(_state)}; }

    // Waits for the end without throwing: co_await task.Settled().
    auto Settled() const { return SettledAwaiter{{_state}}; }

private:
    struct Awaiter {
        Detail::StatePointer<Detail::TaskState<T>> State;
        std::coroutine_handle<> Waiter = nullptr;

        ~Awaiter() {
            const bool isFreedWhileWaiting = Waiter && !State->IsCompleted();
            if (isFreedWhileWaiting) State->RemoveWaiter(Waiter);
        }
        bool await_ready() const { return State->IsCompleted(); }
        void await_suspend(std::coroutine_handle<> waiter) {
            Waiter = waiter;
            State->AddWaiter(waiter);
        }
        T await_resume() { return State->Take(); }
    };
    struct SettledAwaiter : Awaiter {
        void await_resume() {}
    };

    Detail::StatePointer<Detail::TaskState<T>> _state;
};

// A task that is completed by hand. The first completion counts, later ones are ignored. When the last copy of the
// source is gone without a completion, whoever waits for the task is freed.
template <class T = void>
class TaskCompletionSource {
public:
    TaskCompletionSource() : _producer(std::make_shared<Producer>()) {}

    Task<T> GetTask() const { return Task<T>(_producer->State); }
    bool IsCompleted() const { return _producer->State->IsCompleted(); }

    template <class... Args>
    bool TrySetResult(Args&&... value) const {
        if (IsCompleted()) return false;
        _producer->State->Succeed(std::forward<Args>(value)...);
        return true;
    }
    bool TrySetException(std::exception_ptr failure) const {
        if (IsCompleted()) return false;
        _producer->State->Fail(std::move(failure));
        return true;
    }
    bool TrySetCancelled() const { return TrySetException(std::make_exception_ptr(OperationCancelled())); }

private:
    struct Producer {
        Detail::StatePointer<Detail::TaskState<T>> State{new Detail::TaskState<T>};
        ~Producer() {
            if (!State->IsCompleted()) State->Abandon();
        }
    };
    std::shared_ptr<Producer> _producer;
};

Task<> CompletedTask();

template <class T>
Task<std::decay_t<T>> TaskFromResult(T&& value) {
    TaskCompletionSource<std::decay_t<T>> source;
    source.TrySetResult(std::forward<T>(value));
    return source.GetTask();
}

// Ends after so many seconds on the wall; fails with OperationCancelled in the frame after the token was cancelled.
Task<> Delay(double seconds, CancellationToken token = {});

// Goes on in the next frame.
Task<> NextFrame();

// Waits for every task, then throws the first failure, if there was one.
Task<> WhenAll(std::vector<Task<>> tasks);

template <class T>
Task<std::vector<T>> WhenAll(std::vector<Task<T>> tasks) {
    for (const auto& task : tasks) co_await task.Settled();
    std::vector<T> results;
    for (const auto& task : tasks) results.push_back(task.Result());
    co_return results;
}

// Ends with the first of the tasks to end, however it ends, and gives its position. Cancels nothing, never throws.
Task<size_t> WhenAny(std::vector<Task<>> tasks);

// The task without its result.
template <class T>
Task<> WithoutResult(Task<T> task) {
    co_await std::move(task);
}

namespace Detail {

template <class T>
Task<T> TaskPromise<T>::get_return_object() {
    this->SetHandle(std::coroutine_handle<TaskPromise>::from_promise(*this));
    return Task<T>(this->State);
}

inline Task<void> TaskPromise<void>::get_return_object() {
    SetHandle(std::coroutine_handle<TaskPromise>::from_promise(*this));
    return Task<void>(State);
}

bool IsCancellation(const std::exception_ptr& failure);

}  // namespace Detail

template <class T>
bool Task<T>::IsCancelled() const {
    return Detail::IsCancellation(_state->Failure());
}

}  // namespace Engine
