// Who hears what a source says. A receiver names its owner and is skipped once that one is gone:
//
//     source.Subscribe(Bind(this, &LobbyModel::OnRoomChanged));
//     source.Subscribe(Bind(this, [this](const Room& room) { ... }));
//
// The function may take the value or nothing. The owner is a shared object or a scene component; it must be shared
// already, so nobody binds in a constructor. What a receiver throws is logged with the owner's name and reaches nobody
// else, least of all the one who told the news.
#pragma once

#include <functional>
#include <memory>
#include <stdexcept>
#include <string>
#include <type_traits>
#include <typeinfo>
#include <utility>

namespace Engine {

// What ends at a certain moment although others may still hold it: scene objects and their components.
class Destroyable {
public:
    virtual ~Destroyable() = default;
    bool IsDestroyed() const { return _isDestroyed; }
    virtual std::string Describe() const = 0;  // for the log: what it is and where it stands

protected:
    bool _isDestroyed = false;
};

namespace Detail {

template <class Object>
const Destroyable* LifeOf(const Object* object) {
    if constexpr (std::is_convertible_v<const Object*, const Destroyable*>)
        return object;
    else
        return nullptr;
}

std::string DescribeOwner(const Destroyable* life, const std::type_info& type);

// Calls the function with the value, or without it where it takes none.
template <class Function, class T>
decltype(auto) CallWith(Function& function, const T& value) {
    if constexpr (std::is_invocable_v<Function&, const T&>)
        return std::invoke(function, value);
    else
        return std::invoke(function);
}

// The call of a bound receiver that is under way. What it does may take away the last reference to its owner. That
// comes about through further emissions or begins with the end of subscriptions, so only these pay for keeping the
// owner until the call returns: doing so for every call would make it three times as expensive.
class ReceiverCall {
public:
    explicit ReceiverCall(const std::weak_ptr<const void>& owner)
        : _owner(owner), _outer(std::exchange(s_innermost, this)) {}
    ~ReceiverCall() { s_innermost = _outer; }
    ReceiverCall(const ReceiverCall&) = delete;
    ReceiverCall& operator=(const ReceiverCall&) = delete;

    static void KeepOwner() {
        if (s_innermost && !s_innermost->_kept) s_innermost->_kept = s_innermost->_owner.lock();
    }

private:
    const std::weak_ptr<const void>& _owner;
    std::shared_ptr<const void> _kept;
    ReceiverCall* _outer;

    static inline thread_local ReceiverCall* s_innermost = nullptr;
};

template <class Owner, class Function>
struct OwnedFunction {
    std::weak_ptr<const void> Lifetime;
    Owner* Object;
    const Destroyable* Life;  // null for owners that simply cease to exist
    Function Call;

    bool IsGone() const { return Lifetime.expired(); }

    std::string Describe() const {
        const auto owner = Lifetime.lock();
        return owner ? DescribeOwner(Life, typeid(*Object)) : DescribeOwner(nullptr, typeid(Owner));
    }

    template <class T>
    void operator()(const T& value) {
        if (IsGone() || (Life && Life->IsDestroyed())) return;
        const ReceiverCall call(Lifetime);
        CallWith(Call, value);
    }
};

template <class Function>
struct FreeFunction {
    Function Call;

    bool IsGone() const {
        if constexpr (requires { Call.IsGone(); }) return Call.IsGone();
        return false;
    }

    std::string Describe() const {
        if constexpr (requires { Call.Describe(); }) return Call.Describe();
        return "a function without an owner";
    }

    template <class T>
    void operator()(const T& value) {
        CallWith(Call, value);
    }
};

}  // namespace Detail

// What Bind returns: it fits every source whose values the function takes.
template <class Function>
class Binding {
public:
    explicit Binding(Function function) : _function(std::make_shared<Function>(std::move(function))) {}

private:
    friend class AnyReceiver;

    std::shared_ptr<Function> _function;
};

// A binding as sources keep it, whatever the type of their values. Two are equal when they are copies of one binding.
class AnyReceiver {
public:
    AnyReceiver() = default;  // none: sources accept it and call nobody

    // The function takes a pointer to the value.
    template <class Function>
    static AnyReceiver Untyped(const Binding<Function>& binding) {
        return {binding, [](void* function, const void* value) { (*static_cast<Function*>(function))(value); }};
    }

    // What the receiver throws ends here.
    void Call(const void* value) const noexcept {
        try {
            _call(_function.get(), value);
        } catch (...) {
            LogFailure();
        }
    }
    explicit operator bool() const { return bool(_function); }
    bool operator==(const AnyReceiver& other) const { return _function == other._function; }

    // Whoever would hear it no longer exists. Any thread may ask.
    bool IsGone() const { return !_function || _isGone(_function.get()); }
    std::string Describe() const { return _function ? _describe(_function.get()) : "nobody"; }

    // Recognises the receiver later on without keeping it.
    std::weak_ptr<void> Identity() const { return _function; }
    bool Is(const std::weak_ptr<void>& identity) const { return _function && _function == identity.lock(); }

protected:
    template <class Function>
    AnyReceiver(const Binding<Function>& binding, void (*call)(void* function, const void* value))
        : _function(binding._function),
          _call(call),
          _isGone([](const void* function) { return static_cast<const Function*>(function)->IsGone(); }),
          _describe([](const void* function) { return static_cast<const Function*>(function)->Describe(); }) {}

private:
    void LogFailure() const;  // apart, so that the call is short enough to stand where it is made

    std::shared_ptr<void> _function;
    void (*_call)(void* function, const void* value) = nullptr;
    bool (*_isGone)(const void* function) = nullptr;
    std::string (*_describe)(const void* function) = nullptr;
};

template <class T>
class Receiver : public AnyReceiver {
public:
    Receiver() = default;
    explicit Receiver(const AnyReceiver& receiverOfT) : AnyReceiver(receiverOfT) {}

    template <class Function>
    Receiver(const Binding<Function>& binding)
        : AnyReceiver(binding, [](void* function, const void* value) {
              (*static_cast<Function*>(function))(*static_cast<const T*>(value));
          }) {}

    void operator()(const T& value) const { Call(&value); }
};

namespace Detail {

template <class Owner, class Function>
auto BindTo(std::weak_ptr<const void> lifetime, Owner* owner, const Destroyable* life, Function function) {
    if constexpr (std::is_member_function_pointer_v<Function>) {
        auto call = std::bind_front(function, owner);
        return Binding(OwnedFunction<Owner, decltype(call)>{std::move(lifetime), owner, life, std::move(call)});
    } else {
        return Binding(OwnedFunction<Owner, Function>{std::move(lifetime), owner, life, std::move(function)});
    }
}

}  // namespace Detail

// Binds a member function, or any other function, to the object on whose behalf it is called.
template <class Owner, class Function>
auto Bind(Owner* owner, Function function) {
    std::weak_ptr<const void> lifetime = owner->weak_from_this();
    if (lifetime.expired()) throw std::logic_error("Bind: the owner is not shared yet; bind after its constructor");
    return Detail::BindTo(std::move(lifetime), owner, Detail::LifeOf(owner), std::move(function));
}

// For static code and tests: a function that nobody owns. It is called until its subscription is disposed.
template <class Function>
auto Bind(Function function) {
    return Binding(Detail::FreeFunction<Function>{std::move(function)});
}

}  // namespace Engine
