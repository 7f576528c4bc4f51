#include "core/text/Links.h"

#include <boost/url.hpp>

#include "core/Log.h"

namespace Tavrinomek::Core {

std::map<std::string, std::optional<std::string>> Args(std::string_view link) {
    const auto address = boost::urls::parse_uri_reference(link);
    if (!address) {
        Log::PublicWarning("a link can't be read");
        return {};
    }

    std::map<std::string, std::optional<std::string>> parameters;
    if (address->encoded_query().empty()) return parameters;  // the library would read on behind it
    for (const auto& parameter : address->encoded_params()) {
        if (parameter.key.empty()) continue;
        auto& value = parameters[parameter.key.decode()];
        value = parameter.has_value ? std::optional(parameter.value.decode()) : std::nullopt;
    }
    return parameters;
}

std::string AddParameter(std::string_view url, std::string_view name, std::string_view value) {
    const auto parsed = boost::urls::parse_uri(url);
    if (!parsed) throw std::invalid_argument("no web address: " + std::string(url));
    const auto encode = [](std::string_view text) { return boost::urls::encode(text, boost::urls::unreserved_chars); };
    boost::urls::url result(*parsed);
    if (result.encoded_query().empty()) result.remove_query();  // as above
    result.encoded_params().set(encode(name), encode(value));
    return std::string(result.buffer());
}

}  // namespace Tavrinomek::Core
