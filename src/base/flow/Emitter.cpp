#include "base/flow/Emitter.h"

namespace Engine {

class Emitter::DataSubscription final : public IDisposable {
public:
    DataSubscription(std::weak_ptr<Emitter> emitter, std::weak_ptr<void> receiver)
        : _emitter(std::move(emitter)), _receiver(std::move(receiver)) {}

    void Dispose() override {
        if (std::exchange(_isDisposed, true)) return;
        if (const auto emitter = _emitter.lock()) emitter->RemoveLast(_receiver);
    }

private:
    std::weak_ptr<Emitter> _emitter;
    std::weak_ptr<void> _receiver;
    bool _isDisposed = false;
};

std::shared_ptr<Emitter> Emitter::Create(Memory memory) { return std::make_shared<Emitter>(memory); }

Subscription Emitter::Subscribe(const AnyReceiver& receiver) {
    const auto subscription = std::make_shared<DataSubscription>(weak_from_this(), receiver.Identity());
    if (!receiver) return subscription;
    Add(receiver);
    const Value value = _last;  // the receiver may change it
    if (!value) return subscription;
    Detail::ReceiverCall::KeepOwner();
    try {
        receiver.Call(value.get());
    } catch (...) {
        subscription->Dispose();
        throw;
    }
    return subscription;
}

UntypedSubscribe Emitter::Connector() {
    return [emitter = shared_from_this()](const AnyReceiver& receiver) { return emitter->Subscribe(receiver); };
}

void Emitter::Accept(Value value) {
    _waiting.push_back(std::move(value));
    if (_isEmitting) return;

    struct Emission {
        std::shared_ptr<Emitter> Source;
        explicit Emission(Emitter& source) : Source(source.shared_from_this()) { source._isEmitting = true; }
        ~Emission() { Source->_isEmitting = false; }
    };
    const Emission emission(*this);
    Detail::ReceiverCall::KeepOwner();
    while (!_waiting.empty()) DeliverNext();
}

void Emitter::DeliverNext() {
    const Value value = std::move(_waiting.front());
    _waiting.pop_front();
    const auto receivers = _receivers.load();
    if (_memory == Memory::LastValue) _last = value;
    if (!receivers) return;

    FirstFailure failures;
    for (const auto& receiver : *receivers) failures.Guard([&] { receiver.Call(value.get()); });
    failures.Rethrow();
}

void Emitter::Add(const AnyReceiver& receiver) {
    ReplaceReceivers([&](Receivers& receivers) {
        // Owners that ended without unsubscribing would pile up in a source that outlives them.
        std::erase_if(receivers, [](const AnyReceiver& other) { return other.IsGone(); });
        receivers.push_back(receiver);
    });
}

void Emitter::RemoveLast(const std::weak_ptr<void>& identity) {
    ReplaceReceivers([&](Receivers& receivers) {
        const auto last = std::find_if(receivers.rbegin(), receivers.rend(),
                                       [&](const AnyReceiver& receiver) { return receiver.Is(identity); });
        if (last != receivers.rend()) receivers.erase(std::next(last).base());
    });
}

template <class Change>
void Emitter::ReplaceReceivers(Change change) {
    auto current = _receivers.load();
    std::shared_ptr<const Receivers> changed;
    do {
        auto copy = current ? std::make_shared<Receivers>(*current) : std::make_shared<Receivers>();
        change(*copy);
        changed = std::move(copy);
    } while (!_receivers.compare_exchange_weak(current, changed));
}

}  // namespace Engine
