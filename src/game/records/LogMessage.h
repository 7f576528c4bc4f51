// One line of the log that a running game keeps, and that the player can send.
#pragma once

#include <cstdint>
#include <string>

#include "base/DateTime.h"

namespace Tavrinomek::Common {

struct LogMessage {
    uint64_t Id;  // counts the lines of all logs
    DateTime Time;
    std::string Message;
    std::string Details;

    LogMessage(std::string message, std::string details);

    std::string ToString() const;
};

}  // namespace Tavrinomek::Common
