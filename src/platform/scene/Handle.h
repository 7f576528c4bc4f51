// How one part of the game refers to a scene object or component of another: the handle reads as missing once the
// object is destroyed. Test it before use; using a missing one throws, it never reads freed memory.
#pragma once

#include <memory>
#include <stdexcept>

namespace Engine {

struct MissingObject : std::runtime_error {
    using std::runtime_error::runtime_error;
};

template <class T>
class Handle {
public:
    Handle() = default;
    Handle(std::nullptr_t) {}
    Handle(T* object) {
        if (object) _object = std::static_pointer_cast<T>(object->shared_from_this());
    }
    Handle(T& object) : Handle(&object) {}
    template <class Derived>
        requires std::is_convertible_v<Derived*, T*>
    Handle(const Handle<Derived>& other) : _object(other.Weak()) {}

    // The object, or null once it is destroyed.
    T* Get() const {
        const auto object = _object.lock();
        return object && !object->IsDestroyed() ? object.get() : nullptr;
    }

    // The object also when it is already destroyed, as long as somebody still holds it.
    std::shared_ptr<T> GetEvenDestroyed() const { return _object.lock(); }

    explicit operator bool() const { return Get(); }
    T& operator*() const { return Required(); }
    T* operator->() const { return &Required(); }

    bool operator==(const Handle& other) const { return Get() == other.Get(); }
    bool operator==(const T* other) const { return Get() == other; }

    const std::weak_ptr<T>& Weak() const { return _object; }

private:
    T& Required() const {
        if (T* object = Get()) return *object;
        throw MissingObject("used a scene object that is missing or destroyed");
    }

    std::weak_ptr<T> _object;
};

}  // namespace Engine
