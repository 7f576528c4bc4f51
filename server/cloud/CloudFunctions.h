// The cloud functions: what the server keeps for the players outside their devices, and the rules by which it changes.
// How they are asked stands in CloudProtocol.h.
//
// Each request is one transaction: it does all that it should, or nothing.
#pragma once

#include <filesystem>
#include <functional>

#include "server/HttpRouter.h"
#include "server/Limits.h"

namespace Tavrinomek::Common {

struct CloudSettings {
    std::filesystem::path Folder;  // where the data is kept; only its owner can read it
    std::function<int64_t()> Now;  // in seconds since 1970; the clock on the wall unless given
    Budget UsedAccounts = AddressLimits::UsedAccounts;
};

// Makes the server answer them. To be called on the main thread, before the server starts; from then on only its thread
// uses them.
void AddCloudFunctions(HttpRouter& router, CloudSettings settings);

}  // namespace Tavrinomek::Common
