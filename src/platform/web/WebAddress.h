// An absolute http or https address, the only kind that the game fetches or opens in a browser.
#pragma once

#include <optional>
#include <string>

namespace Engine {

struct WebAddress {
    std::string Text;  // the whole address, with letters outside ASCII encoded
    std::string Scheme;
    std::string Host;
    std::string Port;

    // None for anything else: another scheme, a relative address, a broken one.
    static std::optional<WebAddress> Parse(const std::string& text);

    bool IsOnThisMachine() const;
};

}  // namespace Engine
