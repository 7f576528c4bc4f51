// What a request to the cloud fails with: the status that came back, 0 when nothing did, and the answer's text.
#pragma once

#include <cstdint>
#include <stdexcept>
#include <string>

namespace Tavrinomek::Common {

struct HttpException : std::runtime_error {
    HttpException(const std::string& message, int64_t code, std::string response)
        : std::runtime_error(message), Code(code), Response(std::move(response)) {}

    // The cloud may have done what it was asked to. Also what stands between it and the game can lose an answer.
    static bool IsAnswerLost(int64_t status) { return status == 0 || status > 500; }
    bool IsAnswerLost() const { return IsAnswerLost(Code); }

    int64_t Code;
    std::string Response;
};

}  // namespace Tavrinomek::Common
