// Requests over HTTP. The frames carry them on, any number side by side.
//
//     const auto response = co_await SendHttp({.Address = "https://…"});
//     if (response.IsSuccess()) Show(response.Body);
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "base/Task.h"
#include "platform/rooms/ServerAddress.h"

namespace Engine {

struct HttpRequest {
    std::string Address;  // absolute, http or https
    std::string Method = "GET";
    std::vector<std::pair<std::string, std::string>> Headers;  // sent in this order
    std::optional<std::string> Body;
    size_t MaxBytes = 16 << 20;      // a longer answer is given up
    double MaxSeconds = 60;          // so is one that takes longer, however steadily it trickles in
    std::function<bool()> IsWanted;  // asked once a frame, where it is set; no gives the request up

    // To be set for an address that somebody else has chosen. It leads neither to this machine nor into the network
    // around it, except to this server.
    std::optional<ServerAddress> OnlyServerNearby;
};

struct HttpResponse {
    int Status = 0;     // 0: no answer
    std::string Error;  // what went wrong, also where the server answered with an error; else empty
    std::string Body;
    std::optional<int64_t> Date;  // by the clock of the server, in seconds since 1970

    bool IsSuccess() const { return Error.empty(); }
};

// Never throws: a request that can't be sent gets a response without an answer. Redirects are followed, but what a
// request carries in headers and body goes to no other host.
Task<HttpResponse> SendHttp(HttpRequest request);

}  // namespace Engine
