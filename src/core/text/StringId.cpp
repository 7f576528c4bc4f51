#include "core/text/StringId.h"

#include "base/Json.h"
#include "platform/scene/Fields.h"

namespace Tavrinomek::Core {
namespace {

constexpr std::string_view Names[] = {
    "",
#define STRING_ID(Name) #Name,
#include "core/text/StringIds.inc"
#undef STRING_ID
};

}  // namespace

std::string_view NameOf(StringId id) { return size_t(id) < std::size(Names) ? Names[size_t(id)] : ""; }

std::optional<StringId> FindStringId(std::string_view name) {
    const auto found = std::find(std::begin(Names), std::end(Names), name);
    if (found == std::end(Names)) return {};
    return StringId(found - std::begin(Names));
}

std::vector<StringId> AllStringIds() {
    std::vector<StringId> ids;
    for (size_t i = 1; i < std::size(Names); ++i) ids.push_back(StringId(i));
    return ids;
}

}  // namespace Tavrinomek::Core

void Engine::FieldOf<Tavrinomek::Core::StringId>::Read(std::string_view text, Tavrinomek::Core::StringId& value,
                                                       const Elements&) {
    const auto id = Tavrinomek::Core::FindStringId(text);
    if (!id) throw FieldError("there is no text \"" + std::string(text) + "\"");
    value = *id;
}

void Engine::JsonOf<Tavrinomek::Core::StringId>::Write(std::string& out, Tavrinomek::Core::StringId value) {
    WriteJson(out, NameOf(value));
}

void Engine::JsonOf<Tavrinomek::Core::StringId>::Read(const boost::json::value& json,
                                                      Tavrinomek::Core::StringId& value) {
    const auto id = Tavrinomek::Core::FindStringId(ReadText(json));
    if (!id) throw JsonError("there is no text \"" + ReadText(json) + "\"");
    value = *id;
}
