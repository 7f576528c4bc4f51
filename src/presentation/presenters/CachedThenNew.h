// Loads what a page shows: first what this device remembers, which is there at once, then what the server knows, and
// that again with all its news, for as long as the owner lives. Any of it may fail; that is logged, and the page keeps
// what it has. The task ends with the server's first answer.
//
//     co_await CachedThenNew(this, [this](LoadingMode loadingMode) { return LoadProfile(loadingMode); });
#pragma once

#include "cloud/CloudNews.h"
#include "core/Log.h"
#include "game/records/Options.h"

namespace Tavrinomek::Common {

template <class Load>
Task<> LoadUnlessItFails(Load load, LoadingMode loadingMode) {
    try {
        co_await load(loadingMode);
    } catch (const std::exception& failure) {
        Log::Warning(failure);
    }
}

template <class Owner, class Load>
Task<> CachedThenNew(Owner* owner, Load load) {
    const auto loadNews = [load] { LoadUnlessItFails(load, LoadingMode::Remote).Forget(); };
    CloudNews::Instance().OnAskAgain().Subscribe(Bind(owner, loadNews));
    co_await LoadUnlessItFails(load, LoadingMode::Local);
    co_await LoadUnlessItFails(load, LoadingMode::Remote);
}

}  // namespace Tavrinomek::Common
