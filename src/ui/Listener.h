// The one function that hears of something: setting another one takes its place. It may take what it is told, or
// nothing.
//
//     _btnClose->OnClickListener = [this] { Presenter().OnBtnCloseClick(); };
#pragma once

#include <concepts>
#include <functional>

namespace Tavrinomek::Common {

template <class... Args>
class Listener {
public:
    Listener() = default;
    Listener(std::nullptr_t) {}
    template <class Function>
        requires(!std::same_as<Function, Listener>)
    Listener(Function function) {
        if constexpr (std::is_invocable_v<Function&, Args...>)
            _call = std::move(function);
        else
            _call = [function = std::move(function)](Args...) mutable { function(); };
    }

    explicit operator bool() const { return bool(_call); }

    // Nothing happens while nobody listens. The function may set another one in its place.
    void operator()(Args... args) const {
        const auto call = _call;
        if (call) call(args...);
    }

private:
    std::function<void(Args...)> _call;
};

}  // namespace Tavrinomek::Common
