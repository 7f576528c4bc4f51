#include "server/HttpRouter.h"

#include <zlib.h>

#include "base/Guard.h"

namespace Tavrinomek::Common {

namespace {

constexpr size_t LeastPackedBytes = 500;  // a shorter one fits into one packet of the network anyway

void Pack(HttpRouter::Response& answer) {
    uLongf size = compressBound(answer.Body.size());
    std::string packed(size, '\0');
    const auto* body = reinterpret_cast<const Bytef*>(answer.Body.data());
    const int result =
        compress2(reinterpret_cast<Bytef*>(packed.data()), &size, body, answer.Body.size(), Z_BEST_SPEED);
    if (result != Z_OK) return;
    packed.resize(size);
    answer.Body = std::move(packed);
    answer.Encoding = "deflate";
}

}  // namespace

HttpRouter::Response HttpRouter::Answer(const Request& request) const {
    const int64_t date = _now();  // not later: what is over by then is over for the function, too
    Response answer = AnswerUndated(request);
    answer.Date = date;
    const auto readable = request.Headers.find("accept-encoding");
    const bool isPackable = readable != request.Headers.end() && readable->second == "deflate";
    if (isPackable && answer.Body.size() >= LeastPackedBytes) Pack(answer);
    return answer;
}

HttpRouter::Response HttpRouter::AnswerUndated(const Request& request) const {
    const auto path = request.Target.substr(0, request.Target.find('?'));
    const auto found = _functions.find(path);
    if (found == _functions.end()) return {404, "{}"};
    Response answer;
    const bool isAnswered = Guarded(path, [&] { answer = found->second(request); });
    return isAnswered ? answer : Response{500, "{}"};
}

}  // namespace Tavrinomek::Common
