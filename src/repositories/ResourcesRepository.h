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

class ResourcesRepository final : public IResourcesRepository {
public:
    Task<std::vector<std::string>> GetAvatars() override;
    Task<std::vector<std::string>> GetCountries() override;
};

}  // namespace Tavrinomek::Common
