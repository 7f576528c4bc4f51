// Content of the game that is kept as a described record in assets/libraries.
#pragma once

#include <optional>

#include "platform/base/Json.h"
#include "platform/base/Task.h"
#include "platform/scene/Resources.h"

namespace Tavrinomek::Core {

// Throws when there is no library of that name or it can't be read.
template <class Library>
Library ReadLibrary(const std::string& name) {
    return Engine::FromJson<Library>(Engine::Resources::Instance().Read(Engine::ResourceKind::Library, name));
}

// The same for those who wait for it, but with none for a library that doesn't exist.
template <class Library>
Engine::Task<std::optional<Library>> LoadLibrary(std::string name) {
    if (!Engine::Resources::Instance().Has(Engine::ResourceKind::Library, name)) co_return std::nullopt;
    co_return ReadLibrary<Library>(name);
}

}  // namespace Tavrinomek::Core
