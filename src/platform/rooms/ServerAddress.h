// Where the game's server is, unless a setting says otherwise: on this machine.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

namespace Engine {

struct ServerAddress {
    std::string Host = "127.0.0.1";
    uint16_t Port = 28711;

    bool operator==(const ServerAddress&) const = default;

    // As players write it, such as "example.org" or "192.168.0.7:28711". None for what is no such address.
    static std::optional<ServerAddress> Parse(const std::string& text);
    std::string ToString() const;

    std::string HttpAddress() const { return "http://" + ToString(); }  // where it answers requests over HTTP
};

}  // namespace Engine
