// The guard around everything that the engine calls back: what it throws is logged, and the frame goes on.
#pragma once

#include <string_view>

#include "base/Log.h"

namespace Engine {

// Runs the action; returns whether it ended without an exception. `where` names the caller in the log.
template <class Action>
bool Guarded(std::string_view where, Action&& action) noexcept {
    try {
        action();
        return true;
    } catch (...) {
        WriteLog(LogLevel::Error, std::string(where) + ": " + Describe(std::current_exception()));
        return false;
    }
}

}  // namespace Engine
