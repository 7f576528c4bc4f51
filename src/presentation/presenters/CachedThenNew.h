// Loads what a page shows: first what this device remembers, which is there at once, then what the server knows. Either
// may fail; that is logged, and the page keeps what it has. The task tells whether the server has answered.
//
//     const bool isUpToDate =
//         co_await CachedThenNew([this](LoadingMode loadingMode) { return LoadProfile(loadingMode); });
#pragma once

#include "base/Task.h"
#include "core/Log.h"
#include "game/records/Options.h"

namespace Tavrinomek::Common {

template <class Load>
Task<bool> CachedThenNew(Load load) {
    bool isLoaded = false;
    for (const auto loadingMode : {LoadingMode::Local, LoadingMode::Remote}) {
        try {
            isLoaded = false;
            co_await load(loadingMode);
            isLoaded = true;
        } catch (const std::exception& failure) {
            Log::Warning(failure);
        }
    }
    co_return isLoaded;
}

}  // namespace Tavrinomek::Common
