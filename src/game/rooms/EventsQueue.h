// Keeps events of one kind from being delivered inside one another: one that is raised while another is under way waits
// until everybody has had that one.
#pragma once

#include <deque>

#include "base/Guard.h"
#include "base/flow/Source.h"

namespace Tavrinomek::Common {

template <class T = Signal>
class EventsQueue {
public:
    // Runs the action with the item, now or in its turn. What it throws is logged and holds up no item.
    template <class Action>
    void Notify(T item, Action action) {
        _queue.push_back(std::move(item));
        if (std::exchange(_inAction, true)) return;

        while (!_queue.empty()) {
            const T next = std::move(_queue.front());
            _queue.pop_front();
            Guarded("event of the room", [&] { action(next); });
        }
        _inAction = false;
    }

private:
    std::deque<T> _queue;
    bool _inAction = false;
};

}  // namespace Tavrinomek::Common
