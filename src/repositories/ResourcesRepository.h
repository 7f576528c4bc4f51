// The avatars and countries that players can choose from.
#pragma once

#include <string>
#include <vector>

#include "base/Task.h"

namespace Tavrinomek::Common {

class IResourcesRepository {
public:
    virtual ~IResourcesRepository() = default;

    virtual Task<std::vector<std::string>> GetAvatars() = 0;
    virtual Task<std::vector<std::string>> GetCountries() = 0;
};

}  // namespace Tavrinomek::Common
