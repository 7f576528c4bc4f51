// Where the remote configuration comes from.
#pragma once

#include <map>
#include <string>

#include "base/Task.h"

namespace Tavrinomek::Common {

class IRemoteConfigProvider {
public:
    virtual ~IRemoteConfigProvider() = default;

    // All values as texts, by their keys. None when they couldn't be had.
    virtual Task<std::map<std::string, std::string>> GetRemoteConfig() = 0;
};

}  // namespace Tavrinomek::Common
