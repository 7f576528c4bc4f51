// What tasks and routines have in common: who keeps whom alive while a coroutine is suspended.
#pragma once

#include <coroutine>
#include <memory>

namespace Engine {

// The base of every promise. It holds the object whose member function the coroutine is, so that the object lives as
// long as the coroutine.
class KeepsObject {
public:
    KeepsObject() = default;

    // The arguments of the coroutine; the first one is the object of a member function.
    template <class First, class... Others>
    explicit KeepsObject(First& first, Others&...) {
        if constexpr (requires { first.weak_from_this(); }) _object = first.weak_from_this().lock();
    }

    KeepsObject(const KeepsObject&) = delete;
    KeepsObject& operator=(const KeepsObject&) = delete;

private:
    std::shared_ptr<const void> _object;
};

// A coroutine that nobody owns while it waits. All of them are known, so that none is left over when the engine ends.
class FreeCoroutine {
public:
    // Frees every coroutine that still waits. Only the end of the engine calls this.
    static void DestroyAll();
    static bool IsDestroyingAll() { return s_isDestroyingAll; }

    FreeCoroutine(const FreeCoroutine&) = delete;
    FreeCoroutine& operator=(const FreeCoroutine&) = delete;

protected:
    FreeCoroutine();
    ~FreeCoroutine();

    void SetHandle(std::coroutine_handle<> handle) { _handle = handle; }

private:
    std::coroutine_handle<> _handle;
    FreeCoroutine* _previous = nullptr;
    FreeCoroutine* _next;

    static FreeCoroutine* s_first;
    static bool s_isDestroyingAll;
};

}  // namespace Engine
