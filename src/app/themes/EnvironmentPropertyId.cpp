/*
 * Translates between the ids of theme properties and their names. Both directions search one table
 * made from the same list as the enum, so the two can't drift apart, and scene fields are read
 * through the same search.
 */
#include "app/themes/EnvironmentPropertyId.h"

#include "base/Words.h"
#include "platform/scene/Fields.h"

namespace Tavrinomek::Core {
namespace {

constexpr Word<EnvironmentPropertyId> Names[] = {
#define ENVIRONMENT_PROPERTY(Kind, Name, Number) {EnvironmentPropertyId::Name, #Name},
#include "app/themes/EnvironmentProperties.inc"
#undef ENVIRONMENT_PROPERTY
};

}  // namespace

std::string_view NameOf(EnvironmentPropertyId id) {
    const auto found = std::ranges::find(Names, id, &Word<EnvironmentPropertyId>::Value);
    // An id outside the list gives an empty view.
    return found == std::end(Names) ? std::string_view() : found->Text;
}

std::optional<EnvironmentPropertyId> FindEnvironmentPropertyId(std::string_view name) {
    const auto found = std::ranges::find(Names, name, &Word<EnvironmentPropertyId>::Text);
    if (found == std::end(Names)) return {};
    return found->Value;
}

}  // namespace Tavrinomek::Core

void Engine::FieldOf<Tavrinomek::Core::EnvironmentPropertyId>::Read(std::string_view text, Id& value, const Elements&) {
    const auto id = Tavrinomek::Core::FindEnvironmentPropertyId(text);
    // Thrown before the assignment, so a wrong name leaves the old value.
    if (!id) throw FieldError("no theme property has the name \"" + std::string(text) + "\"");
    value = *id;
}
