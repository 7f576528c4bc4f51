// Everything on the screens that a theme gives its look, by name. The names stand in EnvironmentProperties.inc.
#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

namespace Tavrinomek::Core {

enum class EnvironmentPropertyId : int32_t {
#define ENVIRONMENT_PROPERTY(Kind, Name, Number) Name = Number,
#include "app/themes/EnvironmentProperties.inc"
#undef ENVIRONMENT_PROPERTY
};

std::string_view NameOf(EnvironmentPropertyId id);
std::optional<EnvironmentPropertyId> FindEnvironmentPropertyId(std::string_view name);

}  // namespace Tavrinomek::Core

// Scene files write a property by its name: HeaderViewTextColor.
namespace Engine {

class Elements;
class CopiedObjects;
template <class T>
struct FieldOf;

template <>
struct FieldOf<Tavrinomek::Core::EnvironmentPropertyId> {
    using Id = Tavrinomek::Core::EnvironmentPropertyId;
    static void Read(std::string_view text, Id& value, const Elements& elements);
    static void Copy(const Id& from, Id& to, const CopiedObjects&) { to = from; }
};

}  // namespace Engine
