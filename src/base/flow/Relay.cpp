/*
 * Links a source above to one subscriber per relay. Through makes a fresh relay for each
 * subscription and Join registers it above. Values then come down through RelayStep into Pass,
 * while Dispose ends the subscription above.
 */
#include "base/flow/Relay.h"

namespace Engine {

namespace {

struct RelayStep {
    std::shared_ptr<Relay> Next;
    Relay::Step Run;

    bool IsGone() const { return Next->IsGone(); }
    std::string Describe() const { return Next->Describe(); }
    void operator()(const void* value) {
        if (!IsGone()) Run(value, *Next);
    }
};

class WeakSubscription final : public IDisposable {
public:
    explicit WeakSubscription(std::weak_ptr<Relay> relay) : _relay(std::move(relay)) {}
    void Dispose() override {
        if (const auto relay = _relay.lock()) relay->Dispose();
    }

private:
    std::weak_ptr<Relay> _relay;
};

}  // namespace

void Relay::Join(const std::shared_ptr<Relay>& relay, const UntypedSubscribe& upstream, Step step) {
    relay->_upstream.Add(upstream(AnyReceiver::Untyped(Binding(RelayStep{relay, std::move(step)}))));
    // With Take(1), a source that replays its value disposes the relay inside upstream(), before
    // the subscription is in the bag, so it is ended here.
    const bool isUsedUpByReplay = relay->_isDisposed;
    if (isUsedUpByReplay) relay->_upstream.Clear();
}

void Relay::Dispose() {
    _isDisposed = true;
    // Clear leaves the bag open, so that Join can still add a late subscription and end it.
    _upstream.Clear();
}

Subscription Relay::SubscriptionOf(const std::shared_ptr<Relay>& relay) {
    return std::make_shared<WeakSubscription>(relay);
}

UntypedSubscribe Relay::Through(UntypedSubscribe upstream, Step step) {
    return [upstream = std::move(upstream), step = std::move(step)](const AnyReceiver& receiver) {
        const auto relay = std::make_shared<Relay>(receiver);
        Join(relay, upstream, step);
        return SubscriptionOf(relay);
    };
}

Relay::Step Relay::Taking(int64_t count) {
    return [left = count](const void* value, Relay& next) mutable {
        if (left > 0) {
            --left;  // before the receiver runs: it may cause the next value
            next.Pass(value);
        }
        // With count 1 the first value passes and the chain ends at once; with count 0 the first
        // value ends it unpassed.
        if (left <= 0) next.Dispose();
    };
}

}  // namespace Engine
