// Sources with a current value that can be read at any time. Models keep their state in a BehaviorProperty and show it
// to others as an IProperty.
#pragma once

#include "base/flow/DataSource.h"

namespace Engine {

template <class T>
class IProperty : public ISource<T> {
public:
    virtual T Get() const = 0;
};

template <class T>
class IMutableProperty : public IProperty<T> {
public:
    // Sends the value to the receivers, also when it equals the one before.
    virtual void Set(T value) = 0;
};

// A property whose receivers get the current value at once and then every later one. A value set from inside a receiver
// is current as soon as its turn comes.
template <class T>
class BehaviorProperty final : public IMutableProperty<T> {
public:
    explicit BehaviorProperty(T value) { _emitter.Remember(std::move(value)); }

    T Get() const override { return _emitter.GetLast(); }
    void Set(T value) override { _emitter.Accept(std::move(value)); }

    // Changes the value in place and sends it again; see EmitterOf.
    template <class Editor>
    void Edit(Editor editor) {
        _emitter.Edit(std::move(editor));
    }

    Subscription Subscribe(Receiver<T> receiver) const override { return _emitter.Subscribe(receiver); }
    SubscribeFunction<T> Connector() const override { return _emitter.Connector(); }

private:
    const EmitterOf<T> _emitter{Emitter::Memory::LastValue};
};

// A property whose receivers get only the values set after they subscribed. A value is current as soon as it is set.
template <class T>
class PublisherProperty final : public IMutableProperty<T> {
public:
    explicit PublisherProperty(T value) : _value(std::move(value)) {}

    T Get() const override { return _value; }
    void Set(T value) override {
        _value = value;
        _emitter.Accept(std::move(value));
    }

    Subscription Subscribe(Receiver<T> receiver) const override { return _emitter.Subscribe(receiver); }
    SubscribeFunction<T> Connector() const override { return _emitter.Connector(); }

private:
    T _value;
    const EmitterOf<T> _emitter{Emitter::Memory::None};
};

}  // namespace Engine
