// Sources that somebody feeds with Accept. An events source only passes values on; a data source also remembers the
// last one and hands it to every new receiver before Subscribe returns.
//
// Every receiver gets a value before any gets the next one: what a receiver accepts on the same source waits its turn.
// Receivers may come, go and throw meanwhile: what one throws is logged and concerns neither the others nor the caller
// of Accept.
//
// Use them on the main thread. From others, only subscribing to an events source and unsubscribing are safe.
#pragma once

#include <stdexcept>

#include "base/flow/Emitter.h"
#include "base/flow/Source.h"

namespace Engine {

// An emitter of values of one type.
template <class T>
class EmitterOf {
public:
    explicit EmitterOf(Emitter::Memory memory) : _emitter(Emitter::Create(memory)) {}

    void Accept(T value) const { _emitter->Accept(std::make_shared<const T>(std::move(value))); }
    void Remember(T value) const { _emitter->Remember(std::make_shared<const T>(std::move(value))); }
    void Forget() const { _emitter->Remember(nullptr); }

    const T* Last() const { return static_cast<const T*>(_emitter->Last().get()); }  // null when there is none
    const T& GetLast() const { return Existing(Last()); }

    // The editor takes a reference to the value, or returns the new one. It starts from the newest value, so that no
    // edit made from inside a receiver is lost.
    template <class Editor>
    void Edit(Editor editor) const {
        T value = Existing(static_cast<const T*>(_emitter->Newest().get()));
        if constexpr (std::is_void_v<std::invoke_result_t<Editor&, T&>>)
            editor(value);
        else
            value = editor(value);
        Accept(std::move(value));
    }

    Subscription Subscribe(const Receiver<T>& receiver) const { return _emitter->Subscribe(receiver); }
    UntypedSubscribe Connector() const { return _emitter->Connector(); }

private:
    static const T& Existing(const T* value) {
        if (!value) throw std::logic_error("no value");
        return *value;
    }

    std::shared_ptr<Emitter> _emitter;
};

template <class T = Signal>
class EventsSource final : public ISource<T> {
public:
    EventsSource() = default;
    EventsSource(const EventsSource&) = delete;
    EventsSource& operator=(const EventsSource&) = delete;

    void Accept(T value) { _emitter.Accept(std::move(value)); }
    void Accept()
        requires std::is_same_v<T, Signal>
    {
        _emitter.Accept({});
    }

    Subscription Subscribe(Receiver<T> receiver) const override { return _emitter.Subscribe(receiver); }
    SubscribeFunction<T> Connector() const override { return _emitter.Connector(); }

private:
    const EmitterOf<T> _emitter{Emitter::Memory::None};
};

template <class T = Signal>
class DataSource : public ISource<T> {
public:
    DataSource() = default;
    explicit DataSource(T defaultValue) { _emitter.Remember(std::move(defaultValue)); }
    DataSource(const DataSource&) = delete;
    DataSource& operator=(const DataSource&) = delete;

    void Accept(T value) { _emitter.Accept(std::move(value)); }
    void Accept()
        requires std::is_same_v<T, Signal>
    {
        _emitter.Accept({});
    }

    bool HasValue() const { return _emitter.Last(); }
    T GetValue() const { return _emitter.GetLast(); }
    T GetValueOrDefault(T defaultValue) const { return HasValue() ? GetValue() : std::move(defaultValue); }
    void Clear() { _emitter.Forget(); }

    Subscription Subscribe(Receiver<T> receiver) const override { return _emitter.Subscribe(receiver); }
    SubscribeFunction<T> Connector() const override { return _emitter.Connector(); }

protected:
    const EmitterOf<T> _emitter{Emitter::Memory::LastValue};
};

// A data source whose value can be changed where it lies.
template <class T>
class MutableDataSource final : public DataSource<T> {
public:
    explicit MutableDataSource(T initialData) : DataSource<T>(std::move(initialData)) {}

    // Changes the value and sends it again.
    template <class Editor>
    void Edit(Editor editor) {
        this->_emitter.Edit(std::move(editor));
    }
};

}  // namespace Engine
