// Requests over HTTP. The frames carry them on, any number side by side.
//
//     const auto response = co_await SendHttp({.Address = "https://…"});
//     if (response.IsSuccess()) Show(response.Body);
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "base/Task.h"

namespace Engine {

struct HttpRequest {
    std::string Address;  // absolute, http or https
    std::string Method = "GET";
    std::vector<std::pair<std::string, std::string>> Headers;  // sent in this order
    std::optional<std::string> Body;
    size_t MaxBytes = 16 << 20;  // a longer answer is given up
    double MaxSeconds = 60;      // so is one that takes longer, however steadily it trickles in
};

struct HttpResponse {
    int Status = 0;     // 0: no answer
    std::string Error;  // what went wrong, also where the server answered with an error; else empty
    std::string Body;

    bool IsSuccess() const { return Error.empty(); }
};

// Never throws: a request that can't be sent gets a response without an answer. Redirects are followed, but what a
// request carries in headers and body goes to no other host.
Task<HttpResponse> SendHttp(HttpRequest request);

}  // namespace Engine
