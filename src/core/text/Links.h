// The parameters in the query of a web address or of a link that the player has followed.
#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>

#include <fmt/format.h>

namespace Tavrinomek::Core {

// The parameters of a link; one without "=" has no value. Anything may come in a link: what can't be read gives no
// parameters.
std::map<std::string, std::optional<std::string>> Args(std::string_view link);

// The address with the parameter set to that value, in its old place if it was there. Throws std::invalid_argument when
// the address can't be read.
std::string AddParameter(std::string_view url, std::string_view name, std::string_view value);

// The same for every pair, in the order of the collection.
template <class Parameters>
std::string AddParameters(std::string_view url, const Parameters& parameters) {
    std::string result(url);
    for (const auto& [name, value] : parameters) result = AddParameter(result, name, fmt::format("{}", value));
    return result;
}

}  // namespace Tavrinomek::Core
