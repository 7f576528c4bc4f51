// The name of an enumeration's value, for enumerations that list their names with BOOST_DESCRIBE_ENUM.
#pragma once

#include <string>

#include <boost/describe/enum_to_string.hpp>

namespace Engine {

// The number in place of a name for a value that has none.
template <class Enum>
std::string EnumName(Enum value) {
    const char* name = boost::describe::enum_to_string(value, nullptr);
    return name ? name : std::to_string(std::underlying_type_t<Enum>(value));
}

}  // namespace Engine
