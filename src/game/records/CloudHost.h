// A server of cloud functions that can be chosen.
#pragma once

#include <string>

namespace Tavrinomek::Common {

struct CloudHost {
    std::string Host;
    std::string Name;
    bool IsActive = false;
};

}  // namespace Tavrinomek::Common
