// What stands between a source and a subscriber in a chain of operators. Like the emitter it is compiled once for all
// types of values; Operators.h gives it its types.
#pragma once

#include <atomic>
#include <functional>

#include "base/flow/Disposable.h"
#include "base/flow/Receiver.h"

namespace Engine {

using UntypedSubscribe = std::function<Subscription(const AnyReceiver&)>;

// The lower end of an operator's subscription: it passes values on until it is disposed, by the subscriber or by the
// operator itself, and then leaves the sources above. Those keep it alive; whoever stands below looks up weakly.
class Relay final : public IDisposable {
public:
    // What an operator does with a value from above.
    using Step = std::function<void(const void* value, Relay& next)>;

    explicit Relay(const AnyReceiver& receiver) : _receiver(receiver), _isDisposed(!receiver) {}

    // Subscribes to a source above. The step runs as long as somebody stands below; after that it must not: it may
    // refer to the owner of the receiver.
    static void Join(const std::shared_ptr<Relay>& relay, const UntypedSubscribe& upstream, Step step);

    void Pass(const void* value) {
        if (!_isDisposed) _receiver.Call(value);
    }
    void Dispose() override;
    bool IsGone() const { return _isDisposed || _receiver.IsGone(); }
    std::string Describe() const { return _receiver.Describe(); }

    // What the subscriber gets.
    static Subscription SubscriptionOf(const std::shared_ptr<Relay>& relay);

    // Subscribes through one step; every subscriber has its own copy of it.
    static UntypedSubscribe Through(UntypedSubscribe upstream, Step step);
    static Step Taking(int64_t count);

private:
    const AnyReceiver _receiver;
    std::atomic<bool> _isDisposed;
    CompositeDisposable _upstream;
};

// The relay as a step of an operator sees it.
template <class T>
class RelayOf {
public:
    explicit RelayOf(Relay& relay) : _relay(relay) {}
    void Pass(const T& value) const { _relay.Pass(&value); }

private:
    Relay& _relay;
};

}  // namespace Engine
