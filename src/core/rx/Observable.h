// Recipes that run anew for every subscriber and tell it values, then one error or the end. Everything happens inside
// the call of Subscribe, or later in the calls of whoever kept the emitter.
//
//     const auto subscription = Observable<int>::Just(5).Map([](int value) { return 2 * value; }).Subscribe(print);
//
// For what changes while the game runs, use the sources of base/flow instead.
#pragma once

#include <exception>
#include <functional>
#include <memory>
#include <vector>

#include "base/flow/Disposable.h"
#include "core/Log.h"

namespace Tavrinomek::Core {

struct NullObserverException : std::exception {
    const char* what() const noexcept override { return "OmbrelFlow: observer is null!"; }
};
struct NullResultException : std::exception {
    const char* what() const noexcept override { return "OmbrelFlow: function returns rull result!"; }
};
struct NullValueException : std::exception {
    const char* what() const noexcept override { return "OmbrelFlow: null value exception!"; }
};

// What the recipe of an observable talks to.
template <class T>
class IEmitter {
public:
    virtual ~IEmitter() = default;
    virtual void OnNext(const T& value) = 0;
    virtual void OnError(std::exception_ptr error) = 0;
    virtual void OnComplete() = 0;
};

// A subscriber: first it gets its subscription, to be kept weakly since the side above holds the one below.
template <class T>
class IFlowObserver : public IEmitter<T> {
public:
    virtual void OnSubscribe(const Subscription& subscription) = 0;
};

namespace Rx {

// What all observers between a recipe and its subscriber share: they end once and can leave the side above.
template <class T>
class Observer : public IFlowObserver<T>, public IDisposable, public std::enable_shared_from_this<Observer<T>> {
public:
    void OnSubscribe(const Subscription& subscription) override {
        _upstream = subscription;
        if (_isDisposed) subscription->Dispose();
    }
    void Dispose() override {
        if (std::exchange(_isDisposed, true)) return;
        if (const auto upstream = _upstream.lock()) upstream->Dispose();
    }

protected:
    Subscription Self() { return this->shared_from_this(); }

private:
    std::weak_ptr<IDisposable> _upstream;
    bool _isDisposed = false;
};

// Talks to the first observer until that has had an error or the end, or has left.
template <class T>
class CreateEmitter final : public IEmitter<T>, public IDisposable {
public:
    explicit CreateEmitter(std::shared_ptr<IFlowObserver<T>> downstream) : _downstream(std::move(downstream)) {}

    void OnNext(const T& value) override {
        if (const auto downstream = _downstream) downstream->OnNext(value);
    }
    void OnError(std::exception_ptr error) override {
        if (const auto downstream = std::exchange(_downstream, nullptr))
            downstream->OnError(error);
        else
            Log::PublicWarning(error);
    }
    void OnComplete() override {
        if (const auto downstream = std::exchange(_downstream, nullptr)) downstream->OnComplete();
    }
    void Dispose() override { _downstream = nullptr; }

private:
    std::shared_ptr<IFlowObserver<T>> _downstream;
};

template <class T, class Mapper>
class MapObserver final : public Observer<T> {
public:
    using Result = std::decay_t<std::invoke_result_t<Mapper&, const T&>>;

    MapObserver(std::shared_ptr<IFlowObserver<Result>> downstream, Mapper mapper)
        : _downstream(std::move(downstream)), _mapper(std::move(mapper)) {}

    void OnSubscribe(const Subscription& subscription) override {
        Observer<T>::OnSubscribe(subscription);
        _downstream->OnSubscribe(this->Self());
    }
    void OnNext(const T& value) override {
        if (_isDone) return;
        std::optional<Result> result;
        try {
            result = _mapper(value);
        } catch (...) {
            this->Dispose();
            OnError(std::current_exception());
            return;
        }
        _downstream->OnNext(*result);
    }
    void OnError(std::exception_ptr error) override {
        if (std::exchange(_isDone, true))
            Log::PublicWarning(error);
        else
            _downstream->OnError(error);
    }
    void OnComplete() override {
        if (!std::exchange(_isDone, true)) _downstream->OnComplete();
    }

private:
    std::shared_ptr<IFlowObserver<Result>> _downstream;
    Mapper _mapper;
    bool _isDone = false;
};

template <class T>
struct Consumers {
    std::function<void(const T&)> OnNext = {};
    std::function<void(std::exception_ptr)> OnError = {};
    std::function<void()> OnComplete = {};
    std::function<void()> OnTerminate = {};  // after an error or the end has been passed on
};

// Side actions on the way down. What they or the observers below throw is logged and goes no further.
template <class T>
class DoOnEachObserver final : public Observer<T> {
public:
    DoOnEachObserver(std::shared_ptr<IFlowObserver<T>> downstream, Consumers<T> consumers)
        : _downstream(std::move(downstream)), _consumers(std::move(consumers)) {}

