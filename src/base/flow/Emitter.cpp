#include "base/flow/Emitter.h"

#include <atomic>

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
    receiver.Call(value.get());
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
    _waiting.erase(_waiting.begin());
    if (_memory == Memory::LastValue) _last = value;
    const auto receivers = [this] {
        const std::lock_guard guard(_lock);
        return _receivers;
    }();
    for (const auto& receiver : *receivers) receiver.Call(value.get());
}

void Emitter::Add(const AnyReceiver& receiver) {
    Receivers gone;  // ends after the lock does: what a receiver has captured may unsubscribe in turn
    const std::lock_guard guard(_lock);
    auto& receivers = ReceiversToChange();
    if (receivers.size() >= _tidyAt) {
        // Owners that ended without unsubscribing would pile up in a source that outlives them.
        const auto firstGone = std::stable_partition(receivers.begin(), receivers.end(),
                                                     [](const auto& other) { return !other.IsGone(); });
        gone.assign(firstGone, receivers.end());
        receivers.erase(firstGone, receivers.end());
        _tidyAt = 2 * receivers.size() + 8;
    }
    receivers.push_back(receiver);
}

void Emitter::RemoveLast(const std::weak_ptr<void>& identity) {
    AnyReceiver removed;  // likewise
    const std::lock_guard guard(_lock);
    auto& receivers = ReceiversToChange();
    // To recognise one takes long. Mostly it is the oldest or the newest, so the search goes on from both ends.
    for (size_t step = 0; step < receivers.size() && !removed; ++step) {
        const auto& receiver = receivers[step % 2 ? receivers.size() - 1 - step / 2 : step / 2];
        if (receiver.Is(identity)) removed = receiver;
    }
    if (!removed) return;
    const auto last = std::find(receivers.rbegin(), receivers.rend(), removed);
    receivers.erase(std::next(last).base());
}

// An emission walks the list that it began with, so a list in use is copied before it changes.
Emitter::Receivers& Emitter::ReceiversToChange() {
    if (_receivers.use_count() > 1) _receivers = std::make_shared<Receivers>(*_receivers);
    std::atomic_thread_fence(std::memory_order_acquire);
    return *_receivers;
}

}  // namespace Engine
