// The working part of every source that somebody feeds. It knows values only as something shared, so that it is
// compiled once for all types; DataSource.h gives it its types.
#pragma once

#include <mutex>
#include <vector>

#include "base/flow/Disposable.h"
#include "base/flow/Receiver.h"
#include "base/flow/Relay.h"

namespace Engine {

// Subscriptions refer to it weakly, a running emission keeps it until its end.
class Emitter : public std::enable_shared_from_this<Emitter> {
public:
    using Value = std::shared_ptr<const void>;
    enum class Memory { None, LastValue };

    static std::shared_ptr<Emitter> Create(Memory memory);
    explicit Emitter(Memory memory) : _memory(memory) {}

    Subscription Subscribe(const AnyReceiver& receiver);
    UntypedSubscribe Connector();  // subscribes also when the source itself is gone
    void Accept(Value value);

    const Value& Last() const { return _last; }  // null when there is none
    void Remember(Value value) { _last = std::move(value); }

    // The last value of all, also if it still waits for delivery.
    const Value& Newest() const { return _waiting.empty() ? _last : _waiting.back(); }

private:
    using Receivers = std::vector<AnyReceiver>;
    class DataSubscription;

    void Add(const AnyReceiver& receiver);
    void RemoveLast(const std::weak_ptr<void>& identity);
    Receivers& ReceiversToChange();
    void DeliverNext();

    std::mutex _lock;  // of the receivers: they may come and go on any thread
    std::shared_ptr<Receivers> _receivers = std::make_shared<Receivers>();
    size_t _tidyAt = 8;  // so many receivers are a reason to look for those whose owners are gone
    const Memory _memory;
    Value _last;
    std::vector<Value> _waiting;
    bool _isEmitting = false;
};

}  // namespace Engine
