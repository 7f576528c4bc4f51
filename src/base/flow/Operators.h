// How the operators of ISource work. Included by it; nobody else needs to.
#pragma once

#include "base/flow/Source.h"

namespace Engine {

// What an operator returns: a recipe that subscribes to the sources above anew for every subscriber.
template <class T>
class Flow final : public ISource<T> {
public:
    explicit Flow(SubscribeFunction<T> connector) : _connector(std::move(connector)) {}

    // Each value from above goes through `step(value, relay)`; every subscriber has its own copy of the step.
    template <class Upstream, class Step>
    static Flow Through(const ISource<Upstream>& source, Step step) {
        return Flow(Relay::Through(source.Connector(), [step](const void* value, Relay& next) mutable {
            step(*static_cast<const Upstream*>(value), RelayOf<T>(next));
        }));
    }

    Subscription Subscribe(Receiver<T> receiver) const override { return _connector(receiver); }
    SubscribeFunction<T> Connector() const override { return _connector; }

private:
    SubscribeFunction<T> _connector;
};

template <class T>
template <class Mapper>
Flow<Detail::ResultOf<Mapper, T>> ISource<T>::Map(Mapper mapper) const {
    using Result = Detail::ResultOf<Mapper, T>;
    return Flow<Result>::Through(
        *this, [mapper](const T& value, RelayOf<Result> next) mutable { next.Pass(Detail::CallWith(mapper, value)); });
}

template <class T>
template <class Condition>
Flow<T> ISource<T>::Filter(Condition condition) const {
    return Flow<T>::Through(*this, [condition](const T& value, RelayOf<T> next) mutable {
        if (Detail::CallWith(condition, value)) next.Pass(value);
    });
}

template <class T>
Flow<T> ISource<T>::Take(int64_t count) const {
    return Flow<T>(Relay::Through(Connector(), Relay::Taking(count)));
}

template <class T>
template <class Action>
Flow<T> ISource<T>::DoOnNext(Action action) const {
    return Flow<T>::Through(*this, [action](const T& value, RelayOf<T> next) mutable {
        Detail::CallWith(action, value);
        next.Pass(value);
    });
}

template <class T>
template <class Owner, class Read>
Flow<T> ISource<T>::StartWith(const Owner* owner, Read read) const {
    return Flow<T>([lifetime = std::weak_ptr<const void>(owner->weak_from_this()), owner, read,
                    connector = Connector()](Receiver<T> receiver) {
        if (const auto held = lifetime.lock()) receiver(std::invoke(read, owner));
        return connector(std::move(receiver));
    });
}

}  // namespace Engine
