// How one part of the game refers to a scene object or component of another: the handle reads as missing once the
// object is destroyed. Test it before use; using a missing one throws, it never reads freed memory.
//
// It may also name an interface, which is how a presenter knows its view:
//
//     void AttachView(Handle<ILobbyView> view);                            presenter.AttachView(this) in the scene
//     _room.Subscribe(Bind(view, &ILobbyView::SetRoom));                   ends with the view
#pragma once

#include <memory>
#include <stdexcept>
#include <typeinfo>

#include "base/flow/Receiver.h"

namespace Engine {

struct MissingObject : std::runtime_error {
    using std::runtime_error::runtime_error;
};

namespace Detail {
[[noreturn]] void ThrowMissing(const std::type_info& type);
}

template <class T>
class Handle {
public:
    Handle() = default;
    Handle(std::nullptr_t) {}
    template <class Object>
        requires std::is_convertible_v<Object*, T*>
    Handle(Object* object) {
        if (!object) return;
        _object = std::shared_ptr<T>(object->shared_from_this(), object);
        _life = Detail::LifeOf(object);
    }
    template <class Object>
        requires std::is_convertible_v<Object*, T*>
    Handle(Object& object) : Handle(&object) {}
    template <class Derived>
        requires std::is_convertible_v<Derived*, T*>
    Handle(const Handle<Derived>& other) : _object(other.Weak()), _life(other.Life()) {}

    // The object, or null once it is destroyed.
    T* Get() const {
        const auto object = _object.lock();
        const bool isMissing = !object || (_life && _life->IsDestroyed());
        return isMissing ? nullptr : object.get();
    }

    // The object also when it is already destroyed, as long as somebody still holds it.
    std::shared_ptr<T> GetEvenDestroyed() const { return _object.lock(); }

    explicit operator bool() const { return Get(); }
    T& operator*() const { return Required(); }
    T* operator->() const { return &Required(); }

    bool operator==(const Handle& other) const { return Get() == other.Get(); }
    bool operator==(const T* other) const { return Get() == other; }

    const std::weak_ptr<T>& Weak() const { return _object; }
    const Destroyable* Life() const { return _life; }  // only to be read while the object is there

private:
    T& Required() const {
        if (T* object = Get()) return *object;
        Detail::ThrowMissing(typeid(T));
    }

    std::weak_ptr<T> _object;
    const Destroyable* _life = nullptr;
};

template <class T>
Handle(T*) -> Handle<T>;
template <class T>
Handle(T&) -> Handle<T>;

// Binds a function to whoever the handle names. Where that one is missing already, it is never called.
template <class T, class Function>
auto Bind(const Handle<T>& owner, Function function) {
    return Detail::BindTo(owner.Weak(), owner.GetEvenDestroyed().get(), owner.Life(), std::move(function));
}

}  // namespace Engine
