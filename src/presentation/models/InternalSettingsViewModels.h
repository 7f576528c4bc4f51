// What developers can choose on their panel: where advertisements come from, and which server answers.
#pragma once

#include <string>

namespace Tavrinomek::Common {

struct AdNetworkViewModel {
    std::string Id;
    std::string Name;
    bool IsEnabled = false;
};

struct CloudHostViewModel {
    std::string Host;
    std::string Name;
    bool IsActive = false;
};

}  // namespace Tavrinomek::Common
