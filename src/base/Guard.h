// The guard around everything that the engine calls back: what it throws is logged, and the frame goes on.
#pragma once

#include <string>
#include <type_traits>

#include "base/Log.h"

namespace Engine {

// Runs the action; returns whether it ended without an exception. `where` names the caller in the log: a text, or a
// function that makes it when it is needed.
template <class Where, class Action>
bool Guarded(const Where& where, Action&& action) noexcept {
    try {
        action();
        return true;
    } catch (...) {
        const std::string failure = Describe(std::current_exception());
        if constexpr (std::is_invocable_v<const Where&>)
            WriteLog(LogLevel::Error, where() + ": " + failure);
        else
            WriteLog(LogLevel::Error, std::string(where) + ": " + failure);
        return false;
    }
}

}  // namespace Engine
