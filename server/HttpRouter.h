// Answers plain HTTP requests by their path. The cloud functions are registered here; the rooms have a way of their
// own.
#pragma once

#include <chrono>
#include <cstdint>
#include <ctime>
#include <functional>
#include <map>
#include <string>

namespace Tavrinomek::Common {

class HttpRouter {
public:
    struct Request {
        std::string Method;
        std::string Target;                          // the path, and what follows a question mark
        std::map<std::string, std::string> Headers;  // by name in lower case
        std::string Body;
        std::chrono::steady_clock::time_point ReceivedAt = std::chrono::steady_clock::now();
        std::string Address;        // in the network, where it comes from
        bool IsAskedAgain = false;  // the last answer was that there is none yet
    };
    struct Response {
        unsigned Status = 200;
        std::string Body;
        std::string ContentType = "application/json";
        std::string Encoding;     // of the body; most have none
        int64_t Date = 0;         // in seconds since 1970
        bool ComesLater = false;  // there is none yet: the function is to be asked again after a while
    };
    using Function = std::function<Response(const Request&)>;

    void Add(const std::string& path, Function function) { _functions[path] = std::move(function); }

    // Every answer is dated by it; in seconds since 1970.
    void SetClock(std::function<int64_t()> now) { _now = std::move(now); }

    // 404 for an unknown path, 500 when the function throws. Long answers are packed for whoever can read that.
    Response Answer(const Request& request) const;

private:
    Response AnswerUndated(const Request& request) const;

    std::map<std::string, Function> _functions;
    std::function<int64_t()> _now = [] { return int64_t(std::time(nullptr)); };
};

}  // namespace Tavrinomek::Common
