#include "core/text/Links.h"

#include <boost/url.hpp>

#include "core/Log.h"

namespace Tavrinomek::Core {
namespace {

std::vector<std::string> Split(const std::string& text, char separator) {
    std::vector<std::string> pieces(1);
    for (const char letter : text)
        if (letter == separator)
            pieces.emplace_back();
        else
            pieces.back() += letter;
    return pieces;
}

}  // namespace

std::map<std::string, std::optional<std::string>> Args(std::string_view link) {
    const std::string_view withoutFragment = link.substr(0, link.find('#'));
    const size_t start = withoutFragment.find('?');
    if (start == std::string_view::npos) return {};
    const auto query = boost::urls::make_pct_string_view(withoutFragment.substr(start));
    if (!query) {
        Log::PublicWarning("a link has a query that can't be read");
        return {};
    }

    std::map<std::string, std::optional<std::string>> parameters;
    for (std::string piece : Split(query->decode(), '&')) {
        std::erase(piece, '?');
        const auto parts = Split(piece, '=');
        if (parts[0].empty()) continue;
        parameters[parts[0]] = parts.size() > 1 ? std::optional(parts[1]) : std::nullopt;
    }
    return parameters;
}

std::string AddParameter(std::string_view url, std::string_view name, std::string_view value) {
    const auto parsed = boost::urls::parse_uri(url);
    if (!parsed) throw std::invalid_argument("no web address: " + std::string(url));
    const auto encode = [](std::string_view text) { return boost::urls::encode(text, boost::urls::unreserved_chars); };
    boost::urls::url result(*parsed);
    result.encoded_params().set(encode(name), encode(value));
    return std::string(result.buffer());
}

}  // namespace Tavrinomek::Core
