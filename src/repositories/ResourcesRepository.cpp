#include "repositories/ResourcesRepository.h"

#include <ranges>

#include "platform/scene/Resources.h"

namespace Tavrinomek::Common {

namespace {

// The entries stand between semicolons.
std::vector<std::string> ReadList(const std::string& name) {
    const auto& resources = Resources::Instance();
    if (!resources.Has(ResourceKind::Library, name)) throw ResourceError("there is no list " + name);
    std::vector<std::string> entries;
    for (const auto entry : std::views::split(resources.Read(ResourceKind::Library, name), ';'))
        if (!entry.empty()) entries.emplace_back(entry.begin(), entry.end());
    return entries;
}

}  // namespace

Task<std::vector<std::string>> ResourcesRepository::GetAvatars() { co_return ReadList("avatars-library"); }
Task<std::vector<std::string>> ResourcesRepository::GetCountries() { co_return ReadList("countries-library"); }

}  // namespace Tavrinomek::Common
