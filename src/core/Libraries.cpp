#include "core/Libraries.h"

#include <ranges>

namespace Tavrinomek::Core {

std::vector<std::string> ReadList(const std::string& name) {
    const auto& resources = Resources::Instance();
    if (!resources.Has(ResourceKind::Library, name)) throw ResourceError("there is no list " + name);
    std::vector<std::string> entries;
    for (const auto entry : std::views::split(resources.Read(ResourceKind::Library, name), ';'))
        if (!entry.empty()) entries.emplace_back(entry.begin(), entry.end());
    return entries;
}

}  // namespace Tavrinomek::Core
