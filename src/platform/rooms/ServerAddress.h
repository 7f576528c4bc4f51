// Where the game's server is, unless a setting says otherwise: on this machine.
#pragma once

#include <cstdint>
#include <string>

namespace Engine {

struct ServerAddress {
    std::string Host = "127.0.0.1";
    uint16_t Port = 28711;

    // Where it answers requests over HTTP.
    std::string HttpAddress() const {
        const bool isOfSixthVersion = Host.find(':') != std::string::npos;
        return "http://" + (isOfSixthVersion ? "[" + Host + "]" : Host) + ":" + std::to_string(Port);
    }
};

}  // namespace Engine
