// The way from another thread back into the game.
#pragma once

#include <functional>
#include <memory>

namespace Tavrinomek::Core {

class MainThreadDispatcher {
public:
    // Runs the action on the main thread: at once when called there, else in the next frame. What it throws is logged.
    static void Post(std::function<void()> action);
};

// A callback for a service that may call from any thread, and also after the end of the owner:
//
//     _consent->LoadForm(OnMainThread(this, &AdsConsent::HandleForm));
template <class Owner, class Function>
auto OnMainThread(Owner* owner, Function function) {
    const auto call = [&] {
        if constexpr (std::is_member_function_pointer_v<Function>)
            return std::bind_front(function, owner);
        else
            return function;
    }();
    return [lifetime = std::weak_ptr<const void>(owner->weak_from_this()), call](auto... answer) {
        MainThreadDispatcher::Post([=] {
            if (const auto held = lifetime.lock()) std::invoke(call, answer...);
        });
    };
}

}  // namespace Tavrinomek::Core
