/*
 * Passes each event to the listeners in the order they were added, with every call guarded by
 * itself.
 */
#include "platform/canvas/InputEvents.h"

#include "base/Guard.h"
#include "base/Singletons.h"

namespace Engine {

InputEvents& InputEvents::Instance() { return Singletons::Get<InputEvents>(); }

void InputEvents::Send(const InputEvent& event) const {
    for (size_t i = 0; i < _listeners.size(); ++i) Guarded("input", [&] { _listeners[i](event); });
}

}  // namespace Engine
