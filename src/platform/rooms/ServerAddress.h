// Where the game's server is, unless a setting says otherwise: on this machine.
#pragma once

#include <cstdint>
#include <string>

namespace Engine {

struct ServerAddress {
    std::string Host = "127.0.0.1";
    uint16_t Port = 28711;
};

}  // namespace Engine