    void OnSubscribe(const Subscription& subscription) override {
        Observer<T>::OnSubscribe(subscription);
        _downstream->OnSubscribe(this->Self());
    }
    void OnNext(const T& value) override {
        if (_isDone) return;
        Guard([&] {
            if (_consumers.OnNext) _consumers.OnNext(value);
            _downstream->OnNext(value);
        });
    }
    void OnError(std::exception_ptr error) override {
        if (std::exchange(_isDone, true)) return Log::PublicWarning(error);
        Guard([&] {
            if (_consumers.OnError) _consumers.OnError(error);
            _downstream->OnError(error);
            if (_consumers.OnTerminate) _consumers.OnTerminate();
        });
    }
    void OnComplete() override {
        if (std::exchange(_isDone, true)) return;
        Guard([&] {
            if (_consumers.OnComplete) _consumers.OnComplete();
            _downstream->OnComplete();
            if (_consumers.OnTerminate) _consumers.OnTerminate();
        });
    }

private:
    template <class Step>
    static void Guard(Step&& step) {
        try {
            step();
        } catch (...) {
            Log::PublicWarning(std::current_exception());
        }
    }

    std::shared_ptr<IFlowObserver<T>> _downstream;
    Consumers<T> _consumers;
    bool _isDone = false;
};

// The end of a chain; without an action for them, errors are dropped.
template <class T>
class LambdaObserver final : public Observer<T> {
public:
    explicit LambdaObserver(Consumers<T> actions) : _actions(std::move(actions)) {}

    void OnNext(const T& value) override {
        if (_actions.OnNext) _actions.OnNext(value);
    }
    void OnError(std::exception_ptr error) override {
        if (_actions.OnError) _actions.OnError(error);
    }
    void OnComplete() override {
        if (_actions.OnComplete) _actions.OnComplete();
    }

private:
    Consumers<T> _actions;
};

}  // namespace Rx

template <class T>
class Observable {
public:
    using ObserverPointer = std::shared_ptr<IFlowObserver<T>>;

    // The recipe gets an emitter of its own for every subscriber, and may keep it. What it throws becomes the error.
    static Observable Create(std::function<void(std::shared_ptr<IEmitter<T>>)> recipe) {
        return Observable([recipe](const ObserverPointer& observer) {
            const auto emitter = std::make_shared<Rx::CreateEmitter<T>>(observer);
            observer->OnSubscribe(emitter);
            try {
                recipe(emitter);
            } catch (...) {
                emitter->OnError(std::current_exception());
            }
        });
    }
    static Observable Just(T value) { return FromArray({std::move(value)}); }
    static Observable FromArray(std::vector<T> values) {
        return Create([values](const std::shared_ptr<IEmitter<T>>& emitter) {
            for (const T& value : values) emitter->OnNext(value);
            emitter->OnComplete();
        });
    }

    // Calls the function for every subscriber. A null pointer as its result is an error.
    static Observable FromCallable(std::function<T()> callable) {
        return Create([callable](const std::shared_ptr<IEmitter<T>>& emitter) {
            const T result = callable();
            if constexpr (std::is_constructible_v<bool, T> && requires { result == nullptr; })
                if (result == nullptr) throw NullResultException();
            emitter->OnNext(result);
            emitter->OnComplete();
        });
    }

    template <class Mapper>
    auto Map(Mapper mapper) const {
        using MapObserver = Rx::MapObserver<T, Mapper>;
        return Observable<typename MapObserver::Result>([source = *this, mapper](const auto& observer) {
            source.Subscribe(std::make_shared<MapObserver>(observer, mapper));
        });
    }
    Observable DoOnNext(std::function<void(const T&)> onNext) const { return DoOnEach({.OnNext = std::move(onNext)}); }
    Observable DoOnError(std::function<void(std::exception_ptr)> onError) const {
        return DoOnEach({.OnError = std::move(onError)});
    }
    Observable DoOnComplete(std::function<void()> onComplete) const {
        return DoOnEach({.OnComplete = std::move(onComplete)});
    }
    Observable DoOnTerminate(std::function<void()> onTerminate) const {
        return DoOnEach({.OnTerminate = std::move(onTerminate)});
    }

    void Subscribe(ObserverPointer observer) const {
        if (!observer) throw NullObserverException();
        _subscribeActual(observer);
    }
    Subscription Subscribe(std::function<void(const T&)> onNext, std::function<void(std::exception_ptr)> onError = {},
                           std::function<void()> onComplete = {}) const {
        const auto observer = std::make_shared<Rx::LambdaObserver<T>>(
            Rx::Consumers<T>{std::move(onNext), std::move(onError), std::move(onComplete)});
        Subscribe(ObserverPointer(observer));
        return observer;
    }

private:
    template <class>
    friend class Observable;

    explicit Observable(std::function<void(const ObserverPointer&)> subscribeActual)
        : _subscribeActual(std::move(subscribeActual)) {}

    Observable DoOnEach(Rx::Consumers<T> consumers) const {
        return Observable([source = *this, consumers](const ObserverPointer& observer) {
            source.Subscribe(ObserverPointer(std::make_shared<Rx::DoOnEachObserver<T>>(observer, consumers)));
        });
    }

    std::function<void(const ObserverPointer&)> _subscribeActual;
};

}  // namespace Tavrinomek::Core
