// A stream of values, or of signals without a value, to which anybody may subscribe. Operators make new sources out of
// it, and each chain ends with a subscription:
//
//     model.Room().Filter(&Room::IsOpen).Once().Subscribe(Bind(this, &LobbyPresenter::OnRoomOpened));
//
// Receivers run inside the call that emits. Values are never merged and equal ones not left out.
#pragma once

#include <cstdint>

#include "base/flow/Disposable.h"
#include "base/flow/Receiver.h"
#include "base/flow/Relay.h"

namespace Engine {

// What a source without values sends.
struct Signal {
    bool operator==(const Signal&) const = default;
};

// How an operator subscribes to the source below it, also when only the chain is left of that source.
template <class T>
class SubscribeFunction {
public:
    template <class Function>
    SubscribeFunction(Function subscribe)
        : _subscribe([subscribe = std::move(subscribe)](const AnyReceiver& receiver) -> Subscription {
              return subscribe(Receiver<T>(receiver));
          }) {}
    SubscribeFunction(UntypedSubscribe subscribe) : _subscribe(std::move(subscribe)) {}

    Subscription operator()(const Receiver<T>& receiver) const { return _subscribe(receiver); }
    operator const UntypedSubscribe&() const { return _subscribe; }

private:
    UntypedSubscribe _subscribe;
};

template <class T>
class Flow;

namespace Detail {
template <class Function, class T>
using ResultOf = std::decay_t<decltype(CallWith(std::declval<Function&>(), std::declval<const T&>()))>;
}

template <class T = Signal>
class ISource {
public:
    virtual ~ISource() = default;

    virtual Subscription Subscribe(Receiver<T> receiver) const = 0;

    // Values turned into others.
    template <class Mapper>
    Flow<Detail::ResultOf<Mapper, T>> Map(Mapper mapper) const;

    // The values for which the function says true.
    template <class Condition>
    Flow<T> Filter(Condition condition) const;

    // The first so many values; then the chain unsubscribes by itself.
    Flow<T> Take(int64_t count) const;
    Flow<T> Once() const { return Take(1); }

    // Calls the action with every value before the receiver gets it.
    template <class Action>
    Flow<T> DoOnNext(Action action) const;

    // What the owner says at the moment of subscribing, then the values of this source:
    //
    //     return _onRoom.StartWith(this, &PhotonApi::GetCurrentRoom);
    //
    // It holds the owner weakly. Who subscribes after its end gets only what still comes.
    template <class Owner, class Read>
    Flow<T> StartWith(const Owner* owner, Read read) const;

    // For operators. A source of another kind than those of this library must outlive the chains that stand on it.
    virtual SubscribeFunction<T> Connector() const {
        return [this](Receiver<T> receiver) { return Subscribe(std::move(receiver)); };
    }
};

}  // namespace Engine

#include "base/flow/Operators.h"
