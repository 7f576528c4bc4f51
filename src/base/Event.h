// A list of listeners that a view calls: OnClick, OnSubmit. What a listener does to the list counts from the next call
// on, and what it throws is logged and keeps nobody else from hearing.
//
// It suits those who live as long as the view, as the class of its scene does. Models tell their news through the
// sources of core/flow, which let go of a receiver that is gone.
#pragma once

#include <functional>
#include <vector>

#include "base/Guard.h"

namespace Engine {

template <class... Args>
class Event {
public:
    using Listener = std::function<void(Args...)>;

    // The number is for Remove.
    int Add(Listener listener) {
        _listeners.push_back({++_lastNumber, std::move(listener)});
        return _lastNumber;
    }
    void Remove(int number) {
        std::erase_if(_listeners, [=](const Entry& entry) { return entry.Number == number; });
    }
    void RemoveAll() { _listeners.clear(); }

    void operator()(const Args&... args) const {
        for (const auto& entry : std::vector(_listeners)) Guarded("listener", [&] { entry.Call(args...); });
    }

private:
    struct Entry {
        int Number;
        Listener Call;
    };
    std::vector<Entry> _listeners;
    int _lastNumber = 0;
};

}  // namespace Engine
