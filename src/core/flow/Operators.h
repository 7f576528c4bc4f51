// How the operators of ISource work. Included by it; nobody else needs to.
#pragma once

#include <atomic>

#include "core/flow/Source.h"

namespace Tavrinomek::Core {

// The lower end of an operator's subscription: it passes values on until it is disposed, by the subscriber or by the
// operator itself, and then leaves the sources above. Those keep it alive; whoever stands below looks up weakly.
template <class T>
class Relay : public IDisposable {
public:
    explicit Relay(Receiver<T> receiver) : _receiver(std::move(receiver)), _isDisposed(!_receiver) {}

    template <class Upstream>
    void Join(const SubscribeFunction<Upstream>& upstream, Receiver<Upstream> receiver) {
        try {
            _upstream.Add(upstream(std::move(receiver)));
        } catch (...) {
            Dispose();
            throw;
        }
        const bool isUsedUpByReplay = _isDisposed;
        if (isUsedUpByReplay) _upstream.Clear();
    }

    void Pass(const T& value) {
        if (!_isDisposed) _receiver(value);
    }

    void Dispose() override {
        _isDisposed = true;
        _upstream.Clear();
    }
    bool IsGone() const { return _isDisposed || _receiver.IsGone(); }

    // What the subscriber gets.
    static Subscription SubscriptionOf(const std::shared_ptr<Relay>& relay) {
        class WeakSubscription final : public IDisposable {
        public:
            explicit WeakSubscription(std::weak_ptr<Relay> relay) : _relay(std::move(relay)) {}
            void Dispose() override {
                if (const auto relay = _relay.lock()) relay->Dispose();
            }

        private:
            std::weak_ptr<Relay> _relay;
        };
        return std::make_shared<WeakSubscription>(relay);
    }

private:
    const Receiver<T> _receiver;
    std::atomic<bool> _isDisposed;
    CompositeDisposable _upstream;
};

// What an operator subscribes with: `Step(value, relay)`, as long as somebody stands below. After that the step must
// not run: it may refer to the owner of the receiver.
template <class T, class Step>
struct RelayStep {
    std::shared_ptr<Relay<T>> Next;
    Step Run;

    template <class Upstream>
    void operator()(const Upstream& value) {
        if (!Next->IsGone()) Run(value, *Next);
    }
    bool IsGone() const { return Next->IsGone(); }
};

// What an operator returns: a recipe that subscribes to the sources above anew for every subscriber.
template <class T>
class Flow final : public ISource<T> {
public:
    explicit Flow(SubscribeFunction<T> connector) : _connector(std::move(connector)) {}

    // Each value from above goes through `step(value, relay)`; every subscriber has its own copy of the step.
    template <class Upstream, class Step>
    static Flow Through(const ISource<Upstream>& source, Step step) {
        return Flow([upstream = source.Connector(), step](Receiver<T> receiver) -> Subscription {
            const auto relay = std::make_shared<Relay<T>>(std::move(receiver));
            relay->Join(upstream, Receiver<Upstream>(Bind(RelayStep<T, Step>{relay, step})));
            return Relay<T>::SubscriptionOf(relay);
        });
    }

    Subscription Subscribe(Receiver<T> receiver) const override { return _connector(std::move(receiver)); }
    SubscribeFunction<T> Connector() const override { return _connector; }

private:
    SubscribeFunction<T> _connector;
};

template <class T>
template <class Mapper>
Flow<Detail::ResultOf<Mapper, T>> ISource<T>::Map(Mapper mapper) const {
    using Result = Detail::ResultOf<Mapper, T>;
    return Flow<Result>::Through(
        *this, [mapper](const T& value, Relay<Result>& next) mutable { next.Pass(Detail::CallWith(mapper, value)); });
}

template <class T>
template <class Condition>
Flow<T> ISource<T>::Filter(Condition condition) const {
    return Flow<T>::Through(*this, [condition](const T& value, Relay<T>& next) mutable {
        if (Detail::CallWith(condition, value)) next.Pass(value);
    });
}

template <class T>
Flow<T> ISource<T>::Take(int64_t count) const {
    return Flow<T>::Through(*this, [left = count](const T& value, Relay<T>& next) mutable {
        if (left > 0) {
            --left;  // before the receiver runs: it may cause the next value
            next.Pass(value);
        }
        if (left <= 0) next.Dispose();
    });
}

template <class T>
template <class Action>
Flow<T> ISource<T>::DoOnNext(Action action) const {
    return Flow<T>::Through(*this, [action](const T& value, Relay<T>& next) mutable {
        Detail::CallWith(action, value);
        next.Pass(value);
    });
}

}  // namespace Tavrinomek::Core
