// Answers plain HTTP requests by their path. The cloud functions are registered here; the rooms have a way of their
// own.
#pragma once

#include <chrono>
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
    };
    struct Response {
        unsigned Status = 200;
        std::string Body;
        std::string ContentType = "application/json";
    };
    using Function = std::function<Response(const Request&)>;

    void Add(const std::string& path, Function function) { _functions[path] = std::move(function); }

    // 404 for an unknown path, 500 when the function throws.
    Response Answer(const Request& request) const;

private:
    std::map<std::string, Function> _functions;
};

}  // namespace Tavrinomek::Common
