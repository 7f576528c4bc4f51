// What a request to the cloud fails with: the status that came back, 0 when nothing did, and the answer's text.
#pragma once

#include <cstdint>
#include <stdexcept>
#include <string>

namespace Tavrinomek::Common {

struct HttpException : std::runtime_error {
    HttpException(const std::string& message, int64_t code, std::string response)
        : std::runtime_error(message), Code(code), Response(std::move(response)) {}

    int64_t Code;
    std::string Response;
};

}  // namespace Tavrinomek::Common
