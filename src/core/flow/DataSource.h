// Sources that somebody feeds with Accept. An events source only passes values on; a data source also remembers the
// last one and hands it to every new receiver before Subscribe returns.
//
// Every receiver gets a value before any gets the next one: what a receiver accepts on the same source waits its turn.
// Receivers may come, go and throw meanwhile. When one throws, the others still get the value, then the exception goes
// on to the caller of Accept, and values that still wait are delivered by the next Accept.
//
// Use them on the main thread. From others, only subscribing to an events source and unsubscribing are safe.
#pragma once

#include <atomic>
#include <deque>
#include <optional>

#include "core/flow/Source.h"

namespace Tavrinomek::Core {

// The working part of a source. Subscriptions refer to it weakly, a running emission keeps it until its end.
template <class T>
class Emitter : public std::enable_shared_from_this<Emitter<T>> {
public:
    enum class Memory { None, LastValue };

    explicit Emitter(Memory memory) : _memory(memory) {}

    Subscription Subscribe(Receiver<T> receiver);
    void Accept(T value);

    const std::optional<T>& Last() const { return _last; }
    void Remember(T value) { _last.emplace(std::move(value)); }
    void Forget() { _last.reset(); }

    // The last value of all, also if it still waits for delivery.
    const std::optional<T>& Newest() const { return _waiting.empty() ? _last : _waiting.back(); }

private:
    using Receivers = std::vector<Receiver<T>>;
    class DataSubscription;

    void Add(const Receiver<T>& receiver);
    void RemoveLast(const std::weak_ptr<void>& identity);
    template <class Change>
    void ReplaceReceivers(Change change);
    void DeliverNext();

    std::atomic<std::shared_ptr<const Receivers>> _receivers;  // a list never changes, so an emission can walk it
    const Memory _memory;
    std::optional<T> _last;
    std::deque<std::optional<T>> _waiting;
    bool _isEmitting = false;
};

template <class T = Signal>
class EventsSource final : public ISource<T> {
public:
    EventsSource() = default;
    EventsSource(const EventsSource&) = delete;
    EventsSource& operator=(const EventsSource&) = delete;

    void Accept(T value) { _emitter->Accept(std::move(value)); }
    void Accept()
        requires std::is_same_v<T, Signal>
    {
        _emitter->Accept({});
    }

    Subscription Subscribe(Receiver<T> receiver) const override { return _emitter->Subscribe(std::move(receiver)); }
    SubscribeFunction<T> Connector() const override {
        return [emitter = _emitter](Receiver<T> receiver) { return emitter->Subscribe(std::move(receiver)); };
    }

private:
    const std::shared_ptr<Emitter<T>> _emitter = std::make_shared<Emitter<T>>(Emitter<T>::Memory::None);
};

template <class T = Signal>
class DataSource : public ISource<T> {
public:
    DataSource() = default;
    explicit DataSource(T defaultValue) { _emitter->Remember(std::move(defaultValue)); }
    DataSource(const DataSource&) = delete;
    DataSource& operator=(const DataSource&) = delete;

    void Accept(T value) { _emitter->Accept(std::move(value)); }
    void Accept()
        requires std::is_same_v<T, Signal>
    {
        _emitter->Accept({});
    }

    bool HasValue() const { return _emitter->Last().has_value(); }
    T GetValue() const {
        if (!HasValue()) throw std::logic_error("no value");
        return *_emitter->Last();
    }
    T GetValueOrDefault(T defaultValue) const { return _emitter->Last().value_or(std::move(defaultValue)); }
    void Clear() { _emitter->Forget(); }

    Subscription Subscribe(Receiver<T> receiver) const override { return _emitter->Subscribe(std::move(receiver)); }
    SubscribeFunction<T> Connector() const override {
        return [emitter = _emitter](Receiver<T> receiver) { return emitter->Subscribe(std::move(receiver)); };
    }

protected:
    const std::optional<T>& Newest() const { return _emitter->Newest(); }

private:
    const std::shared_ptr<Emitter<T>> _emitter = std::make_shared<Emitter<T>>(Emitter<T>::Memory::LastValue);
};

// A data source whose value can be changed where it lies.
template <class T>
class MutableDataSource final : public DataSource<T> {
public:
    explicit MutableDataSource(T initialData) : DataSource<T>(std::move(initialData)) {}

    // Changes the value and sends it again: the editor takes a reference to it, or returns the new value. It starts
    // from the newest value, so that no edit made from inside a receiver is lost.
    template <class Editor>
    void Edit(Editor editor) {
        if (!this->Newest()) throw std::logic_error("no value");
        T value = *this->Newest();
        if constexpr (std::is_void_v<std::invoke_result_t<Editor&, T&>>)
            editor(value);
        else
            value = editor(value);
        this->Accept(std::move(value));
    }
};

template <class T>
class Emitter<T>::DataSubscription final : public IDisposable {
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

template <class T>
Subscription Emitter<T>::Subscribe(Receiver<T> receiver) {
    const auto subscription = std::make_shared<DataSubscription>(this->weak_from_this(), receiver.Identity());
    if (!receiver) return subscription;
    Add(receiver);
    if (!_last) return subscription;
    const T value = *_last;  // the receiver may change it
    Detail::ReceiverCall::KeepOwner();
    try {
        receiver(value);
    } catch (...) {
        subscription->Dispose();
        throw;
    }
    return subscription;
}

template <class T>
void Emitter<T>::Accept(T value) {
    _waiting.emplace_back(std::in_place, std::move(value));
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

template <class T>
void Emitter<T>::DeliverNext() {
    const std::optional<T> value = std::move(_waiting.front());
    _waiting.pop_front();
    const auto receivers = _receivers.load();
    if (_memory == Memory::LastValue) _last = value;
    if (!receivers) return;

    FirstFailure failures;
    for (const auto& receiver : *receivers) failures.Guard([&] { receiver(*value); });
    failures.Rethrow();
}

template <class T>
void Emitter<T>::Add(const Receiver<T>& receiver) {
    ReplaceReceivers([&](Receivers& receivers) {
        // Owners that ended without unsubscribing would pile up in a source that outlives them.
        std::erase_if(receivers, [](const Receiver<T>& other) { return other.IsGone(); });
        receivers.push_back(receiver);
    });
}

template <class T>
void Emitter<T>::RemoveLast(const std::weak_ptr<void>& identity) {
    ReplaceReceivers([&](Receivers& receivers) {
        const auto last = std::find_if(receivers.rbegin(), receivers.rend(),
                                       [&](const Receiver<T>& receiver) { return receiver.Is(identity); });
        if (last != receivers.rend()) receivers.erase(std::next(last).base());
    });
}

template <class T>
template <class Change>
void Emitter<T>::ReplaceReceivers(Change change) {
    auto current = _receivers.load();
    std::shared_ptr<const Receivers> changed;
    do {
        auto copy = current ? std::make_shared<Receivers>(*current) : std::make_shared<Receivers>();
        change(*copy);
        changed = std::move(copy);
    } while (!_receivers.compare_exchange_weak(current, changed));
}

}  // namespace Tavrinomek::Core
