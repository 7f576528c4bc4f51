// Names a text that a player sees; StringId{} is none. The names themselves stand in StringIds.h, for .cpp files only,
// so that a new text rebuilds just those.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include <boost/json/fwd.hpp>

namespace Tavrinomek::Core {

enum class StringId : int32_t;

std::string_view NameOf(StringId id);
std::optional<StringId> FindStringId(std::string_view name);

// All but StringId{}, in their order.
std::vector<StringId> AllStringIds();

}  // namespace Tavrinomek::Core

// Scene files write a text by its name: title="App_Header_Overview".
namespace Engine {

class Elements;
class CopiedObjects;
template <class T>
struct FieldOf;

template <>
struct FieldOf<Tavrinomek::Core::StringId> {
    static void Read(std::string_view text, Tavrinomek::Core::StringId& value, const Elements& elements);
    static void Copy(const Tavrinomek::Core::StringId& from, Tavrinomek::Core::StringId& to, const CopiedObjects&) {
        to = from;
    }
};

// So do JSON files.
template <class T>
struct JsonOf;

template <>
struct JsonOf<Tavrinomek::Core::StringId> {
    static void Write(std::string& out, Tavrinomek::Core::StringId value);
    static void Read(const boost::json::value& json, Tavrinomek::Core::StringId& value);
};

}  // namespace Engine
