// Content of the game that is kept as a described record in assets/libraries.
#pragma once

#include <optional>

#include "platform/base/Json.h"
#include "platform/base/Task.h"
#include "platform/scene/Resources.h"

namespace Tavrinomek::Common {

// None when there is no library of that name; fails for one that can't be read.
template <class Library>
Engine::Task<std::optional<Library>> LoadLibrary(std::string name) {
    const auto& resources = Engine::Resources::Instance();
    if (!resources.Has(Engine::ResourceKind::Library, name)) co_return std::nullopt;
    co_return Engine::FromJson<Library>(resources.Read(Engine::ResourceKind::Library, name));
}

}  // namespace Tavrinomek::Common
