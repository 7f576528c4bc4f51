// Whether the cloud can be reached right now.
#pragma once

#include "base/Task.h"

namespace Tavrinomek::Common {

class IHostRepository {
public:
    virtual ~IHostRepository() = default;

    virtual Task<bool> GetHostReachability() = 0;  // never fails
};

}  // namespace Tavrinomek::Common
