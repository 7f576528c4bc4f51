// Which server of cloud functions the game talks to. Another one means signing in anew.
#pragma once

#include <vector>

#include "game/records/CloudHost.h"

namespace Tavrinomek::Common {

class IHostSettingsRepository {
public:
    virtual ~IHostSettingsRepository() = default;

    virtual void SetDefaultHost(const std::string& defaultHost) = 0;  // holds until somebody chooses one
    virtual void SetActiveHost(const std::string& host) = 0;
    virtual std::vector<CloudHost> GetCloudHosts() const = 0;  // to choose from
};

}  // namespace Tavrinomek::Common
