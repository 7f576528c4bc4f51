// The one registry of everything that exists once in the process. The application tears it down in reverse order of
// creation; a test empties it between cases, so that each case starts in a fresh process, as it were.
#pragma once

#include <functional>
#include <memory>

namespace Engine {

class Singletons {
public:
    // The instance of T, made on first use by its constructor without arguments.
    template <class T>
    static T& Get() {
        if (!Slot<T>()) Set(std::make_shared<T>());
        return *Slot<T>();
    }

    // The instance of T, or none: for services that exist only once somebody has created them.
    template <class T>
    static std::shared_ptr<T> Find() {
        return Slot<T>();
    }

    template <class T>
    static void Set(std::shared_ptr<T> instance) {
        const bool isFirst = !Slot<T>();
        Slot<T>() = std::move(instance);
        if (isFirst) OnClear([] { std::exchange(Slot<T>(), nullptr).reset(); });
    }

    // Destroys every instance, the youngest first.
    static void Clear();

private:
    static void OnClear(std::function<void()> reset);

    // Never destroyed by the runtime: nothing of the engine may run after main.
    template <class T>
    static std::shared_ptr<T>& Slot() {
        static auto* slot = new std::shared_ptr<T>;
        return *slot;
    }
};

}  // namespace Engine
