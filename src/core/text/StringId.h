// The name of every text that a player sees. The names stand in StringIds.inc, the words in assets/strings.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include <boost/json/fwd.hpp>

namespace Tavrinomek::Core {

enum class StringId : int32_t {
    NoText,  // reads as an empty text
#define STRING_ID(Name) Name,
#include "core/text/StringIds.inc"
#undef STRING_ID
};

std::string_view NameOf(StringId id);
std::optional<StringId> FindStringId(std::string_view name);

// All but NoText, in their order.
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
